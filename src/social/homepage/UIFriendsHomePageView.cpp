/*
 * Runs the page of one user, from the request for their data to the buttons on it. Load asks the
 * server, and OnUser shows the answer or leaves the page if there is no figure to show. Follows
 * and likes arrive as events and go through Change, which alters the record in place and remembers
 * the alteration for an answer still under way. ShowRelation redraws what depends on following and
 * blocking. Many methods dereference mJsonUserInfoData, so event handlers, which can run before
 * the first answer, test it first.
 */
#include "social/homepage/UIFriendsHomePageView.h"

#include "avatar/record/ElementModule.h"
#include "avatar/stage/AvatarStage.h"
#include "commerce/gifts/GiftSendWishData.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Theme.h"
#include "hub/team/PlayMateManager.h"
#include "social/centre/LocationManager.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/frame/PersonHead.h"
#include "social/homepage/sections/UIFriendsHomePage_ShowList.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/voicecard/VoiceCardPlayer.h"
#include "ugc/report/AccusationController.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"

DESCRIBE(UIFriendsHomePageView, PersonPage,
         FIELDS(Coming, Failed, MoreSheet, Side, Unblock, Heart, LikeButton, Visit, BlockButton,
                HomeName, HomeState, Follow, BarFollow, Voice, LargeHead, LargeIcon, Do, Dots),
         METHODS(Load, Back, OpenMore, CloseMore, Report, Block, ShowHead, CloseIcon, JoinRoom,
                 ShowPosts, ShowFollows, ShowFans, Chat, Gift, VisitHome, Like))

static Ref<FriendsHomePageController> Controller() {
    return FriendsHomePageController::GetInstance();
}

void UIFriendsHomePageView::Created() {
    PersonPage::Created();
    Watcher::On(MessageTypes::friendFollow, {this, &UIFriendsHomePageView::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &UIFriendsHomePageView::OnFan});
    Watcher::On(FriendsHomePageProxy::Starred, {this, &UIFriendsHomePageView::OnStarred});
    for (auto changed : {MessageTypes::BlockThisUser, MessageTypes::UnBlockThisUser})
        Watcher::On(changed, {this, &UIFriendsHomePageView::OnBlocked});
}

// -- Who they are ----------------------------------------------------------------------------------------------

void UIFriendsHomePageView::Load() {
    // Taken from the data model just once. Later calls keep the page's own user, even if the data
    // model has moved on to a page above.
    if (uid.empty())
        uid = Controller()->mDataModel->mUserId;
    const bool isKnown = bool(mJsonUserInfoData); // whether there is old data, which stays in sight
    Failed->SetActive(false);
    Coming->SetActive(!isKnown);
    // Only changes that come while this request is under way need to be replayed on its answer.
    meanwhile_.clear();
    // When there is old data a failure stays silent and the old page remains.
    auto failed = [=, this] {
        Coming->SetActive(false);
        Failed->SetActive(!isKnown);
    };
    FriendsHomePageProxy::GetUserInfo(uid, {this, &UIFriendsHomePageView::OnUser}, {this, failed});
}

void UIFriendsHomePageView::OnUser(const Shared<JsonUserInfoData>& user) {
    // The answer may be older than what happened since it was asked for. If the user followed them
    // meanwhile, it can still say otherwise, and the kept change corrects it before anything is
    // shown.
    for (const auto& change : std::exchange(meanwhile_, {}))
        change(*user);
    Coming->SetActive(false);
    // ShowAvatar dereferences mould without a test, so users without a look must not get past this
    // point.
    if (!user->mould || user->mould->mould_wear.empty()) {
        if (!ThisNode().IsActive()) // Back would close the page over this one
            return Failed->SetActive(true);
        Toast("User Has No Image!");
        return Back();
    }
    ShowUser(user);
    Voice->Show(uid, user->voice);
    // Reads mJsonUserInfoData, as ShowRelation does, so both have to come after ShowUser.
    ShowLikes();
    // An empty room id means the home is shut. Visit is then disabled, which keeps VisitHome from
    // jumping with an empty id.
    bool isOpen = !user->home_room_id.empty();
    HomeName->SetText(Translated("{0}的家", {engine::PeersText(user->nickname)}));
    ShowTranslated(HomeState, isOpen ? "门开着" : "门关着");
    Visit->SetInteractable(isOpen);
    // There is nothing to do to oneself, so these are hidden on one's own page.
    for (const auto& node : {Do, Dots})
        node->SetActive(uid != OwnId());
    ShowRelation();
}

