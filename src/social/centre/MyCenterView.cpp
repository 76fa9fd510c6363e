/*
 * Fills the user's own page and carries out its buttons. Each opening draws the record that
 * UIMyCenterCtr keeps, or a blank one, and asks the server meanwhile; the answer replaces the kept
 * record and is drawn the same way. Show writes the account's own fields over a record before
 * drawing it, so a change made on this phone wins over an older answer. Events about followers,
 * interests and the profile lead to a redraw, a new request or both. The buttons mostly send
 * messages, and the settings pages hide this one before they open.
 */
#include "social/centre/MyCenterView.h"

#include "account/panels/UIInterestView.h"
#include "avatar/editor/UICharacterController.h"
#include "avatar/stage/AvatarStage.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "hub/HomeTab.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/MasterData.h"
#include "social/ShareManager.h"
#include "social/centre/LocationManager.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/centre/sections/OwnScenes.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/frame/PersonHead.h"
#include "social/voicecard/VoiceCard.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"

DESCRIBE(MyCenterView, PersonPage, FIELDS(Voice, Unfinished),
         METHODS(Share, OpenSettings, EditProfile, EditHead, ChangeStage, DressUp, GoHome,
                 ShowFollows, ShowFans, OpenShop, GetCoins, Make, FindFriends, ShowCard))

void MyCenterView::Created() {
    PersonPage::Created();
    // A tap on the avatar does the same as the button for dressing up.
    Stage->tapped = {this, &MyCenterView::DressUp};
    // Neither of the two handlers for followers counts by itself: both ask the server again, so
    // the numbers shown are the server's.
    Watcher::On(MessageTypes::friendFollow, {this, &MyCenterView::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &MyCenterView::OnFan});
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &MyCenterView::OnProfile});
    Watcher::On(UIInterestView::Confirmed, {this, &MyCenterView::OnInterests});
}

// -- Who it is ---------------------------------------------------------------------------------------------------

static Shared<JsonUserInfoData> Unknown() {
    auto user = Create<JsonUserInfoData>();
    // Zero would claim that there are none; -1 can't be mistaken for a real count.
    user->zan_num = user->follow_num = user->fans_num = -1;
    user->tags = MainAccountData::Instance()->user_base["interest"].AsText();
    return user;
}

// What was known last shows until the answer; at first it is no more than what came with the login.
void MyCenterView::OnShow() {
    CustomUtils::MyCenterDot("打开个人中心");
    // Comes before Show and AskWho, which both use the id: one prints it, the other sends it.
    uid = OwnId();
    auto known = UIMyCenterCtr::GetInstance()->_UserInfo;
    Show(known ? known : Unknown());
    ShowOpen(true);
    ShowAvatar();
    AskWho();
}

// Anew only when they have dressed up meanwhile.
void MyCenterView::ShowAvatar() {
    // The look is remembered whether or not the avatar loads. The same look is still loaded again
    // when the stage has no avatar, so a load that failed is tried anew at the next opening.
    std::string look = MainAccountData::Instance()->userMould->mould_wear;
    if (std::exchange(look_, look) == look && Stage->Avatar())
        return Stage->ShowStyle();
    // The plain shape stands in while there is no avatar, and goes once the stage reports one.
    Stage->ShowOwn({this, [this](const bool& isThere) { Shape->SetActive(!isThere); }});
}

// The user's recording is noted when the request leaves and compared when the answer comes. If it
// was "a" then and is "b" now, the answer may still say "a", so "b" is put into it. If it hasn't
// changed, the server's value stands.
void MyCenterView::AskWho() {
    auto take = [this, voice = VoiceCard::Own()](const Shared<JsonUserInfoData>& user) {
        if (const std::string now = VoiceCard::Own(); now != voice)
            user->voice = now; // recorded after the server was asked
        OnUser(user);
    };
    who_.Ask(PROTOCOLS::user_userInfo, {{"uid", uid}},
             SharedCall::Read("user_info", Callback<Shared<JsonUserInfoData>>(this, take)));
}

// Kept in the controller, so that the next opening has something to draw before its own answer
// comes.
void MyCenterView::OnUser(const Shared<JsonUserInfoData>& user) {
    UIMyCenterCtr::GetInstance()->_UserInfo = user;
    Show(user);
}

// Changes the record it is given, which may be the one the controller keeps. The account's fields
// must go in first, since the header and the age below are read from the record.
void MyCenterView::Show(const Shared<JsonUserInfoData>& user) {
    TakeAccount(*user);
    ShowUser(user);
    // An age of 0 or less counts as not given. With id 1001 and age 23 the line has both; with age
    // 0 it is just "ID 1001".
    Page->ShowPlace(user->age > 0 ? Translated("ID {0}，{1}岁", {uid, ToText(user->age)})
                                  : "ID " + uid);
    Voice->Show(uid, user->voice);
    ShowPageLikes(true);
    // The hint stays for as long as the account has no birthday.
    Unfinished->SetActive(MainAccountData::Instance()->userBase->birth.empty());
}

