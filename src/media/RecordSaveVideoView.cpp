/*
 * Shows a fresh photo or film and passes it on to the gallery, to a shared link or to a post.
 * ShowRelase and ShowVideoRelase fill the fields, and isvideo tells the other methods which of the
 * two is there. For a film, silent_ stays the file without a song, while UseSong and OnSong
 * replace videopath and videodata by a version with one. isKept_ tells whether the current version
 * is in the gallery, and decides whether leaving needs a question. Relase sends new users through
 * UpLoadPhoto and Publish, the others to the page for posts through MakePost.
 */
#include "media/RecordSaveVideoView.h"

#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/Hearing.h"
#include "core/module/MoxEventType.h"
#include "core/util/DateTime.h"
#include "engine/controls/Button.h"
#include "engine/device/Device.h"
#include "engine/files/Files.h"
#include "engine/gfx/TextureImage.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "engine/video/FilmSong.h"
#include "engine/web/WebForm.h"
#include "media/RecordManager.h"
#include "media/album/PhotoVideoProxy.h"
#include "media/photo/PhotoGraphForm.h"
#include "media/publish/Posting.h"
#include "media/publish/RelasePhotoForm.h"
#include "media/recording/RecordMusicView.h"
#include "media/video/VideoPlayerManager.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(RecordSaveVideoView, MoxForm,
         FIELDS(micon, ShareIt, Post, Where, When, Print, videoicon, Song, musicview),
         METHODS(PlayVideo, AddSong, SaveBtye, Share, Relase, TryClose))

using PalluSDK::PalluPlatformSDK;

// -- Its life ----------------------------------------------------------------------------------------------------------

void RecordSaveVideoView::OnAwake() {
    MoxForm::OnAwake();
    *instance_ = this;
    musicview->used = {this, &RecordSaveVideoView::UseSong};
    musicview->closed = {this, &RecordSaveVideoView::OnSongsClosed};
}

void RecordSaveVideoView::ShowForm(const Any& args) {
    MoxForm::ShowForm(args);
    autorientation = true;
    SetScreenLand();
    // Emptied at each opening, so a callback from the last time isn't called; SetCloseBack
    // therefore has to come after this.
    mcloseback = {};
    auto guides = NewbieGuideController::GetInstance();
    // Decided once per opening; Relase goes by it. Without a guide controller it is false.
    mIsGuide = guides && guides->NewGuideIsUse(GuideType::NewbieGuide);
    auto room = RoomSync::GetInstance()->GetRoomData();
    ShowTranslated(Where, room ? engine::PeersText(room->room_name) : "");
    When->SetText(FormatDate(LocalNow(), "HH:mm"));
}

void RecordSaveVideoView::CloseForm() {
    // If a newer page has already taken the place, it stays.
    if (*instance_ == this)
        *instance_ = nullptr;
    // Cleared before the songs are hidden, because OnSongsClosed starts the film again while this
    // is true.
    play = false;
    silence_.Free();
    if (musicview->Visible())
        musicview->HideForm();
    // The player is shared, so it is stopped only when this page had a film in it. The question
    // about leaving belongs to films alone, too.
    if (isvideo) {
        LeaveQuestion::Close();
        VideoPlayerManager::GetInstance()->Stop();
    }
    MoxForm::CloseForm();
}
// ShowPicture makes the texture and this page owns it. It outlasts CloseForm and goes with the
// page.
void RecordSaveVideoView::Destroyed() { Destroy(texture_); }

void RecordSaveVideoView::Listen(bool on) {
    Hearing(this, on)(MoxEventType::SaveRecordMusic, &RecordSaveVideoView::OnChangeMusic);
}