// When one of two people has blocked the other, both see only a name.
void UIFriendsHomePageView::ShowRelation() {
    const auto& user = mJsonUserInfoData;
    // Two separate facts close the page: the signed-in user's own block list, and in_black in the
    // record for the other direction. With isBlocked false and in_black 1, isOpen is false and the
    // text says that they did the blocking. If both hold, one's own block is named, as that one
    // can be undone here.
    bool isBlocked = MainAccountData::blockUser->Contains(Text(uid));
    bool isOpen = !isBlocked && user->in_black != 1;
    Follow->Show(uid, user->follow);
    BarFollow->Show(uid, user->follow);
    BarFollow->ThisNode().SetActive(isOpen);
    ShowTranslated(BlockButton->ThisNode().GetBelow<engine::Label>(Inactive::Include),
                   isBlocked ? "解除屏蔽" : "屏蔽");
    Unblock->ThisNode().SetActive(isBlocked);
    Side->SetActive(isOpen);
    ShowOpen(isOpen);
    if (isOpen)
        ShowPlace();
    else
        Page->ShowPlace(Translated(isBlocked ? "你已屏蔽该玩家" : "你被该玩家屏蔽了"));
    if (isOpen)
        ShowAvatar();
    else
        Stage->Clear();
    // The shape fills in while the stage has no avatar, either cleared or not there yet. In the
    // second case the callback in ShowAvatar hides it later.
    Shape->SetActive(!Stage->Avatar());
}

void UIFriendsHomePageView::ShowAvatar() {
    const auto& look = *mJsonUserInfoData->mould;
    VantaClient::ElementModule::Instance()->AddClothes(look.element_data);
    Stage->Show(uid, look.mould_gender, look.mould_wear,
                {this, [this](const bool& isThere) { Shape->SetActive(!isThere); }});
}

void UIFriendsHomePageView::ShowPlace() {
    const auto& user = *mJsonUserInfoData;
    // Only somebody online in a named room gets a place that leads to the room; for the others it
    // is a plain text of when they were last seen.
    if (user.online != 1 || user.room_name.empty())
        return Page->ShowPlace(
            LocationManager::LastSeen(user.online == 1, user.last_time, user.gps));
    const std::string place = Translated("在{0}", {Translated(engine::PeersText(user.room_name))});
    Page->ShowPlace(LocationManager::WithDistance(place, user.gps), PersonHead::Way::ToRoom);
}

// -- What there is between the two ---------------------------------------------------------------------------------

void UIFriendsHomePageView::OnFollowed(const std::string& whom, const int& follow) {
    const auto& user = mJsonUserInfoData;
    // One's own page is touched by any follow, whoever it concerns, so this comes before the
    // comparison with uid.
    if (user && uid == OwnId())
        return own_.Ask(uid);
    if (whom == uid)
        Change([follow](auto& person) { MakingFriendProxy::SetFollow(person, follow); });
}

void UIFriendsHomePageView::OnFan(const std::string& whom) {
    const auto& user = mJsonUserInfoData;
    if (user && uid == OwnId())
        return own_.Ask(uid);
    if (whom == uid)
        Change([](auto& person) { MakingFriendProxy::SetFan(person); });
}

