/*
 * Lets the user fit a photo into a frame of the wall's shape and hands the wall what the frame
 * shows. SetBuild starts it with a wall and a photo; buttons and scrolling change the size through
 * SetSize, dragging moves the photo. Cut works from the same rectangles that are on the screen but
 * reads the photo's own pixels, so the result does not depend on the screen's resolution.
 */
#include "components/boards/pictures/PhotoWallForm.h"

#include "engine/controls/Button.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "home/placed/PhotoWallObject.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

#include <cmath>

DESCRIBE(PhotoWallForm, MoxForm, FIELDS(Frame, RawImage, upscalepoint, downscalepoint, finishbtn),
         METHODS(OnClickFinishEditor, OnClickClose))

// -- Its life --------------------------------------------------------------------------------------------------------

void PhotoWallForm::OnAwake() { *instance_ = this; }

void PhotoWallForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    SetScreenLandscapeLeft();
    autorientation = true;
}
void PhotoWallForm::CloseForm() {
    if (*instance_ == this)
        *instance_ = nullptr;
    if (mbuild)
        mbuild->ShowCamera(false);
    mbuild = nullptr;
    MoxForm::CloseForm();
}
void PhotoWallForm::Destroyed() { Destroy(texture_); }
void PhotoWallForm::OnClickClose() { SendMessage(GameCustomEvent::CLOSE_PHOTOWALL_VIEW); }

void PhotoWallForm::SetBuild(const Ref<PhotoWallObject>& build, const engine::Image& photo) {
    if (mbuild && mbuild != build)
        mbuild->ShowCamera(false);
    mbuild = build;
    build->ShowCamera(true);
    photo_ = photo;
    // Mipmaps keep a large photo smooth when it is shown much smaller than it is.
    Destroy(std::exchange(texture_, engine::MakeTexture(photo, {.mipMaps = true})));
    RawImage->SetTexture(texture_);
    auto& frame = Frame->Rectangle();
    frame.SetWidth(frame.Height() * build->Shape());
    float shape = float(photo.Width()) / float(photo.Height());
    // Size 1 is as high as the frame. A square photo on a wall twice as wide as high needs 2 to
    // fill the width; a photo wider than the wall stays at 1 and sticks out at the sides. The
    // photo must not be empty, as its height divides.
    SetSize(std::max(1.f, build->Shape() / shape)); // at least as large as the wall
}

// -- Fitting it in ---------------------------------------------------------------------------------------------------

void PhotoWallForm::SetSize(float size) {
    constexpr float Smallest = 0.1f, Largest = 5;
    cursize = std::clamp(size, Smallest, Largest);
    float height = Frame->Rectangle().Height() * cursize;
    RawImage->ThisNode().Rectangle().SetSize(
        {height * float(photo_.Width()) / float(photo_.Height()), height});
}
void PhotoWallForm::OnUpdate() {
    constexpr float Speed = 0.5f; // a second
    // SetBuild has to come before the first update, or the page closes at once.
    if (!mbuild)                  // the room was left
        return OnClickClose();
    // Both buttons held together cancel each other out.
    int way = int(upscalepoint->IsHeld()) - int(downscalepoint->IsHeld());
    if (way != 0)
        SetSize(cursize * (1 + float(way) * Speed * Clock::FrameTime()));
}
void PhotoWallForm::OnScroll(const engine::PointerEvent& event) {
    // Multiplying makes a step up and a step down lead back to the same size, within the limits of
    // SetSize.
    SetSize(cursize * std::pow(1.1f, event.scroll.y));
}
void PhotoWallForm::OnDrag(const engine::PointerEvent& event) {
    auto& photo = RawImage->ThisNode().Rectangle();
    // At half the sum the two would only touch. With a photo 600 wide and a frame of 400 that is
    // 500; stopping at 450 leaves 50 in sight.
    Vector2 room = (photo.Size() + Frame->Rectangle().Size()) * 0.45f, // some of it stays in sight
        place = photo.AnchoredPosition() + event.DeltaIn(*Frame);
    photo.SetAnchoredPosition(
        {std::clamp(place.x, -room.x, room.x), std::clamp(place.y, -room.y, room.y)});
}

// What is in the frame, on white.
engine::Image PhotoWallForm::Cut() const {
    constexpr int Height = 720;
    Rect frame = Frame->Rectangle().Area(), photo = RawImage->ThisNode().Rectangle().AreaIn(*Frame);
    // The height is fixed and the width follows the frame: one twice as wide as high gives 1440 by
    // 720.
    int width = int(Height * frame.width / frame.height);
    engine::Image cut(width, Height,
                      std::vector<std::uint8_t>(std::size_t(width) * Height * 4, 255));
    float step = frame.height / Height; // from one pixel to the next
    for (int y = 0; y < Height; ++y)
        for (int x = 0; x < width; ++x) {
            // The half takes the middle of each pixel. Places on the screen grow upwards but rows
            // downwards, which is why `down` is turned around.
            float across = (frame.x + (float(x) + 0.5f) * step - photo.x) / photo.width;
            float down =
                1 - (frame.y + frame.height - (float(y) + 0.5f) * step - photo.y) / photo.height;
            // Beside the photo the white stays. Leaving out 1 itself keeps the place within the
            // photo's last column and row.
            if (across < 0 || across >= 1 || down < 0 || down >= 1)
                continue;
            const std::uint8_t* pixel =
                photo_.At(int(across * float(photo_.Width())), int(down * float(photo_.Height())));
            // Black with an alpha of 128 becomes 255 - 255 * 128 / 255 = 127, and a fully
            // transparent pixel becomes white. The alpha of the cut stays at 255.
            for (int i = 0; i < 3; ++i) // parts of it may be transparent
                cut.At(x, y)[i] = std::uint8_t(255 - (255 - pixel[i]) * pixel[3] / 255);
        }
    return cut;
}

void PhotoWallForm::OnClickFinishEditor() {
    // A busy button means that an upload is still running; a second one must not start beside it.
    if (!mbuild || finishbtn->IsBusy())
        return;
    finishbtn->SetBusy(true);
    auto done = [page = Ref(this)](bool worked) { // which may have been closed meanwhile
        if (page)
            page->finishbtn->SetBusy(false);
        if (!worked) // the photo stays, for another try
            return Toast("上传失败");
        PromptController::Instance()->OpenPhotoGraph("上传成功了");
        if (page)
            page->OnClickClose();
    };
    // The picture is cut out now, so moving the photo during the upload does not change what is
    // sent.
    mbuild->ReadyUpLoadTexture(Cut(), done);
}
