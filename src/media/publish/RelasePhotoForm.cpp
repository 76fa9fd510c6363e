/*
 * Shows a photo or film, uploads it and posts it with the user's words. The Show methods go
 * through Take, which resets what belonged to the last one, and ShowPicture. StartRelase uploads,
 * OnUpLoadPhoto publishes by the album id, and OnCompleteRelase closes the page; a refusal only
 * frees the button, so another tap can try again. Leaving goes through Ask and then End, which
 * acts only while instance_ is still this page.
 */
#include "media/publish/RelasePhotoForm.h"

#include "core/module/MoxEventType.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/TextureImage.h"
#include "engine/scene/Tween.h"
#include "engine/text/TextBreaks.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/web/WebForm.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/publish/OnWhite.h"
#include "media/publish/Posting.h"
#include "media/video/VideoPlayerManager.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/PromptController.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(RelasePhotoForm, MoxForm, FIELDS(showphoto, photodesc, fontsize, IsPublic, Post, playbtn),
         METHODS(StartRelase, CloseRelase, PlayVideo, StopVideo))

// -- Its life --------------------------------------------------------------------------------------------------------

void RelasePhotoForm::OnAwake() {
    *instance_ = this;
    photodesc->changed.Add({this, &RelasePhotoForm::RefreshFontSize});
    // Shows 0/250 before anything is typed.
    RefreshFontSize("");
}

void RelasePhotoForm::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    autorientation = true;
    SetScreenPortrait();
}
void RelasePhotoForm::CloseForm() {
    // Another page may have put itself in instance_ since, and its entry must stay.
    if (*instance_ == this)
        *instance_ = nullptr;
    silence_.Free();
    if (!curvideodata.empty())
        VideoPlayerManager::GetInstance()->Release();
    if (*LandScapeChange::isLandscape) // a room opens and has turned the screen
        HideForm();
    else
        MoxForm::CloseForm();
}
void RelasePhotoForm::Destroyed() { Destroy(texture_); }

void RelasePhotoForm::CloseRelase() {
    Ask({this, [this] { End(false); }});
}
void RelasePhotoForm::Ask(const Callback<>& agreed) {
    // Kept so that End can carry on to there if the post is finished while the question is still
    // open.
    onwards_ = agreed;
    // Comes before the check for words: losing the only copy of the film matters even if nothing
    // is written.
    if (isOnlyCopy)
        return LeaveQuestion::AskAboutFilm(agreed);
    IsWritten() ? LeaveQuestion::AskWhileWriting(agreed) : agreed();
}
bool RelasePhotoForm::IsWritten() const { return !photodesc->Text().empty(); }
bool RelasePhotoForm::HasAsked() {
    auto page = Instance();
    return page && (page->isOnlyCopy || page->IsWritten());
}
void RelasePhotoForm::Leave(const Callback<>& left) {
    End(false);
    left();
}

// This page closes before photo mode, or the screen would be turned back twice.
void RelasePhotoForm::End(bool posted) {
    if (*instance_ != this) // it was posted while the question was open
        return;
    // Withdraws the question, which has no meaning once the page closes, and notes whether it was
    // still open.
    const bool isAsked = LeaveQuestion::TakeBack(onwards_); // the user was on the way elsewhere
    SendMessage(GameCustomEvent::CLOSE_RELASEPHOTO_VIEW);
    Watcher::Dispatch(MoxEventType::ReleasPhotoClose, posted);
    if (auto photoMode = PhotoGraphForm::Instance(); photoMode && posted)
        photoMode->ClickCloseForm();
    // The post is out, so nothing is left to lose, and the user goes on without having to answer.
    if (posted && isAsked)
        onwards_();
}

// As many as people see: an emoji is one.
void RelasePhotoForm::RefreshFontSize(const std::string& text) {
    std::u32string characters = engine::ToUtf32(text);
    engine::TextBreaks breaks(characters);
    int letters = 0;
    // Adds 1 where a letter begins and 0 elsewhere: an "e" followed by a combining accent is two
    // characters but shows as 1/250.
    for (std::size_t i = 0; i < characters.size(); ++i)
        letters += breaks.IsLetterStart(i);
    fontsize->SetText(ToText(letters) + "/250");
}

