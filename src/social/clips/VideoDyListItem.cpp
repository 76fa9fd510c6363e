/*
 * Shows one post of the feed and keeps its film in step with whether it should play, which Plays
 * decides from three flags: the row is the current one, it is seen, and the user hasn't paused it.
 * Whatever changes a flag leads to GoOn, which starts the player if nothing was asked for yet, and
 * otherwise resumes or pauses it. InitData has to come first, since the player and the taps read
 * circleData. Likes and follows go to DongTaiNewController, and what comes of them is shown by
 * ShowMarks.
 */
#include "social/clips/VideoDyListItem.h"

#include "assets/download/DownLoadController.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Progress.h"
#include "engine/gfx/Texture.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/video/VideoPlayer.h"
#include "media/OnlineVideoPlayer.h"
#include "platform/PalluPlatformSDK.h"
#include "social/clips/VideoDyController.h"
#include "social/clips/VideoDyView.h"
#include "social/feed/DongTaiNewController.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ShownCount.h"

DESCRIBE(VideoDyListItem, Behaviour,
         FIELDS(videos, usericon, sceneicon, film, page, username, des, dianzanNum, pinlunNum,
                shareNum, scenename, guanzhued, dianzanfalse, dianzantrue, share, scene, Play,
                Done),
         METHODS(PlayClick, UserBtnClick, FollowClick, DianZanClick, PInLunClick, ShareClick,
                 EnterClcik))

using Feed = DongTaiNewController;

void VideoDyListItem::Created() {
    film->loops = true;
    film->prepared.Add({this, &VideoDyListItem::OnPrepared});
    film->failed.Add({this, &VideoDyListItem::OnFailed});
    // page works with the same player, so film's events, size and picture serve both sorts of
    // address.
    page->videoPlayer = film;
    page->failed.Add({this, &VideoDyListItem::OnFailed});
}

void VideoDyListItem::InitData(const Ref<VideoDyView>& feed, const Shared<CircleData>& post,
                               bool isCurrent) {
    // Compares the objects, not their ids. When the list fills a row again with the same post, its
    // film runs on and only the marks and the current state are renewed.
    bool isNew = circleData != post;
    feed_ = feed;
    circleData = post;
    ShowMarks();
    if (isNew) {
        page->Stop();
        Done->SetValueAtOnce(0);
        // With isLoading_ false, SilderCurIndex below is sure to call GoOn, which starts the new
        // film.
        isLoading_ = isPaused_ = false;
        const MasterData& author = *post->master;
        PictureLoader::ShowHead(usericon, author.avatar, author.user_id);
        username->SetText(engine::PeersText(author.nickname));
        des->SetText(engine::PeersText(post->content));
        PictureLoader::Show(videos, post->album_url_show, DownType::Album,
                            {this, [this] {
                                 // The still's size serves until OnPrepared fits the picture to
                                 // the film's own.
                                 if (auto still = videos->Texture())
                                     Fit(still->Width(), still->Height());
                             }});
        scene->SetActive(bool(post->scene_info));
        share->SetActive(bool(post->scene_info));
        if (post->scene_info) {
            ShowTranslated(scenename, engine::PeersText(post->scene_info->scene_name));
            PictureLoader::Show(sceneicon, post->scene_info->scene_icon, DownType::Texture);
        }
    }
    SilderCurIndex(isCurrent);
}

void VideoDyListItem::ShowMarks() {
    if (!circleData)
        return;
    const MasterData& author = *circleData->master;
    // Seen while there is someone to follow: the author is neither followed yet nor the user.
    guanzhued->SetActive(!MakingFriendProxy::IsFollowed(author.follow) &&
                         author.user_id != OwnId());
    bool isLiked = circleData->stared != 0;
    dianzanfalse->SetActive(!isLiked);
    dianzantrue->SetActive(isLiked);
    dianzanNum->SetText(ShownCount(circleData->star_num));
    pinlunNum->SetText(ShownCount(circleData->comment_num));
    shareNum->SetText(ShownCount(circleData->forward_num));
}

// -- The film --------------------------------------------------------------------------------------------------------

void VideoDyListItem::SilderCurIndex(bool isCurrent) {
    const bool played = Plays();
    isCurrent_ = isCurrent;
    // A pause ends when the user swipes on, so the film plays when they come back to it.
    isPaused_ = isPaused_ && isCurrent;
    // Being told the same again changes nothing for a film that was asked for. One that wasn't, or
    // that failed, is started even if it isn't current, so that it loads ahead.
    if (!isLoading_ || Plays() != played)
        GoOn();
}

