/*
 * Shows one person's card and turns taps into follows, blocks, chats, gifts, visits to their page
 * and what a ruler of the room may do. Each of the three openings runs Begin, which clears what
 * the last person left, then asks for the new one through SetUserData. OnUser fills in the rest,
 * at once or when the server answers; until then follow is -1 and otherData is null. Because a
 * card is reused, an answer about blocking looks it up again by CardOf instead of relying on the
 * card still showing the same person.
 */
#include "social/cards/ImageCard2View.h"

#include "chat/panel/ChatPeople.h"
#include "chat/panel/CommonChatPushList.h"
#include "chat/panel/CommonChatSystemController.h"
#include "chat/panel/CommonChatSystemProxy.h"
#include "chat/panel/CommonChatSystemView.h"
#include "chat/voice/PersonalChatVoice.h"
#include "commerce/gifts/GiftSendWishData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/controls/Sheet.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "platform/PalluPlatformSDK.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "room/RoomSync.h"
#include "room/Whereabouts.h"
#include "scene/document/CustomSceneInfo.h"
#include "social/cards/ImageCard2Controller.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/friends/UserInfoData.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/NewbieGuideConfig.h"
#include "ui/mvc/ScriptPages.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/CustomUtils.h"

DESCRIBE(ImageCard2View, AddCanvasGroupBase)

using Role = CommonChatPushList::Role;

static void Track(const char* event) { PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(event); }

// The path is set after the base class has run, by how the screen is held at that moment. Parts
// are looked up by name, so both prefabs need the same names.
void ImageCard2View::ParseViewCfgData() {
    AddCanvasGroupBase::ParseViewCfgData();
    mViewCfgData.mPrefabPath = *LandScapeChange::isLandscape ? "ImageCardView/ImageCardView3Wide"
                                                             : "ImageCardView/ImageCardView3";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}

// The designers' steps name the wide one, however the phone is held.
void ImageCard2View::InitUserGuideConfig() {
    auto config = Create<NewbieGuideConfig>();
    config->mguide_trigge_pos = "ImageCardView3Wide";
    config->mView = mFrameObj;
    SendMessage(GameCustomEvent::OPEN_NewbieGuide_VIEW, config);
}

// -- Its parts ----------------------------------------------------------------------------------------------------

template <class T>
Ref<T> ImageCard2View::Part(const char* name) const {
    return mFrameObj->FindDeep(name)->Get<T>();
}
void ImageCard2View::OnTap(const char* name, void (ImageCard2View::*tapped)()) {
    Part<engine::Button>(name)->clicked.Add({this, tapped});
}
// The member is read when the button is tapped, not when it is bound. OnCreate binds once, while
// Begin puts in new callbacks with each opening; a copy taken here would stay what it was before
// the first.
void ImageCard2View::OnTap(const char* name, Callback<> ImageCard2View::* action) {
    Part<engine::Button>(name)->clicked.Add({this, [=, this] { (this->*action)(); }});
}
void ImageCard2View::Switch(const char* name, bool on) { mFrameObj->FindDeep(name)->SetActive(on); }
// Hidden labels are found too, so a text can be set before its button is switched on. The text is
// translated here, so callers pass it untranslated.
void ImageCard2View::SetLabel(const char* name, const std::string& text) {
    mFrameObj->FindDeep(name)
        ->GetBelow<engine::Label>(Inactive::Include)
        ->SetText(Translated(text));
}

void ImageCard2View::OnCreate() {
    AddCanvasGroupBase::OnCreate();
    OnTap("btn_close", &ImageCard2View::TapBeside);
    Part<engine::Sheet>("Down")->closed.Add({this, &ImageCard2View::Leave});
    OnTap("btn_concern", &ImageCard2View::BtnInitOnrelationButton);
    OnTap("ZuoPing", &ImageCard2View::BtnInitOnViewHomeMainButton);
    OnTap("btn_gift", &ImageCard2View::BtnInitOnGiftButton);
    OnTap("btn_Chat", &ImageCard2View::OnJumpChat);
    OnTap("btn_shield", &ImageCard2View::BlockThisUser);
    OnTap("banned", &ImageCard2View::bannedAct);
    OnTap("exileRoom", &ImageCard2View::exileAct);
    OnTap("SetAdmini", &ImageCard2View::setAdminiAct);
    OnTap("invit", &ImageCard2View::inviteAct);
    // Hidden until SetRights finds that the user rules here.
    Switch("DownJinyan", false);
}