// -- What is to be posted --------------------------------------------------------------------------------------------

void RelasePhotoForm::Take(const std::string& photo, const std::string& film) {
    curphototdata = photo;
    curvideodata = film;
    islocalres = false;
    albumId_.clear();
    isOnlyCopy = false;
    playbtn->SetActive(!film.empty());
    silence_.Hold(film.empty() ? 0 : RoomSilence::All);
}

void RelasePhotoForm::ShowPicture(const engine::Image& photo, Vector2 shape) {
    // The page owns its texture: the new one is made first, then the old one is destroyed.
    // Destroyed frees the last.
    Destroy(std::exchange(texture_, engine::MakeTexture(photo, {.mipMaps = true})));
    showphoto->SetTexture(texture_);
    shape_ = shape;
}

// The picture is as large as there is room for it, also once the screen has turned.
void RelasePhotoForm::LateFrame() {
    Node& node = showphoto->ThisNode();
    const Vector2 room = node.Parent()->Rectangle().Size();
    // The smaller ratio lets both sides fit: a shape of 4 by 3 in a room of 800 by 900 gives
    // min(200, 300) = 200, so 800 by 600.
    node.Rectangle().SetSize(shape_ * std::min(room.x / shape_.x, room.y / shape_.y));
}

void RelasePhotoForm::ShowRelase(const std::string& photo, float width, float height, bool islocal,
                                 const std::string& channel) {
    Log::Info("a photo to be posted: " + channel);
    // Decoded before Take, so a photo that can't be read leaves the page as it was.
    auto image = engine::Image::Decode(photo);
    if (!image)
        return Log::Error(image.error());
    Take(photo);
    islocalres = islocal;
    // At least 1 each, because LateFrame divides by the shape.
    ShowPicture(*image, {std::max(width, 1.f), std::max(height, 1.f)});
}
void RelasePhotoForm::ShowGJRelase(const std::string& photo) {
    auto image = engine::Image::Decode(photo);
    if (!image)
        return Log::Error(image.error());
    Take(photo);
    ShowPicture(*image, {float(image->Width()), float(image->Height())});
}

void RelasePhotoForm::ShowGJRelase(const engine::Image& picture, const std::string& channel) {
    constexpr std::size_t Much = 204800;
    constexpr int Coarse = 20;
    const engine::Image photo = OnWhite(picture);
    // A file of more than 204800 bytes is made once more, coarser, and that one is taken whatever
    // its size. The page itself shows the picture from before compression.
    auto file = photo.ToJpeg();
    if (file && file->size() > Much)
        file = photo.ToJpeg(Coarse);
    if (!file)
        return Log::Error(file.error());
    Log::Info("a photo to be posted: " + channel);
    Take(*file);
    ShowPicture(photo, {float(photo.Width()), float(photo.Height())});
}

// -- Films -------------------------------------------------------------------------------------------------------------

void RelasePhotoForm::ShowVideoRelase(const std::string& cover, const std::string& film,
                                      const std::string& path, float width, float height) {
    Take(cover, film);
    respath = path.starts_with("file://") ? path.substr(7) : path;
    shape_ = {std::max(width, 1.f), std::max(height, 1.f)};
    if (auto image = engine::Image::Decode(cover))
        return ShowPicture(*image, shape_);
    // Take has stored a cover that can't be read. Empty, it makes StartRelase wait and lets
    // FirstPicture fill it.
    curphototdata.clear();
    playbtn->SetActive(false); // a tap would start the film anew, and leave it without a cover
    auto player = VideoPlayerManager::GetInstance();
    player->Play(showphoto, respath, {}, false, 0, {}, {}, {this, &RelasePhotoForm::FirstPicture});
    player->FitFilm();
}