// A photo is taken again at once, a film isn't.
void RecordSaveVideoView::Ask(const Callback<>& agreed) {
    IsOnlyCopy() ? LeaveQuestion::AskAboutFilm(agreed) : agreed();
}
void RecordSaveVideoView::Leave(const Callback<>& left) {
    // Closes first, so that `left` runs when this page has already been told to go.
    OnClickClose();
    left();
}
void RecordSaveVideoView::TryClose() { Ask({this, &RecordSaveVideoView::OnClickClose}); }

void RecordSaveVideoView::OnClickClose() {
    // Taken out before the message is sent, so it is called once even if closing leads back here.
    // It runs last, after the message.
    auto closed = std::exchange(mcloseback, {});
    SendMessage(GameCustomEvent::CLOSE_SAVESCENEPHOTO_VIEW);
    closed();
}

// -- What was taken ----------------------------------------------------------------------------------------------------

// As large as there is room for it.
void RecordSaveVideoView::ShowPicture(const std::string& file, Vector2 size) {
    // Kept even if it can't be decoded: saving and posting use these bytes, not the texture.
    curphototdata = file;
    // The id belongs to the photo before; left in place, UpLoadPhoto would skip the upload and
    // post that one.
    albumId_.clear();
    auto image = engine::Image::Decode(file);
    if (!image)
        return Log::Error(image.error());
    // The new texture is made before the old one is destroyed, and the member is never left with a
    // destroyed one.
    Destroy(std::exchange(texture_, engine::MakeTexture(*image, {.mipMaps = true})));
    micon->SetTexture(texture_);
    // Sizes below 1 would spoil the division below, so the texture's own size steps in.
    if (size.x < 1 || size.y < 1)
        size = texture_->Size();
    // `frame` is what Print has beyond the picture, and it isn't scaled. With room 1000 by 800, a
    // frame of 40 by 60 and a size of 1920 by 1080, the scales are 960/1920 = 0.5 and 740/1080 =
    // 0.69. The smaller wins, and Print becomes 1000 by 600.
    const Vector2 room = Print->Parent()->Rectangle().Size(),
                  frame = Print->Rectangle().Size() - micon->ThisNode().Rectangle().Size();
    Print->Rectangle().SetSize(
        frame + size * std::min((room.x - frame.x) / size.x, (room.y - frame.y) / size.y));
}

void RecordSaveVideoView::ShowRelase(const std::string& datas, float size_x, float size_y) {
    // isvideo is cleared before the songs are hidden, so a call of SetPlaying that comes from
    // there does nothing.
    if (std::exchange(isvideo, false))
        VideoPlayerManager::GetInstance()->Stop();
    if (musicview->Visible())
        musicview->HideForm();
    silence_.Free();
    videoicon->SetActive(false);
    Song->SetActive(false);
    ShowPicture(datas, {size_x, size_y});
}

void RecordSaveVideoView::ShowVideoRelase(const std::string& icondatas,
                                          const std::string& videodatas, const std::string& respath,
                                          float size_x, float size_y) {
    isvideo = true;
    isKept_ = false;
    videodata = videodatas;
    // Equal paths mean that the film has no song yet; OnSong relies on this before it removes a
    // file.
    videopath = silent_ = respath;
    videosize = {size_x, size_y};
    Song->SetActive(true);
    silence_.Hold(RoomSilence::All);
    ShowPicture(icondatas, videosize);
    // Begins paused on its cover. This needs isvideo set above, or SetPlaying would return at
    // once.
    SetPlaying(false);
}

void RecordSaveVideoView::PlayVideo() { SetPlaying(!play); }

// Calling this with true while the film plays isn't idle: the player is given the file anew, which
// is how opening, changing and closing the songs switch between silent_ and videopath.
void RecordSaveVideoView::SetPlaying(bool nowplay) {
    if (!isvideo)
        return;
    play = nowplay;
    videoicon->SetActive(!play);
    auto player = VideoPlayerManager::GetInstance();
    if (play)
        // The songs to choose from are heard beside the film, which then mustn't have one already.
        player->SetLandPlay(micon, musicview->Visible() ? silent_ : videopath, videosize, {},
                            {this, &RecordSaveVideoView::OnPlayEnd});
    else
        player->Pause();
}
// While songs are being chosen the film starts over, so there is something to hear them with;
// otherwise it ends and the play sign returns.
void RecordSaveVideoView::OnPlayEnd() {
    if (musicview->Visible())
        return SetPlaying(true);
    play = false;
    videoicon->SetActive(true);
}