void ImageCard2View::OnDestroy() {
    // The reference is cleared only if it still means this card, since another may have taken its
    // place.
    if (auto controller = ImageCard2Controller::Instance(); controller->imageCard2View == this)
        controller->imageCard2View = nullptr;
    // Emptied before it is called, so that it can't run twice if the callee comes back here.
    std::exchange(closeEvent, {})();
    AddCanvasGroupBase::OnDestroy();
}

void ImageCard2View::TapBeside() {
    if (taps_.Take())
        Leave();
}
void ImageCard2View::Leave() { ImageCard2Controller::Instance()->CloseView(); }

// -- Whose it is ----------------------------------------------------------------------------------------------------

bool ImageCard2View::Begin(const Opening& opening) {
    // Read and reset before anything can return, so the flag counts for a single opening, even one
    // that fails for want of an id.
    bool isFromChat = std::exchange(*IsFromChat, false);
    uid = opening.uid;
    taps_.Take(); // on that person
    // The request for the last person ends together with their data, before anything of the new
    // one is drawn.
    person_.End();
    otherData = nullptr;
    SetKnown(false);
    // Makes the follow button do nothing until OnUser has the real value.
    follow = -1;
    mChatAction = opening.chatAct;
    mFollowAction = opening.followAct;
    // Without an id nothing can be asked, and callers have to stop when they get false.
    if (uid.empty()) {
        Log::Error("缺少用户id");
        return false;
    }
    closeEvent = opening.closeEvent;
    bannedAct = opening.bannedAct;
    exileAct = opening.exileAct;
    setAdminiAct = opening.setAdminiAct;
    inviteAct = opening.inviteAct;
    Switch("doubleAction", !isFromChat); // the card is reused, with the buttons of the last one
    Switch("btn_shield", true);
    // May still be busy from the last person: the answer to their block finds no card once uid has
    // changed, so it wouldn't clear this.
    Part<engine::Button>("btn_shield")->SetBusy(false);
    // Whether a decision is awaited is kept by id outside the card, so it shows again when the
    // same person's card is reopened.
    SetDeciding(CommonChatSystemProxy::IsDeciding(uid));
    auto here = AiController::GetInstance()->GetAIUserInfo(uid); // the rest takes an answer
    Part<engine::Label>("Name")->SetText(here ? engine::PeersText(here->GetName()) : "");
    return true;
}

void ImageCard2View::ShowDefault(const Opening& opening) {
    if (!Begin(opening))
        return;
    SetRights(opening, false);
    SetUserData();
    BlockInit();
    // Has to follow Begin, which lets the chat button rest.
    if (mChatAction)
        Part<engine::Button>("btn_Chat")->SetInteractable(true); // needs nothing from the server
    // Comes after Begin, which has switched both on.
    if (opening.isShort)
        for (const char* part : {"doubleAction", "btn_shield"})
            Switch(part, false);
}

void ImageCard2View::ShowDefault_VoiceHouse(const Opening& opening) {
    Track("inscene_click_imagecard");
    if (!Begin(opening))
        return;
    SetRights(opening, true);
    SetUserData();
    BlockInit();
}

// Opens with nothing but an id, so the callbacks of a ruler are all empty and their buttons are
// hidden. The moves for two are hidden after Begin, which may have shown them.
void ImageCard2View::SetCardShow(const std::string& id) {
    if (!Begin({.uid = id}))
        return;
    Switch("DownJinyan", false);
    Switch("doubleAction", false);
    SetUserData();
    BlockInit();
}

// -- What those who rule the room may do --------------------------------------------------------------------------------

ImageCard2View::Rights ImageCard2View::RightsOf(int role, int theirs, bool isVoiceHouse) {
    // An owner may do everything, whatever the other's role, with invitations only in a room of
    // voices. A manager has no power over an owner or another manager and can't appoint. An
    // unknown role gets nothing.
    bool isAbove = theirs == Role::Owner || theirs == Role::Manager;
    switch (role) {
    case Role::Owner: return {.mute = true, .exile = true, .admin = true, .invite = isVoiceHouse};
    case Role::Manager:
        return {.mute = !isAbove, .exile = !isAbove, .invite = isVoiceHouse && !isAbove};
    case Role::Helper: {
        // A helper can mute and invite but never exile. Facing another helper they get nothing in
        // a room of voices, yet may still mute them elsewhere.
        bool may = !isAbove && !(isVoiceHouse && theirs == Role::Helper);
        return {.mute = may, .invite = isVoiceHouse && may};
    }
    default: return {};
    }
}