// Applies a change to the record, if there is one, and keeps it for the next answer. The function
// may therefore run twice, on different records, and must hold its values by copy and not depend
// on the record it first saw.
void UIFriendsHomePageView::Change(const std::function<void(JsonUserInfoData&)>& change) {
    meanwhile_.push_back(change);
    if (!mJsonUserInfoData)
        return;
    change(*mJsonUserInfoData);
    Page->Show(mJsonUserInfoData);
}

void UIFriendsHomePageView::OnBlocked(const std::string& whom) {
    // No record needs changing: the block list was updated before the event. Without data
    // ShowRelation would dereference null.
    if (whom == uid && mJsonUserInfoData)
        ShowRelation();
}

void UIFriendsHomePageView::OpenMore() { MoreSheet->SetActive(true); }
void UIFriendsHomePageView::CloseMore() { MoreSheet->SetActive(false); }

void UIFriendsHomePageView::Report() {
    CloseMore();
    SendMessage(GameCustomEvent::ON_OPEN_REPORT_OTHER, Accusation::Of(uid));
}

void UIFriendsHomePageView::Block() {
    // Both buttons stand for the same toggle, so both are locked until the answer; a second tap
    // could otherwise send the opposite request.
    auto setBusy = [this](bool isBusy) {
        for (const auto& button : {BlockButton, Unblock})
            button->SetBusy(isBusy);
    };
    setBusy(true);
    // Runs after a refusal as well, so the buttons don't stay busy.
    auto answered = [=, this] {
        setBusy(false);
        CloseMore();
    };
    FriendsHomePageProxy::SetBlocked(uid, !MainAccountData::blockUser->Contains(Text(uid)),
                                     {this, answered});
}

void UIFriendsHomePageView::ShowLikes() {
    const auto& user = *mJsonUserInfoData;
    bool isLiked = user.is_star == 1;
    // is_star is 1 for liked and 0 for not liked. With another value, or on one's own page, the
    // button is hidden and ShowPageLikes gets true instead.
    const bool mayLike = uid != OwnId() && (isLiked || user.is_star == 0);
    LikeButton->ThisNode().SetActive(mayLike);
    ShowPageLikes(!mayLike);
    auto icon = LikeButton->ThisNode().Find("Icon")->Get<engine::Icon>();
    icon->SetIcon(isLiked ? "like-on" : "like");
    icon->SetColour(engine::Theme::Current().colours[isLiked ? "danger" : "ink"]);
    auto count = LikeButton->ThisNode().Find("Label");
    count->SetActive(user.zan_num_user > 0);
    count->Get<engine::Label>()->SetText(ConstantUtils::SetLargeNumber(user.zan_num_user));
}

void UIFriendsHomePageView::Like() {
    LikeButton->SetInteractable(false);
    // Asks for the opposite of the present state: with is_star 1 it sends false, with 0 it sends
    // true.
    FriendsHomePageProxy::SetStar(uid, mJsonUserInfoData->is_star != 1,
                                  {this, &UIFriendsHomePageView::OnLiked},
                                  {this, [this] { LikeButton->SetInteractable(true); }});
}

// The like may have been given on another page about them.
void UIFriendsHomePageView::OnStarred(const std::string& whom, const bool& likes) {
    if (whom != uid)
        return;
    Change([likes](auto& person) {
        // The change can be replayed on an answer that already includes the like. With is_star 1
        // and a count of 11 it leaves 11; an older answer with 0 and 10 becomes 1 and 11. Without
        // this test the first would become 12.
        if ((person.is_star == 1) == likes)
            return;
        person.is_star = likes;
        const int change = likes ? 1 : -1;
        person.zan_num_user += change;
        person.zan_num += change; // which counts likes for posts, too
    });
    // The change is kept in meanwhile_ even so, and the first answer will take it up.
    if (!mJsonUserInfoData)
        return;
    ShowLikes();
    Sections->Renew(mJsonUserInfoData);
}

