/*
 * Opens and closes the card of another person and keeps the records of people whose cards were
 * shown. The card asks ImageCard2Proxy for its person, which calls back at once with a kept record
 * or later with the server's answer. Follows, new fans and likes are written into the kept record
 * in place, and the card is redrawn if it shows that person. Each of these also raises a counter,
 * by which an answer already under way is known to be too old.
 */
#include "social/cards/ImageCard2Controller.h"

#include "core/events/MessageTypes.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "social/cards/ImageCard2View.h"
#include "social/feed/CircleData.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ImageCard2DataModel, brask::uikit::BaseModel)
DESCRIBE(ImageCard2Proxy, brask::uikit::BaseProxy)
DESCRIBE(ImageCard2Controller, brask::uikit::BaseController)

using brask::uikit::UIManager;

// Their card has the same picture under another address.
static std::string HeadInRoom(const std::string& userId) {
    // Empty for somebody who isn't in the room or has no userDataBase there. IsOutdated then
    // leaves the picture out of its comparison.
    auto here = AiController::GetInstance()->GetAIUserInfo(userId);
    return here && here->userDataBase ? std::string(here->userDataBase->AvartImage) : "";
}

// The callback may run before this returns, when the record is known, so a caller has to be ready
// for it beforehand. The request keeps a reference to asked, which therefore has to outlive it.
void ImageCard2Proxy::GetUserInfo(UntilThere& asked, const std::string& userid,
                                  const Callback<User>& act) {
    auto known = ImageCard2Controller::Instance()->GetUserData(userid);
    if (known && !*IsLoad && !ImageCard2Controller::Instance()->IsOutdated(*known))
        return act(known);
    // The head and the counter are taken now, when asking, not when the answer comes. If the
    // counter was 4 here and a like makes it 5 meanwhile, the answer may lack that like, so it is
    // dropped and the question starts again from the top.
    auto take = [=, &asked, head = HeadInRoom(userid),
                 changes = ImageCard2Controller::Instance()->Changes()](const User& info) {
        // The answer is from before a follow or a like.
        if (changes != ImageCard2Controller::Instance()->Changes())
            return GetUserInfo(asked, userid, act);
        // Kept before act runs, so that whatever act calls already finds the new record.
        ImageCard2Controller::Instance()->AddData(info, head);
        // One flag serves everybody: the first answer that is accepted clears it, whoever it was
        // about.
        Watcher::Dispatch(FriendsHomePageProxy::Told, userid, info->nickname, info->avatar);
        *IsLoad = false;
        act(info);
    };
    asked.Ask(PROTOCOLS::user_userInfo, {{"uid", userid}, {"source", 1}},
              SharedCall::Read<MainAccountData::User_Info>("user_info", Callback<User>(take)));
}

void ImageCard2Controller::Init() {
    BaseController::Init();
    // Instance() is null until here, which is why ImageCard2View::CardOf checks it.
    instance = this;
    BindMsg(GameCustomEvent::ImageCard2View, {this, &ImageCard2Controller::OnOpenQBDynamicVIEW});
    BindMsg(GameCustomEvent::IMAGECard2_VIEW_VOICEHOUSE,
            {this, &ImageCard2Controller::OnOpenQBDynamicVIEW_VoiceHouse});
    BindMsg(GameCustomEvent::OPEN_OTHER_CARDVIEW, {this, &ImageCard2Controller::OnOpenCard});
    BindMsg(GameCustomEvent::CLOSE_OTHER_CARDVIEW, {this, &ImageCard2Controller::CloseView});
    Watcher::On(Event<bool>{"PM_CLOSE"}, {this, &ImageCard2Controller::SetViewShow});
    Watcher::On(MessageTypes::friendFollow, {this, &ImageCard2Controller::SetFans});
    Watcher::On(MakingFriendProxy::NewFan, {this, &ImageCard2Controller::SetFan});
    // A star arrives as a yes or no and becomes 1 or -1, so that it takes the same way as
    // AuthorLiked, which brings the change itself.
    Watcher::On(FriendsHomePageProxy::Starred, {this, [this](const std::string& uid, bool likes) {
                                                    AddLikes(uid, likes ? 1 : -1);
                                                }});
    Watcher::On(CircleData::AuthorLiked, {this, &ImageCard2Controller::AddLikes});
}

// -- Opening and closing ----------------------------------------------------------------------------------------