// -- A song for the film -----------------------------------------------------------------------------------------------

void RecordSaveVideoView::AddSong() { musicview->OpenForm(); }

void RecordSaveVideoView::OnChangeMusic(float, float) {
    song_ = nullptr; // the film with the last song comes too late
    // UseSong made it busy for the song that was just dropped.
    musicview->SetBusy(false);
    SetPlaying(true);
}

void RecordSaveVideoView::UseSong(const engine::SongPart& part) {
    musicview->SetBusy(true);
    // Built from silent_ and not from videopath, so a second song replaces the first instead of
    // being laid over it.
    song_ = Create<engine::FilmSong>(
        silent_, part, Callback<Result<std::string>>{this, &RecordSaveVideoView::OnSong});
}

void RecordSaveVideoView::OnSong(const Result<std::string>& film) {
    // The film stays as it was, with its last song or none, and the list is free for another
    // choice.
    auto refuse = [this](const std::string& why) {
        Log::Warning("no song for the film: " + why);
        musicview->SetBusy(false);
        Toast("这首歌加不上，换一首试试");
    };
    if (!film)
        return refuse(film.error());
    const std::string path = RecordManager::MoveToAlbum(*film, ".mp4");
    // `song` remembers which attempt this file belongs to. UseSong, OnChangeMusic and
    // OnSongsClosed all change song_, so a result that comes after one of them no longer matches,
    // and its file is removed.
    auto read = [=, this, song = song_](const Result<std::string>& bytes) {
        if (song != song_) // the user has chosen something else meanwhile
            return void(engine::Files::RemoveFile(path));
        if (!bytes)
            return refuse(bytes.error());
        // Only a version with a song is removed. The silent film has to stay, as the next song is
        // built on it.
        if (videopath != silent_) // the film with the last song
            engine::Files::RemoveFile(videopath);
        videopath = path;
        videodata = *bytes;
        // A copy in the gallery doesn't have this song, so the new version counts as unsaved.
        isKept_ = false;
        // Set before hiding, so that OnSongsClosed starts the film with its new sound.
        play = true;
        musicview->HideForm();
    };
    engine::Files::ReadLater(path, {this, read});
}

void RecordSaveVideoView::OnSongsClosed() {
    // A song still on its way is given up: its file no longer matches when it has been read.
    song_ = nullptr;
    if (play) // with its own sound
        SetPlaying(true);
}

// -- What becomes of it ------------------------------------------------------------------------------------------------

void RecordSaveVideoView::SaveBtye() {
    // Writes the bytes from memory, for a film those with its song. isKept_ changes only when the
    // answer comes; until then, leaving an unsaved film still asks.
    engine::Device::SaveToGallery(
        "GalleryPhoto", FormatDate(LocalNow(), "yyyyMdHms") + (isvideo ? ".mp4" : ".jpg"),
        isvideo ? videodata : curphototdata, {this, [this](bool isSaved) {
                                                  isKept_ = isSaved;
                                                  Toast(isSaved ? "保存成功" : "保存失败");
                                              }});
}

void RecordSaveVideoView::Share() {
    if (ShareIt->IsBusy())
        return;
    ShareIt->SetBusy(true);
    auto uploaded = [this](const Shared<UpLoad_Info>& info) {
        // Both outcomes free the button, or it would turn away each later click.
        ShareIt->SetBusy(false);
        PalluPlatformSDK::GetInstance()->sharedLink(
            "SceneTakePhoto", Translated("看看我在哪里"),
            MainAccountData::Instance()->cdn_url + "/album/" + info->image, {}, {}, {});
    };
    auto failed = [this] {
        ShareIt->SetBusy(false);
        Toast("上传失败");
    };
    // For a film this uploads its cover, since that is what curphototdata holds then.
    PhotoVideoProxy::UpLoadPhotoAlbun("pic.jpg", curphototdata, {this, uploaded}, {this, failed});
}

