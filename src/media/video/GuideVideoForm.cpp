/*
 * Pages through the pictures and films of a scene, with tabs for its categories, and switches
 * between the players they need. ShowForm fetches the list and builds the tabs; page turns and
 * tabs then meet in ApplyDataByIndex, which sets the controls, stops the old item and starts the
 * new one. plays_ tells which player StopAll has to stop. Downloads run under a turn of started_
 * that StopAll ends, so one that finishes after its page was left starts nothing.
 */
#include "media/video/GuideVideoForm.h"

#include "assets/download/DownLoadController.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/PageDots.h"
#include "engine/controls/Toggle.h"
#include "engine/gfx/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "media/YoutuBeController.h"
#include "media/video/VideoPlayerManager.h"
#include "proto/records/UGCGuideVideoData.h"
#include "ugc/UGCGuideVideoConfig.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(GuideVideoForm, Behaviour,
         FIELDS(videoimg, desctext, mswitch, mswitchmain, main, playbtn, leftbtn, rightbtn),
         METHODS(LeftPage, RightPage, ShowPlayBtn, Resume, OnClickClose))

void GuideVideoForm::ShowForm(const std::string& sceneId) {
    showdatas = UGCGuideVideoConfig::videos(sceneId);
    MakeTabs(UGCGuideVideoConfig::categoryvideos(sceneId));
    mswitch->SetCount(int(showdatas.size()));
    ApplyDataByIndex(0);
}

void GuideVideoForm::MakeTabs(const List<Shared<UGCGuideVideoData>>& categories) {
    for (const auto& tab : std::exchange(tabs_, {}))
        Destroy(&tab->ThisNode());
    for (const auto& first : categories) {
        auto tab = main->ThisNode().Copy(mswitchmain);
        tab->SetActive(true);
        ShowTranslated(tab->GetBelow<engine::Label>(Inactive::Include), first->category_name);
        tabs_.push_back(tab->Get<engine::Toggle>());
        tabs_.back()->changed.Add({this, [=, this](bool isOn) {
                                       // The category's first item is looked up when the tab is
                                       // chosen. In a list with categories A, A, B the tab of B
                                       // leads to index 2.
                                       auto at = std::ranges::find(showdatas, first);
                                       if (isOn && at != showdatas.end())
                                           ApplyDataByIndex(int(at - showdatas.begin()));
                                   }});
    }
    // A single category needs no choice, so the tabs show from two on.
    mswitchmain->SetActive(categories.size() > 1);
}

void GuideVideoForm::ApplyDataByIndex(int index) {
    // Turning left on the first page asks for -1 and turning right on the last asks for the size;
    // both end here and change nothing.
    if (index < 0 || index >= int(showdatas.size()))
        return;
    playindex = index;
    const auto& item = showdatas[std::size_t(index)];
    // Each category is one piece of the list.
    std::size_t category = 0;
    // Counts how often the category changes up to this item. With the ids 7, 7, 9, 9, 4, index 3
    // gives 1, the second tab, and index 4 gives 2, the third. The tabs must therefore stand in
    // the order of the list.
    for (int i = 1; i <= index; ++i)
        category +=
            showdatas[std::size_t(i)]->category_id != showdatas[std::size_t(i) - 1]->category_id;
    // Set silently, because the tab's handler would otherwise jump to the first item of the
    // category and away from the page just chosen.
    if (category < tabs_.size())
        tabs_[category]->SetOnSilently(true);
    mswitch->SetPage(float(index));
    leftbtn->SetActive(index > 0);
    rightbtn->SetActive(index + 1 < int(showdatas.size()));
    playbtn->SetActive(false);
    ShowTranslated(desctext, item->content);
    // Must come before StartPlay, which sets plays_ and holds the silence that StopAll would undo.
    StopAll();
    StartPlay(*item);
}

void GuideVideoForm::LeftPage() { ApplyDataByIndex(playindex - 1); }
void GuideVideoForm::RightPage() { ApplyDataByIndex(playindex + 1); }

// -- What shows --------------------------------------------------------------------------------------------------

void GuideVideoForm::StopAll() {
    started_.Next();
    silence_.Free();
    auto played = std::exchange(plays_, Plays::Nothing);
    if (played == Plays::File)
        VideoPlayerManager::GetInstance()->Stop();
    else if (played == Plays::Page)
        YoutuBeController::GetInstance()->Stop();
}

void GuideVideoForm::StartPlay(const UGCGuideVideoData& item) {
    if (item.type == "1")
        return PictureLoader::Show(videoimg, item.url, DownType::Texture);
    PictureLoader::Show(videoimg, item.url_img, DownType::Texture); // until the film is there
    silence_.Hold(RoomSilence::All);
    if (item.type == "2")
        return PlayVideo(item.url);
    plays_ = Plays::Page;
    // Unlike plays_, this isn't reset when the page is left, so Destroyed still knows that the web
    // player has to be given back.
    hadPage_ = true;
    auto show = [this] {
        PictureLoader::Show(videoimg, "", DownType::Texture);
        videoimg->SetTexture(YoutuBeController::GetInstance()->GetRenderTexture());
    };
    YoutuBeController::GetInstance()->Play(item.url, started_.IfWanted(show),
                                           &YoutuBeController::SayIfFailed);
}

void GuideVideoForm::PlayVideo(const std::string& url) {
    auto show = [this] {
        PictureLoader::Show(videoimg, "", DownType::Texture); // also one that is yet to come
        videoimg->SetTexture(VideoPlayerManager::GetInstance()->GetTexture());
    };
    auto play = [=, this](bool isThere) {
        if (!isThere)
            return Toast("当前视频播放错误");
        // Set only once the download is there. Until then StopAll finds no player to stop, and
        // ending the turn is enough.
        plays_ = Plays::File;
        auto player = VideoPlayerManager::GetInstance();
        player->Play(videoimg, DownLoadController::FilmFile(url), {}, true, 1, {this, show});
        player->FitFilm();
    };
    DownLoadController::GetInstance()->AlbunVideoDown(url, started_.IfWanted(play),
                                                      DownType::video);
}

void GuideVideoForm::ShowPlayBtn() {
    // Pictures and web pages can't be paused here, nor can a film that isn't running, so the play
    // button stays hidden for them.
    if (plays_ != Plays::File || !VideoPlayerManager::GetInstance()->isplaying())
        return;
    VideoPlayerManager::GetInstance()->Pause();
    playbtn->SetActive(true);
}
void GuideVideoForm::Resume() {
    VideoPlayerManager::GetInstance()->GoOn();
    playbtn->SetActive(false);
}

void GuideVideoForm::OnClickClose() {
    // Taken out first, since the message may destroy this form; the local callback can still be
    // called after that.
    auto closed = std::exchange(closeback, {});
    SendMessage(GameCustomEvent::CLOSE_GUIDEVIDEO_VIEW);
    closed();
}

void GuideVideoForm::Destroyed() {
    // StopAll resets plays_, so whether a file was playing has to be remembered before.
    bool hadFile = plays_ == Plays::File;
    StopAll();
    if (hadFile)
        VideoPlayerManager::GetInstance()->Release();
    if (hadPage_)
        YoutuBeController::GetInstance()->GiveBack();
}