// Reads bannedAct as Begin stored it, not the one in the opening, so Begin must have run for this
// person before rights are set anew.
void ImageCard2View::SetRights(const Opening& opening, bool isVoiceHouse) {
    bool rules = bannedAct && // unset where nobody rules, as in the chat
                 !opening.isGuest && opening.role != Role::Guest;
    Switch("DownJinyan", rules);
    Switch("invit", isVoiceHouse);
    if (!rules)
        return;
    Rights rights = RightsOf(opening.role, opening.theirRole, isVoiceHouse);
    for (auto [name, may] : {std::pair{"banned", rights.mute},
                             {"exileRoom", rights.exile},
                             {"SetAdmini", rights.admin},
                             {"invit", rights.invite}}) {
        // What isn't allowed stays visible but dimmed and can't be tapped; 0.45 is its opacity.
        Part<engine::Button>(name)->SetInteractable(may);
        Part<engine::CanvasGroup>(name)->SetAlpha(may ? 1 : 0.45f);
    }
    // Labels name what a tap would do, so somebody who has a seat gets the text for taking it
    // away, and a manager the one for dismissal.
    SetLabel("invit", opening.hasSeat ? "取消上麦" : "邀请上麦");
    SetLabel("SetAdmini", opening.theirRole == Role::Manager ? "取消管理员" : "设为管理员");
    SetStopMic();
}

// The invitation isn't among them and can be tapped while a decision is awaited.
void ImageCard2View::SetDeciding(bool isAwaited) {
    for (const char* name : {"banned", "exileRoom", "SetAdmini"})
        Part<engine::Button>(name)->SetBusy(isAwaited);
}

// Takes the state from the room's own list of the muted; without an open chat view nobody counts
// as muted. SetRights alone calls this, so it has to run again for the label to follow a change.
void ImageCard2View::SetStopMic() {
    auto chat = CommonChatSystemController::GetInstance()->commonChatSystemView;
    bool isMuted = chat && chat->people->customScenes->forbid.Contains(Text(uid));
    SetLabel("banned", isMuted ? "解除禁言" : "禁止发言");
}

// -- Who they are ---------------------------------------------------------------------------------------------------------

void ImageCard2View::SetUserData() {
    // Also called by the controller after a follow, fan or like. OnUser may run before this
    // returns.
    ImageCard2Proxy::GetUserInfo(person_, uid, {this, &ImageCard2View::OnUser});
}

// Buttons rest until the person is known: they would do nothing, and the guide counts taps.
void ImageCard2View::SetKnown(bool isKnown) {
    for (const char* name : {"btn_concern", "btn_Chat", "btn_gift"})
        Part<engine::Button>(name)->SetInteractable(isKnown);
}

// Runs again with each change to the person, so every part is set anew, whichever way it stood
// before.
void ImageCard2View::OnUser(const User& user) {
    otherData = user;
    SetKnown(true);
    IsHeBlockMe = user->in_black == 1;
    // Replaces the name from the room that Begin put there. Carriage returns are taken out first.
    Part<engine::Label>("Name")->SetText(
        engine::PeersText(engine::Replace(user->nickname, "\r", "")));
    PictureLoader::ShowHead(Part<engine::Picture>("Image"), user->avatar);
    follow = user->follow;
    SetLabel("btn_concern", FollowButton::TextOf(follow));
    auto plate = Part<engine::Picture>("btn_concern");
    const bool isNext = !MakingFriendProxy::IsFollowed(follow); // stands out only before a follow
    plate->SetFill(isNext ? "accent gradient" : "field");
    plate->SetShadow(isNext ? engine::Shadows("accent") : engine::Shadows());
    ConstantUtils::SetLargeNumber(Part<engine::Label>("txt_following"), user->follow_num);
    ConstantUtils::SetLargeNumber(Part<engine::Label>("txt_followersnum"), user->fans_num);
    ConstantUtils::SetLargeNumber(Part<engine::Label>("txt_likenum"), user->zan_num);
    Switch("man", user->gender == Gender::Man);
    // Anything other than Man shows the woman's sign.
    Switch("woman", user->gender != Gender::Man);
}

void ImageCard2View::BtnInitOnrelationButton() {
    if (mFollowAction)
        return Leave();
    Track("inscene_click_imagecard_attention");
    if (follow < 0)
        return;
    // Nothing on the card changes here. Its label and colour follow when friendFollow reaches the
    // controller's SetFans, which redraws it.
    if (MakingFriendProxy::IsFollowed(follow))
        MakingFriendProxy::CancelConcernFriend(uid);
    else
        MakingFriendProxy::ConcernFriend(uid, MakingFriendProxy::Room, {},
                                         RoomSync::GetInstance()->curroomid);
}