// SetStar dispatches Starred before it calls this, so OnStarred has already changed the record,
// and is_star here is the new state.
void UIFriendsHomePageView::OnLiked() {
    LikeButton->SetInteractable(true); // comes first, since it resets the icon's colour
    ShowLikes();
    // The heart is for a like given, not for one taken back.
    if (mJsonUserInfoData->is_star != 1)
        return;
    engine::KillTweens(Heart); // of a like that was taken back
    Heart->SetActive(true);
    auto fade = Heart->Get<engine::CanvasGroup>();
    // The heart grows from 1 to 5 times its size while it fades: at t = 0.5 the scale is 3 and the
    // alpha 0.5.
    engine::StartTween(Heart, 1.5f, [this, fade](float t) {
        Heart->SetLocalScale(Vector3::One * (1 + 4 * t));
        fade->SetAlpha(1 - t);
    }).OnComplete({Heart, [this] { Heart->SetActive(false); }});
}

// -- Where its buttons lead ----------------------------------------------------------------------------------------

void UIFriendsHomePageView::Back() { Controller()->ClosePageUI(); }
void UIFriendsHomePageView::ShowPosts() {
    ChangeLable(HomePageInfoLableType::Dynamic);
    PullUp();
}
void UIFriendsHomePageView::ShowFollows() { Controller()->OpenFanAndFollow(false, uid); }
void UIFriendsHomePageView::ShowFans() { Controller()->OpenFanAndFollow(true, uid); }

void UIFriendsHomePageView::ShowHead() {
    if (!mJsonUserInfoData)
        return;
    PictureLoader::ShowHead(LargeIcon, mJsonUserInfoData->avatar, uid);
    LargeHead->SetActive(true);
    // Starting below full size matters to CloseIcon, which takes a scale other than 1 as still
    // growing.
    LargeIcon->ThisNode().SetLocalScale(Vector3::One * 0.9f);
    engine::ScaleTo(Ref<Node>(&LargeIcon->ThisNode()), Vector3::One, 0.2f);
}

// The second tap of a double tap on the head doesn't close the picture while it grows.
void UIFriendsHomePageView::CloseIcon() {
    // An exact comparison, which relies on the tween ending on precisely Vector3::One.
    if (LargeIcon->ThisNode().LocalScale().x == 1)
        LargeHead->SetActive(false);
}

void UIFriendsHomePageView::JoinRoom() {
    const auto& user = mJsonUserInfoData;
    // Tested again at the tap, since the page may be closed to the user by a block or the person
    // may be in no room.
    if (!IsOpen() || user->online != 1 || user->room.empty() || user->room_server.empty())
        return;
    HintBillboard::Show("提示", "是否进行跳转",
                        {this, [this, id = user->user_id](const bool& isSure) {
                             if (isSure)
                                 PlayMateManager::GetInstance()->JoinPerson(
                                     id, {this, &UIFriendsHomePageView::Load});
                         }});
}

void UIFriendsHomePageView::VisitHome() {
    const auto& user = *mJsonUserInfoData;
    PlayMateManager::GetInstance()->NewsFeed_RoomJump(user.home_scene_id, user.home_room_id, 0, "",
                                                      {this, &UIFriendsHomePageView::Load});
}

void UIFriendsHomePageView::Chat() {
    // Following them decides under which heading the chat opens: friends if the signed-in user
    // does, strangers if not.
    ChatController::Open(uid,
                         MakingFriendProxy::IsFollowed(mJsonUserInfoData->follow)
                             ? ChatDataModel::FromFriends
                             : ChatDataModel::FromStrangers,
                         mJsonUserInfoData->nickname, mJsonUserInfoData->avatar);
}

void UIFriendsHomePageView::Gift() {
    auto gift = Create<GiftSendWishData>();
    // SenderId carries the id of this page's user here, not that of the signed-in one.
    gift->SenderId = uid;
    SendMessage(GameCustomEvent::ON_SENDGIFT_OPEN, gift);
}