void VideoDyListItem::GoOn() {
    Play->SetActive(isPaused_);
    // Marked as asked for before StartPlayer runs, so that a failure reported from within it can
    // clear the mark and isn't overwritten.
    if (!std::exchange(isLoading_, true))
        StartPlayer();
    else if (Plays())
        page->Resume();
    else
        page->Pause();
}

// An address of the web, or a file of the album: nothing else of this phone.
void VideoDyListItem::StartPlayer() {
    const std::string& url = circleData->album_url;
    if (url.starts_with("https://") || url.starts_with("http://")) {
        page->Play(url);
    } else if (auto album = DownLoadController::GetDownUrl(DownType::Album); !album.empty()) {
        film->SetAddress(album + url);
        film->Prepare();
    }
    // A neighbour is only prepared here; it starts through GoOn once it is the current one.
    if (Plays())
        film->Play();
}

// Films that are wider than high show whole.
void VideoDyListItem::Fit(int width, int height) {
    // 1080 by 1920 covers the whole picture, 1920 by 1080 is fitted inside, and a square counts as
    // high.
    videos->SetFit(height >= width ? engine::PictureFit::Cover : engine::PictureFit::Inside);
}

void VideoDyListItem::OnPrepared() {
    PictureLoader::Show(videos, "", DownType::Album); // drops the still, also a late one
    Fit(film->Info().width, film->Info().height);
    videos->SetTexture(film->Picture());
    // The user may have swiped on or paused while it loaded, so this is asked again.
    if (!Plays())
        page->Pause();
}

void VideoDyListItem::OnFailed(const std::string& why) {
    Log::Warning("a film doesn't play: " + why);
    isLoading_ = false; // a tap tries again
    Play->SetActive(true);
    // A neighbour that fails while loading ahead only gets its Play sign; the message is for the
    // film being watched.
    if (Plays())
        Toast("当前视频播放错误");
}

// Nobody hears a film while another page lies over it. Banners and questions leave it in sight.
void VideoDyListItem::PerFrame() {
    const bool wasSeen = std::exchange(isSeen_, engine::CanvasPainter::IsSeen(*videos));
    // Acts only when sight changes, not on each frame. A neighbour already asked for is left
    // alone, as it doesn't play either way.
    if (wasSeen != isSeen_ && (isCurrent_ || !isLoading_))
        GoOn();
    // Time 15 of length 60 gives 0.25. The length is tested because it divides.
    if (Plays() && film->IsPrepared() && film->Info().length > 0)
        Done->SetValueAtOnce(float(film->Time() / film->Info().length));
}

void VideoDyListItem::Disabled() {
    if (page) // the film's node may end before this one
        page->Stop();
    // With both cleared, the first frame in which the row is seen again counts as a change, and
    // PerFrame has the film loaded anew.
    isLoading_ = isSeen_ = false;
}

void VideoDyListItem::PlayClick() {
    // Asks the player rather than the flag, so a tap on a film that failed or hasn't started yet
    // means play, not pause.
    isPaused_ = film->IsPlaying();
    GoOn();
}

// -- What people do with it --------------------------------------------------------------------------------------

void VideoDyListItem::UserBtnClick() {
    Feed::GetInstance()->ToUserInfo(circleData->master->user_id);
}
void VideoDyListItem::FollowClick() {
    Feed::GetInstance()->FollowFriend(circleData->master->user_id);
}
void VideoDyListItem::DianZanClick() { Feed::GetInstance()->DianZan(circleData); }
void VideoDyListItem::PInLunClick() { feed_->OpenPinLun(circleData); }

void VideoDyListItem::ShareClick() {
    // The picture of the link is the scene's, so there is nothing to share without one; InitData
    // hides the button then.
    if (circleData->scene_info)
        PalluPlatformSDK::GetInstance()->sharedLink(
            "DongTai", Translated("来看看这个地方"),
            DownLoadController::GetDownUrl(DownType::Texture) + circleData->scene_info->scene_icon,
            {}, {}, {});
}

void VideoDyListItem::EnterClcik() {
    if (!circleData->scene_info)
        return Toast("未获取到场景信息", 5);
    VideoDyController::GetInstance()->JumpToScene(circleData->scene_info->scene_id);
}