// Null without a controller, without an open card or when it shows somebody else: asking for "7"
// while the card shows "9" gives null.
Ref<ImageCard2View> ImageCard2View::CardOf(const std::string& whom) {
    auto cards = ImageCard2Controller::Instance();
    auto card = cards ? cards->imageCard2View : nullptr;
    return card && card->uid == whom ? card : nullptr;
}

// -- Blocking ----------------------------------------------------------------------------------------------------------------

void ImageCard2View::BlockInit() {
    // Comes from the user's own list, not from the server's answer about the person. OnJumpChat
    // relies on this copy, so it has to be renewed after each change.
    IsInMyBlockList = MainAccountData::blockUser->Contains(Text(uid));
    SetLabel("btn_shield", IsInMyBlockList ? "unblock" : "block");
}

void ImageCard2View::BlockThisUser() {
    Part<engine::Button>("btn_shield")->SetBusy(true);
    // The id is copied, since uid may belong to somebody else when the answer comes. If the card
    // was closed or reused by then, nothing is touched.
    auto answered = [whom = uid] {
        if (auto card = CardOf(whom)) {
            card->Part<engine::Button>("btn_shield")->SetBusy(false);
            card->BlockInit();
        }
    };
    // Asks for the opposite of what the list says at the moment of the tap.
    FriendsHomePageProxy::SetBlocked(uid, !MainAccountData::blockUser->Contains(Text(uid)),
                                     answered);
}

// -- Going on from here ----------------------------------------------------------------------------------------------------------

// The card may have been opened from the question whether to leave the room, which would lie over what comes now.
static void StayInRoom() { SendMessage(GameCustomEvent::CLOSE_COMMON_QUIT); }

// otherData is used unchecked in two of the ways below. The button rests until OnUser has set it,
// except with mChatAction, whose way doesn't need it.
void ImageCard2View::OnJumpChat() {
    if (IsInMyBlockList)
        return Toast("你已屏蔽该玩家");
    if (IsHeBlockMe) {
        // A record with in_black 1 counts as outdated, so this really goes to the server instead
        // of returning the kept one.
        SetUserData(); // asks again, since they may have taken it back
        return Toast("你被该玩家屏蔽了");
    }
    // The opener's own action goes first, then the room's chat panel, then the private chat
    // outside a room. In the last case the return keeps the card open and leaves the quit question
    // alone.
    if (mChatAction)
        mChatAction();
    else if (ScriptPages::Has(GameCustomEvent::ON_MSGCARDJUMP2CHAT))
        ChatInRoom(); // the room's chat panel
    else if (!Whereabouts::Current())
        ChatController::Open(uid, ChatDataModel::FromStrangers, otherData->nickname,
                             otherData->avatar);
    else
        return Toast("暂未开放", 1.5f);
    StayInRoom();
    Leave();
}

void ImageCard2View::ChatInRoom() {
    auto friend_ = Create<FriendList>();
    friend_->user_id = uid;
    friend_->avatar = otherData->avatar;
    friend_->nickname = otherData->nickname;
    // Fixed, not taken from the person's data.
    friend_->online = 1;
    SendMessage(GameCustomEvent::ON_MSGCARDJUMP2CHAT, friend_);
}

void ImageCard2View::BtnInitOnGiftButton() {
    if (!otherData)
        return;
    auto gift = Create<GiftSendWishData>();
    // The id is copied into the gift, which therefore doesn't depend on the card once that closes.
    gift->SenderId = uid;
    gift->IsFromScene = RoomSync::GetInstance()->IsInRoom();
    SendMessage(GameCustomEvent::ON_SENDGIFT_OPEN, gift);
    LandScapeChange::ScreenOrientation(false);
    StayInRoom();
    Leave();
}

// Their page is in the hub, so the user leaves the room for it.
void ImageCard2View::BtnInitOnViewHomeMainButton() {
    if (!Whereabouts::Current()) {
        FriendsHomePageController::GetInstance()->OpenPageUI(uid, {}, false);
        return Leave();
    }
    // Runs only after the user agrees, and the inner part only after the way home, when this card
    // may be gone. Hence both hold a copy of the id and go through the controller, not through
    // this card.
    auto look = [whom = uid] {
        HomeController::GetInstance()->BackHome(
            [whom] { ImageCard2Controller::Instance()->OpenHomePage(whom); });
    };
    // The page can be asked for before the person is known; the question then has an empty name.
    std::string name = otherData ? std::string(otherData->nickname) : "";
    CustomUtils::AlertWithoutMul("是否退出场景",
                                 Translated("查看{0}的主页", {engine::PeersText(name)}), look);
}