void RelasePhotoForm::FirstPicture(const Ref<engine::Texture>& frame) {
    // Only the first frame becomes the cover. A frame that comes after another photo was taken in
    // is dropped as well.
    if (!curphototdata.empty() || !frame)
        return;
    auto image = engine::ReadImage(*frame);
    auto file = image.ToJpeg();
    if (!file)
        return Log::Error(file.error());
    curphototdata = *file;
    ShowPicture(image, frame->Size());
    // A frame later, since the film is only about to begin.
    engine::CallLater(this, 0, {this, &RelasePhotoForm::StopVideo});
}

void RelasePhotoForm::PlayVideo() {
    playbtn->SetActive(false);
    auto player = VideoPlayerManager::GetInstance();
    player->Play(showphoto, respath, {this, &RelasePhotoForm::StopVideo});
    player->FitFilm();
}

void RelasePhotoForm::StopVideo() {
    // StartRelase calls this for photos too, which must not get a play button.
    if (curvideodata.empty())
        return;
    VideoPlayerManager::GetInstance()->Stop();
    // The player has drawn the film into showphoto, so the cover is put back.
    showphoto->SetTexture(texture_);
    playbtn->SetActive(true);
}

// -- Posting -----------------------------------------------------------------------------------------------------------

// The server's numbers for where it comes from. Only the post says that it is a film.
constexpr int TakenHere = 2, FilmPost = 4, FromPhone = 7;

int RelasePhotoForm::Source() const { return islocalres ? FromPhone : TakenHere; }

engine::WebForm RelasePhotoForm::Upload() const {
    const bool isFilm = !curvideodata.empty();
    engine::WebForm form;
    form.Add("type", isFilm ? 2 : 1)
        .Add("source", Source())
        .AddFile("image", curphototdata, "pic.jpg", "image/jpg");
    if (isFilm)
        form.AddFile("video", curvideodata, "record.mp4", "video/mp4");
    return form;
}

void RelasePhotoForm::StartRelase() {
    // Keeps a second tap from posting twice while the first is under way. The checks below come
    // before SetBusy, so their returns leave the button usable.
    if (Post->IsBusy())
        return;
    if (engine::Trim(photodesc->Text()).empty())
        return PromptController::Instance()->OpenPhotoGraph("请先添加描述");
    if (curphototdata.empty()) // a film whose first picture hasn't come, or can't be read
        return PromptController::Instance()->OpenPhotoGraph("影片还没准备好");
    PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("start_release_dt");
    StopVideo();
    Post->SetBusy(true);
    // Uploaded in an earlier try that failed at publishing, so only that step is repeated, with
    // the words as they are now.
    if (!albumId_.empty())
        return OnUpLoadPhoto();
    auto uploaded = [this](const std::string& albumId) {
        albumId_ = albumId;
        OnUpLoadPhoto();
    };
    Posting::Upload(Upload(), {this, uploaded}, {this, &RelasePhotoForm::OnRefused});
}

void RelasePhotoForm::OnUpLoadPhoto() {
    // A film is uploaded with source 2, since Take clears islocalres, but posted with 4.
    const int source = curvideodata.empty() ? Source() : FilmPost;
    Posting::Publish(
        albumId_,
        {{"content", photodesc->Text()}, {"source", source}, {"public", int(IsPublic->IsOn())}},
        {this, [this](const Json&) { OnCompleteRelase(); }}, {this, &RelasePhotoForm::OnRefused});
}

void RelasePhotoForm::OnCompleteRelase() {
    PromptController::Instance()->OpenPhotoGraph("发布成功");
    auto analytics = PalluSDK::PalluPlatformSDK::GetInstance();
    analytics->TaEvent("end_release_dt");
    analytics->TaEvent("dongtai_fabu_complete", Json::Object({{"channel", "takephoto"}}));
    End(true);
}

// albumId_ is left alone, so the next tap needn't upload again if the upload had succeeded.
void RelasePhotoForm::OnRefused() { Post->SetBusy(false); }