void RecordSaveVideoView::Relase() { mIsGuide ? UpLoadPhoto() : MakePost(); }

void RecordSaveVideoView::KeepFilm() {
    // Nothing happens when the page is closed, shows a photo or has a film that was saved.
    if (auto page = Instance(); page && page->IsOnlyCopy())
        page->MakePost();
}

// This page closes before the next one opens, or it would turn the screen back under it.
void RecordSaveVideoView::MakePost() {
    // Everything is copied before closing, so nothing below depends on fields of a page that may
    // be gone.
    const std::string photo = curphototdata, film = videodata, path = videopath;
    const bool isFilm = isvideo, isKept = isKept_;
    // A photo that couldn't be decoded may have no texture; 1 by 1 then keeps the size from being
    // zero.
    const Vector2 size = isvideo ? videosize : texture_ ? texture_->Size() : Vector2::One;
    OnClickClose();
    SendMessage(GameCustomEvent::OPEN_RELASEPHOTO_VIEW);
    // Asked only after the message that opens the page.
    auto page = RelasePhotoForm::Instance();
    if (isFilm) {
        page->ShowVideoRelase(photo, film, path, size.x, size.y);
        // Hands on the knowledge that the film is nowhere else, which this page can no longer
        // guard.
        page->isOnlyCopy = !isKept;
    } else {
        page->ShowRelase(photo, size.x, size.y, false, "scene");
    }
}

// -- The first post of new users ---------------------------------------------------------------------------------------

void RecordSaveVideoView::UpLoadPhoto() {
    if (curphototdata.empty() || Post->IsBusy())
        return;
    PalluPlatformSDK::GetInstance()->TaEvent("start_release_dt");
    Post->SetBusy(true);
    // The photo was uploaded by an earlier try that failed at publishing, so only that step is
    // repeated.
    if (!albumId_.empty())
        return Publish();
    auto uploaded = [this](const std::string& albumId) {
        albumId_ = albumId;
        Publish();
    };
    engine::WebForm photo;
    photo.Add("type", 1).Add("source", 2).AddFile("image", curphototdata, "pic.jpg", "image/jpg");
    Posting::Upload(photo, {this, uploaded}, {this, &RecordSaveVideoView::OnRefused});
}

// Needs albumId_, which UpLoadPhoto has obtained by then.
void RecordSaveVideoView::Publish() {
    auto done = [this](const Json&) {
        PromptController::Instance()->OpenPhotoGraph("发布成功");
        auto analytics = PalluPlatformSDK::GetInstance();
        analytics->TaEvent("end_release_dt");
        analytics->TaEvent("dongtai_fabu_complete", Json::Object({{"channel", "takephoto"}}));
        // The photo mode may be closed already. It and this page are told to close before
        // GuideEndRelease goes out to its listeners.
        if (auto photoMode = PhotoGraphForm::Instance())
            photoMode->ClickCloseForm();
        OnClickClose();
        Watcher::Dispatch(GuideEndRelease);
        SendMessage(GameCustomEvent::CLOSE_RECORDVIDEO_VIEW);
    };
    Posting::Publish(
        albumId_,
        {{"content", Translated("我来到这里的第一天！")}, {"source", "2"}, {"public", "1"}},
        {this, done}, {this, &RecordSaveVideoView::OnRefused});
}

// Serves both the upload and the publishing. albumId_ is left alone, so the next click goes on
// from the step that failed.
void RecordSaveVideoView::OnRefused() { Post->SetBusy(false); }
