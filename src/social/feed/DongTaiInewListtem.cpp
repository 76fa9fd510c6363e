#include "social/feed/DongTaiInewListtem.h"

#include "config/account/MainAccountData.h"
#include "engine/scene/ClipPlayer.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "platform/PalluPlatformSDK.h"
#include "social/ShareManager.h"
#include "social/feed/DongTaiNewController.h"
#include "social/homepage/RoleAvatar.h"
#include "ugc/report/AccusationController.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/widgets/PictureLoader.h"
#include "util/GameTool.h"

using engine::Theme;

DESCRIBE(DongTaiInewListtem, Behaviour,
         FIELDS(resImg, picon, vip, pname, createtime, content, diannumText, pinlunNum,
                noguanzhuTip, guanzhuedTip, nodianzanTip, dianzanTip, dianzanani),
         METHODS(BgClick, ResImgClick, UserinfoClick, GuanzhuClick, DianzanClick, PinlunClick,
                 ShareClick, JubaoClick))

static bool IsFollowed(const MasterData& user) { return user.follow == 1 || user.follow == 3; }

void DongTaiInewListtem::InitData(const Shared<CircleData>& post, DongTaiType type, int index) {
    bool isNew = !roomData || roomData->post_id != post->post_id;
    roomData = post;
    dongTaiType = type;
    ShowMarks();
    if (!isNew)
        return;
    if (dongTaiType == DongTaiType::Find)
        DongTaiNewController::GetInstance()->AddDongTaiStatistics(post->post_id, index);

    const MasterData& author = *post->master;
    pname->SetText(engine::PeersText(author.nickname));
    createtime->SetText(GameTool::TimeOffsetShow(engine::ToInt(post->create_time),
                                                 MainAccountData::Instance()->ServerTime()));
    content->SetText(engine::PeersText(post->content));

    picon->SetFill(Theme::Current().MoodOf(engine::ToLong(author.user_id)));
    PictureLoader::ShowHead(picon, author.avatar);
    PictureLoader::Show(vip, RoleAvatar::GetUrl(author.vip_level, author.vip_etime),
                        DownType::Texture);
    resImg->SetFill(Theme::Current().MoodOf(engine::ToLong(post->post_id)));
    PictureLoader::Show(resImg, post->album_url_show, DownType::Album,
                        {this, &DongTaiInewListtem::FadeIn});
}

void DongTaiInewListtem::ShowMarks() {
    bool isFollowed = IsFollowed(*roomData->master), isLiked = roomData->stared == 1;
    bool mayFollow = dongTaiType == DongTaiType::Find;
    noguanzhuTip->SetActive(mayFollow && !isFollowed);
    guanzhuedTip->SetActive(mayFollow && isFollowed);
    nodianzanTip->SetActive(!isLiked);
    dianzanTip->SetActive(isLiked);
    diannumText->SetText(ToText(roomData->star_num));
    pinlunNum->SetText(ToText(roomData->comment_num));
}

void DongTaiInewListtem::FadeIn() {
    engine::KillTweens(resImg);
    resImg->SetColour(Colour::White.WithAlpha(0));
    engine::TweenTo(*resImg, &engine::Visual::Colour, &engine::Visual::SetColour, Colour::White,
                    0.6f);
}

void DongTaiInewListtem::Disabled() { engine::KillTweens(resImg, engine::Tween::End::AtTarget); }

// -- Taps ----------------------------------------------------------------------------------------------

void DongTaiInewListtem::TellAnalytics(const std::string& event) const {
    PalluPlatformSDK::GetInstance()->TaEvent(event, Json::Object({{"dt_id", roomData->post_id}}));
}

static void ToggleLike(CircleData& post) {
    post.stared = post.stared != 1;
    post.star_num = std::max(0, post.star_num + (post.stared ? 1 : -1));
}

void DongTaiInewListtem::DianzanClick() {
    TellAnalytics("zan_dongtai");
    ToggleLike(*roomData);
    ShowMarks();
    dianzanani->Play(roomData->stared ? "dianzan" : "nodianzan");
    // Whatever cell shows the post by then.
    auto takeBack = [post = roomData] {
        ToggleLike(*post);
        Watcher::Dispatch(DongTaiNewController::dongtaidianzannum, post->post_id, post->star_num);
    };
    DongTaiNewController::GetInstance()->DianZan(roomData->post_id, Callback<>(takeBack));
}

void DongTaiInewListtem::GuanzhuClick() {
    auto controller = DongTaiNewController::GetInstance();
    if (IsFollowed(*roomData->master))
        controller->CancelFollowFriend(roomData->master->user_id);
    else
        controller->FollowFriend(roomData->master->user_id);
}

void DongTaiInewListtem::ResImgClick() {
    Watcher::Dispatch(DongTaiNewController::dongtaiclickimg, roomData->album_url_show);
}

void DongTaiInewListtem::PinlunClick() {
    TellAnalytics("click_pl_dt");
    BgClick();
}

void DongTaiInewListtem::BgClick() {
    Watcher::Dispatch(DongTaiNewController::dongtaibgclicktodetail, roomData, dongTaiType);
}

void DongTaiInewListtem::ShareClick() {
    ShareManager::GetInstance()->SharePost(roomData->post_id, roomData->master->user_id);
}

void DongTaiInewListtem::UserinfoClick() {
    DongTaiNewController::GetInstance()->ToUserInfo(roomData->master->user_id);
}

void DongTaiInewListtem::JubaoClick() {
    FeatureDoor::Open(GameCustomEvent::ON_OPEN_MORE,
                      Accusation::Of(roomData->master->user_id, roomData->post_id));
}
