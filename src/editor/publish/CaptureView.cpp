/*
 * Lets the user frame a picture of the scene, takes it from the middle of the screen and hands the
 * JPEG to the button that asked. ShowForm comes first, then SetComplete, which hides the editor's
 * pages; CloseForm brings them back and runs the callback. Meanwhile one finger steers the camera
 * through movehandle messages.
 */
#include "editor/publish/CaptureView.h"

#include "avatar/ScreenShootManager.h"
#include "building/HGObject.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "editor/page/DecorationForm.h"
#include "editor/publish/RawIconBtn.h"
#include "engine/device/Device.h"
#include "engine/ui/Canvas.h"
#include "home/page/SceneHomeForm.h"
#include "home/views/ScenePreForm.h"

DESCRIBE(CaptureView, MoxForm, METHODS(StartCapture, CloseForm))

// -- Its life --------------------------------------------------------------------------------------------------------

void CaptureView::ShowForm(const Any& button) {
    OpenForm();
    curbtn = button.As<Ref<RawIconBtn>>();
    Watcher::Dispatch(MoxEventType::ReleaseCapture);
}

// Of the scene's or the home's editor.
static void ShowPages(bool show) {
    // Either form may be absent, hence the check for each.
    for (const Ref<MoxForm>& page :
         {Ref<MoxForm>(DecorationForm::Instance()), Ref<MoxForm>(SceneHomeForm::Instance())})
        if (page)
            page->SetVisible(show);
}

void CaptureView::SetComplete(const Callback<>& complete) {
    completeaction = complete;
    ShowPages(false);
    ScenePreForm::MakeRoom(this, true);
}

void CaptureView::CloseForm() {
    // Halts the camera first, in case a finger is still down.
    Stop();
    HideForm();
    ShowPages(true);
    ScenePreForm::MakeRoom(this, false);
    // Emptied before it is called, so it runs once and may itself set a new one.
    std::exchange(completeaction, {})();
}

// -- The picture -----------------------------------------------------------------------------------------------------

void CaptureView::StartCaptureByRect(Vector2 pos, Vector2 texturesize,
                                     const Callback<std::string>& getbytes) {
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr); // so that it shows no arrows
    float scale = engine::Canvas::Of(*Node::FindInWorld("UGUI/UGUIRoot"))->PixelsPerUnit();
    Vector2 size = texturesize * scale;
    // From page units to screen pixels: at a scale of 0.5, 920 x 938 becomes 460 x 469, and on a
    // 1920 x 1080 screen its corner lies at 730, 305.5.
    Vector2 corner = engine::Device::ScreenSize() / 2 - size / 2 + pos * scale;
    ScreenShootManager::GetInstance()->StartScreenShoot(
        "cover.jpg", {corner.x, corner.y, size.x, size.y},
        [getbytes](const std::string&, const std::string& jpeg) { getbytes(jpeg); });
}

void CaptureView::StartCapture() {
    StartCaptureByRect({}, Size, {this, [this](const std::string& jpeg) {
                                      if (!Visible()) // closed in the same moment
                                          return;
                                      curbtn->GetData(jpeg);
                                      CloseForm();
                                  }});
}

// -- Steering --------------------------------------------------------------------------------------------------------

void CaptureView::OnPointerDown(const engine::PointerEvent& event) {
    // The first finger keeps the steering until it is lifted; others are ignored.
    if (!finger_)
        finger_ = event.pointer;
}

void CaptureView::OnDrag(const engine::PointerEvent& event) {
    // Only the direction counts: drags of (3, 4) and (30, 40) both give (0.6, 0.8).
    if (finger_ == event.pointer)
        offest = (event.position - event.pressPosition).Normalised();
}

void CaptureView::OnPointerUp(const engine::PointerEvent& event) {
    if (finger_ == event.pointer)
        Stop();
}

void CaptureView::OnUpdate() {
    // Sent on each update, so the camera keeps moving while the finger rests.
    if (finger_)
        Watcher::Dispatch(MessageTypes::movehandle, offest.x, offest.y);
}

void CaptureView::Stop() {
    offest = {};
    // OnUpdate falls silent without a finger, so the zero has to be sent here; it is left out if
    // nobody steered.
    if (std::exchange(finger_, std::nullopt))
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
}