// The settings show each change at once, and take it back if it is refused.
void MyCenterView::TakeAccount(JsonUserInfoData& user) const {
    // Covers what the account holds itself. The counts, the tags and the voice aren't touched
    // here, as they come with the record.
    const auto& own = *MainAccountData::Instance()->userBase;
    user.user_id = own.user_id;
    user.nickname = own.nickname;
    user.avatar = own.avatar;
    user.city = own.city;
    user.gender = engine::ToInt(own.gender);
    user.age = engine::ToInt(own.age);
    user.vip_level = own.vip_level;
    user.vip_etime = own.vip_etime;
}

void MyCenterView::OnProfile(const bool& isOwn, const Shared<MasterData>&) {
    // No request is needed: Show takes the new values from the account. Before the first record
    // there is nothing to redraw, and OnShow will pick them up.
    if (isOwn && mJsonUserInfoData)
        Show(mJsonUserInfoData);
}

void MyCenterView::OnInterests(const std::string& tags) {
    // The new tags show at once, without waiting for the server.
    if (mJsonUserInfoData) {
        mJsonUserInfoData->tags = tags;
        Show(mJsonUserInfoData);
    }
    AskWho(); // an answer that is on its way still has the old tags
}

// -- Where its buttons lead ----------------------------------------------------------------------------------------

static void Track(const std::string& event, const Json& about = Json::Object()) {
    PalluPlatformSDK::GetInstance()->TaEvent(event, about);
}

// Leaves for a page that opens this one again when it closes.
template <class... A>
static void GoTo(GameCustomEvent message, const A&... data) {
    // False hides the view instead of destroying it, so that it can come back as it was.
    SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    SendMessage(message, data...);
}

static Callback<> BackHere() {
    // Looks the controller up when it is called and holds nothing of this page, which may be gone
    // by then.
    return [] { UIMyCenterCtr::GetInstance()->ComeBack(); };
}

void MyCenterView::OpenSettings() {
    Track("mycenter_settingbtn");
    GoTo(GameCustomEvent::OPEN_UIOPTION_VIEW);
}
void MyCenterView::EditProfile() { GoTo(GameCustomEvent::OPEN_UIOPTION_User_VIEW, BackHere()); }
void MyCenterView::EditHead() {
    CustomUtils::MyCenterDot("个人中心-设置头像");
    GoTo(GameCustomEvent::OPEN_UIOPTION_UserPic_VIEW, BackHere());
}
void MyCenterView::ChangeStage() {
    CustomUtils::MyCenterDot("个人中心-设置形象卡");
    Track("mycenter_playercard");
    SendMessage(GameCustomEvent::SystemSetingView); // once the looks have come
}
void MyCenterView::DressUp() {
    CustomUtils::MyCenterDot("个人中心-捏脸界面");
    Track("mycenter_faceremake");
    Track("open_face_ui", Json::Object({{"place", 2}}));
    UICharacterController::ToTellAnalytics("个人中心");
    SendMessage(GameCustomEvent::OPEN_CHARACTER_VIEW, false);
}

void MyCenterView::Share() { ShareManager::GetInstance()->ShareUser(uid); }
void MyCenterView::GoHome() { OwnScenes::EnterMyRoom(); }
void MyCenterView::ShowFollows() {
    // The flag means the same in both calls: false for those the user follows, true for the fans.
    UIMyCenterCtr::TrackPeople(false);
    UIMyCenterCtr::GetInstance()->OpenFanAndFollow(false, uid);
}
void MyCenterView::ShowFans() {
    UIMyCenterCtr::TrackPeople(true);
    UIMyCenterCtr::GetInstance()->OpenFanAndFollow(true, uid);
}
void MyCenterView::OpenShop() {
    SendMessage(GameCustomEvent::OPEN_SHOP_VIEW_FORMCENTER, true); // which comes back here
}
void MyCenterView::Make() { SendMessage(GameCustomEvent::Home_Change_Tab, HomeTab::buildcenter); }
void MyCenterView::GetCoins() { SendMessage(GameCustomEvent::PayMoneyViewPage, 2); }
void MyCenterView::ShowCard() { SendMessage(GameCustomEvent::Open_QRCodeView); }

// People nearby are found once the servers know where the user is.
void MyCenterView::FindFriends() {
    // The view opens first, so it doesn't wait for the user to agree to being located.
    SendMessage(GameCustomEvent::Open_AddFriendView, uid);
    LocationManager::StartGPS();
}