void ImageCard2Controller::Show() { UIManager::Open(imageCard2View, EnumUIView::ImageCard2View); }

// Show has to come first in each of the three openings: the view it opens is used right after
// through imageCard2View.
void ImageCard2Controller::OnOpenQBDynamicVIEW(const Any& card) {
    const auto opening = card.As<CardOpening>();
    Show();
    imageCard2View->ShowDefault(opening);
}

void ImageCard2Controller::OnOpenQBDynamicVIEW_VoiceHouse(const Any& card) {
    const auto opening = card.As<CardOpening>();
    Show();
    imageCard2View->ShowDefault_VoiceHouse(opening);
}

void ImageCard2Controller::OnOpenCard(const Any& userId) {
    const auto id = userId.As<std::string>();
    Show();
    imageCard2View->SetCardShow(id);
}

void ImageCard2Controller::CloseView() { UIManager::Close(imageCard2View); }

void ImageCard2Controller::OpenHomePage(const std::string& uid) {
    LandScapeChange::ScreenOrientation(false);
    // The page gets CloseDongTai as its callback, which leads to the home tab. The card passes an
    // empty one when it opens the page outside a room.
    FriendsHomePageController::GetInstance()->OpenPageUI(
        uid, {this, &ImageCard2Controller::CloseDongTai}, false);
}
void ImageCard2Controller::CloseDongTai() {
    SendMessage(GameCustomEvent::EXIT_Message_View);
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::home);
}

// -- People -------------------------------------------------------------------------------------------------------

void ImageCard2Controller::AddData(const User& info, const std::string& headInRoom) {
    // Both maps are written together under the same id, and a second answer replaces the first.
    // IsOutdated compares against the head kept here.
    UserId2Info[info->user_id] = info;
    headsInRoom_[info->user_id] = headInRoom;
}

// Who has another name or picture by now may have changed more, and who has blocked the user may take it back.
bool ImageCard2Controller::IsOutdated(const MainAccountData::User_Info& known) const {
    auto here = AiController::GetInstance()->GetAIUserInfo(known.user_id);
    const std::string name = here ? here->GetName() : "", head = HeadInRoom(known.user_id);
    const std::string* before = headsInRoom_.Get(known.user_id);
    // An empty name or head says nothing and is skipped, so for somebody outside the room only
    // in_black counts. A record named "Ann" whose owner is now "Bea" in the room is outdated; so
    // is one whose room picture was never noted, once there is one.
    return known.in_black == 1 || (!name.empty() && name != known.nickname) ||
           (!head.empty() && (!before || *before != head));
}

ImageCard2Controller::User ImageCard2Controller::GetUserData(const std::string& userId) const {
    const User* known = UserId2Info.Get(userId);
    return known ? *known : nullptr;
}

// The user follows them, or no longer does, wherever that was.
void ImageCard2Controller::SetFans(const std::string& uid, const int& follow) {
    // Raised even for somebody who isn't kept, since their record may be on its way from the
    // server just now.
    ++changes_;
    auto user = GetUserData(uid);
    if (!user)
        return;
    // Changes the kept record itself, which the card shares. SetUserData then reads it back
    // without asking the server, unless it is outdated or IsLoad is set.
    MakingFriendProxy::SetFollow(*user, follow);
    if (auto card = ImageCard2View::CardOf(uid))
        card->SetUserData();
}

void ImageCard2Controller::SetFan(const std::string& uid) {
    ++changes_;
    if (uid.empty()) { // the link was lost: anybody may follow the user now, or be followed
        // With no records left, the next request for anybody goes to the server. The raised
        // counter also turns away answers from before the loss.
        UserId2Info.clear();
        if (imageCard2View)
            imageCard2View->SetUserData();
        return;
    }
    auto user = GetUserData(uid);
    if (!user)
        return;
    MakingFriendProxy::SetFan(*user);
    if (auto card = ImageCard2View::CardOf(uid))
        card->SetUserData();
}

// For them or a post of theirs: the card counts both.
void ImageCard2Controller::AddLikes(const std::string& uid, const int& change) {
    ++changes_;
    auto user = GetUserData(uid);
    if (!user)
        return;
    // The count moves by the difference, without a new request: 12 likes and a change of -1 give
    // 11.
    user->zan_num += change;
    if (auto card = ImageCard2View::CardOf(uid))
        card->SetUserData();
}
