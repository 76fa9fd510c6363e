/*
 * Posts a finished show with a text, a cover and further pictures. A picked picture is read,
 * turned into a JPEG and uploaded at once, and its slot keeps the name that the server gives it;
 * posting then sends names alone. The counter coming_ and the flag isPosting_ together keep the
 * Post button busy, so that no post goes out while a picture is on its way. Once post_ is filled
 * the show counts as posted, and both leaving and pressing Post behave differently.
 */
#include "media/studio/PostVideo.h"

#include "animaker/stage/ShowUpload.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/device/Device.h"
#include "engine/gfx/TextureImage.h"
#include "engine/ui/Picture.h"
#include "media/publish/OnWhite.h"
#include "media/publish/Posting.h"
#include "media/studio/UIPostVideoControl.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(PostVideo, Behaviour, FIELDS(upLoadImage, inputField, IsPublic, Post, AddPic),
         METHODS(ReleaseFun, CloseFun))

void PostVideo::ViewOnLoadFun(const Ref<UIPostVideoControl>& control, const std::string& cover) {
    control_ = control;
    upload_ = ThisNode().Add<ShowUpload>();
    if (auto image = engine::Image::Decode(cover))
        upLoadImage->SetTexture(cover_ = engine::MakeTexture(*image, {.mipMaps = true}));
    else
        Log::Error("the show's cover: " + image.error());
    for (Node* child : AddPic->Children()) {
        // The slot is passed on by number. A reference would not last, since extrImage may move
        // its elements when the next one is added.
        const int slot = int(extrImage.size());
        extrImage.emplace_back().picture = child->Find("Picture")->Get<engine::Picture>();
        auto pick = [this, slot] {
            engine::Device::PickPicture(
                Translated("选择图片"),
                Callback<std::string>(
                    this, [this, slot](const std::string& path) { ScreenVideoShoot(slot, path); }));
        };
        child->Get<engine::Button>()->clicked.Add({this, pick});
    }
}

// The page made these textures itself and frees them here, the cover as well as those of the
// slots.
void PostVideo::Destroyed() {
    Destroy(cover_);
    for (const Slot& slot : extrImage)
        Destroy(slot.texture);
}

void PostVideo::CloseFun() {
    if (!isPosting_) // while it is being posted, it may be there already
        Ask({this, [this] { control_->BackFun(); }});
}
// Asks when there is a text or a picked picture that would be lost. Once posted, or while posting,
// it leaves without a question.
void PostVideo::Ask(const Callback<>& leave) {
    const bool hasPictures =
        std::ranges::any_of(extrImage, [](const Slot& slot) { return slot.chosen > 0; });
    const bool isWriting =
        (hasPictures || !inputField->Text().empty()) && post_.empty() && !isPosting_;
    isWriting ? LeaveQuestion::AskWhileWriting(leave) : leave();
}

// -- More pictures -------------------------------------------------------------------------------------------------

void PostVideo::ScreenVideoShoot(int slot, const std::string& path) {
    constexpr int Largest = 1280;
    if (path.empty())
        return;
    // Counts one for each picked picture until its end, be it a failed reading, a failed upload or
    // an answer. Each of these ends must take one off again, or Post stays busy.
    ++coming_;
    ShowBusy();
    auto read = [=, this](const Result<engine::Image>& photo) {
        const auto picture = OnWhite(photo.value_or(engine::Image()));
        auto file = photo ? picture.ToJpeg() : engine::Failure(photo.error());
        if (file)
            return Send(slot, picture, *file);
        Log::Error(file.error());
        Toast("打不开这张图片");
        --coming_;
        ShowBusy();
    };
    engine::Image::ReadLater(path, Largest, {this, read});
}

void PostVideo::Send(int slot, const engine::Image& picture, const std::string& file) {
    // The number rises as the upload begins and goes along with it. If A and then B are picked for
    // one slot, they carry 1 and 2; should A's answer come last, 1 is no longer the slot's number
    // and B stays.
    auto sent = [=, this, chosen = ++extrImage[std::size_t(slot)].chosen](const Json& names) {
        --coming_;
        ShowBusy();
        Slot& place = extrImage[std::size_t(slot)];
        if (chosen != place.chosen)
            return;
        place.name = names["image"].AsText();
        // The new texture is in the slot before the old one is destroyed, so a change of picture
        // leaves none behind.
        Destroy(std::exchange(place.texture, engine::MakeTexture(picture, {.mipMaps = true})));
        place.picture->SetTexture(place.texture);
    };
    auto failed = [this] {
        --coming_;
        ShowBusy();
        Toast("上传失败");
    };
    upload_->Send(engine::WebForm().AddFile("image", file, "pic.jpg", "image/jpg"), {this, sent},
                  {this, failed});
}

std::string PostVideo::Extras() const {
    std::string names;
    for (const Slot& slot : extrImage)
        names += (&slot == &extrImage.front() ? "" : ",") + slot.name;
    return names;
}

// -- Posting -------------------------------------------------------------------------------------------------------

void PostVideo::ShowBusy() { Post->SetBusy(isPosting_ || coming_ > 0); }

void PostVideo::ReleaseFun() {
    // Busy means that it is being posted or that pictures are still coming; a press then does
    // nothing.
    if (Post->IsBusy())
        return;
    if (!post_.empty()) // it is posted, and only the question about a film is left
        return control_->OnPosted(post_);
    // Set before the request goes out, so that a second press finds the button busy and cannot
    // post the show twice.
    isPosting_ = true;
    ShowBusy();
    Publish();
}

void PostVideo::Publish() {
    constexpr int OfShows = 3;
    SharedCall::Form form{
        {"content", inputField->Text()}, {"source", OfShows}, {"public", int(IsPublic->IsOn())}};
    if (const std::string extras = Extras(); !extras.empty())
        form["img_extra"] = extras;
    Posting::Publish(control_->AlbumId(), form, {this, &PostVideo::OnCompleteRelase},
                     {this, &PostVideo::Fail});
}

void PostVideo::OnCompleteRelase(const Json& post) {
    Toast("发布成功");
    isPosting_ = false;
    ShowBusy();
    // From here on Ask lets the user leave freely, and another press of Post goes to OnPosted
    // instead of publishing again.
    post_ = post["post_id"].AsText();
    control_->OnPosted(post_);
}

// The text, the pictures and the empty post_ stay as they are, so the next press tries the same
// post again.
void PostVideo::Fail() {
    isPosting_ = false;
    ShowBusy();
}
