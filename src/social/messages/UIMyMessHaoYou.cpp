/*
 * Runs the page of one private chat, with a header about the other person, the list of messages
 * and the input beneath it. ShowAllList has to come first, since it sets the id that the handlers
 * and buttons use. Until a page of messages brings the person's record, the header makes do with
 * the name and picture of the chat source. Later pages and follow events change that record and
 * redraw the whole header through SetTop. Joining, gifts, the homepage and closing are passed on
 * to other controllers or sent as messages.
 */
#include "social/messages/UIMyMessHaoYou.h"

#include "commerce/gifts/GiftSendWishData.h"
#include "commerce/vip/VipFuntion.h"
#include "config/account/MainAccountData.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "hub/team/PlayMateManager.h"
#include "social/centre/LocationManager.h"
#include "social/friends/FollowButton.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/homepage/VipFrame.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/MyMessHaoYouController.h"
#include "social/messages/UIChatInput.h"
#include "social/messages/UIChatItem.h"
#include "social/messages/UIChatShow.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(UIMyMessHaoYou, Behaviour,
         FIELDS(mChat, mChatInput, Head, img_kuang, Name, Seen, Far, Bond, Online, Place, Kind,
                Follow, GiftButton),
         METHODS(Btn_BackBtn, Btn_userBtn, ZaiXianBtnFun, Gift))

void UIMyMessHaoYou::Created() {
    mChat->came.Add({this, &UIMyMessHaoYou::OnCame});
    // These are added here and not for each chat in ShowAllList, so follow events about other
    // people arrive as well. OnFollowed and OnFan therefore compare the id with userId_ before
    // they do anything.
    Watcher::On(MessageTypes::friendFollow, {this, &UIMyMessHaoYou::OnFollowed});
    Watcher::On(MakingFriendProxy::NewFan, {this, &UIMyMessHaoYou::OnFan});
    Watcher::On(MessageTypes::ChatMessageShow, {this, &UIMyMessHaoYou::ChatMessageShow});
}

// From a page over it, as theirs, which may have told another name.
void UIMyMessHaoYou::Enabled() {
    // The page can be enabled before ShowAllList has named anyone, and then there is nobody to ask
    // about.
    if (!userId_.empty())
        mChat->AskNewest();
}

// The id is set before SetTop, which passes it to the head picture and the follow button. The
// record is replaced even by none, so nothing of the person shown before stays in the header.
void UIMyMessHaoYou::ShowAllList(const std::string& userId) {
    userId_ = userId;
    mJsonData_User =
        ChatController::GetInstance()->mDataModel->GetHaoYouUser(ChatDataModel::Private);
    SetTop();
    mChat->InitChat(userId);
    mChatInput->InitChatInput(mChat, userId);
}

// A page that brings no user leaves the old record in place, but the header is drawn again either
// way. The follow state goes through FollowNow before the record is kept, so SetTop and ShowBond
// already see the result.
void UIMyMessHaoYou::OnCame(const Shared<JsonChatData>& page) {
    if (const auto& user = page->user) {
        user->follow = MakingFriendProxy::FollowNow(userId_, user->follow);
        mJsonData_User = user;
        // The inbox may not be there, so its copy of the VIP frame is refreshed only if it is.
        if (auto inbox = MyMessageController::GetInstance())
            inbox->mDataModel->LearnFrame(userId_, user->vip_level, user->vip_etime);
    }
    MyMessHaoYouController::GetInstance()->OnCame();
    SendMessage(GameCustomEvent::Home_XiaoXi_TiShi);
    SetTop();
}

// -- Who it is --------------------------------------------------------------------------------------------

void UIMyMessHaoYou::SetTop() {
    // This is a copy, so that the name and picture borrowed from the chat source below never get
    // into the record itself. Without a record it holds the defaults, and the rest of the method
    // needs no further null checks.
    JsonChat_User user = mJsonData_User ? *mJsonData_User : JsonChat_User();
    const auto& chats = ChatController::GetInstance()->mDataModel->mChatSourceDic;
    if (const auto* chat = chats.Get(ChatDataModel::Private); chat && !mJsonData_User) {
        user.nickname = (*chat)->name;
        user.avatar = (*chat)->head;
    }
    VipFuntion::ChangeNewName(Name, user.nickname, user.vip_level, user.vip_etime);
    PictureLoader::ShowHead(Head, user.avatar, userId_);
    VipFrame::Show(img_kuang, user.vip_level, user.vip_etime);
    img_kuang->ThisNode().SetFirstSibling(); // below the sign of who is online
    Online->SetActive(user.online == 1);
    // A room name counts only while the person is online. With online 0 and a room name still set,
    // Place stays hidden and the time last seen is asked for instead.
    bool isInRoom = user.online == 1 && !user.room_name.empty();
    Place->SetActive(isInRoom);
    Place->Find("Text")->Get<engine::Label>()->SetText(
        Translated("在{0}", {Translated(engine::PeersText(user.room_name))}));
    // Place and Seen exclude each other: in a room the seen text is left empty, which hides its
    // label below.
    const std::string far = LocationManager::GetDistance(user.gps),
                      seen = isInRoom
                                 ? ""
                                 : LocationManager::LastSeen(user.online == 1, user.last_time, "");
    Seen->ThisNode().SetActive(!seen.empty());
    Seen->SetText(seen);
    // A distance never stands alone. It needs the room or a seen text beside it, so with both
    // missing it is hidden even if it is known.
    Far->ThisNode().SetActive(!far.empty() && (isInRoom || !seen.empty()));
    Far->SetText(far);
    ShowKind();
    ShowBond();
    // Whoever is followed already gets gifts instead.
    bool isFollowed = MakingFriendProxy::IsFollowed(user.follow);
    // The follow button waits for the record, because until then the follow state is only a
    // default.
    Follow->ThisNode().SetActive(mJsonData_User && !isFollowed);
    GiftButton->SetActive(isFollowed);
    Follow->Show(userId_, user.follow);
}

void UIMyMessHaoYou::ShowKind() {
    // Gender comes as text, "1" for a man and "2" for a woman, and anything else counts as
    // unknown. Gender "1" with age "25" gives "♂ 25", "2" with age 0 gives "♀", and an unknown
    // gender with 25 gives "25", as Trim drops the leading space. With neither known the badge is
    // hidden.
    const JsonChat_User user = mJsonData_User ? *mJsonData_User : JsonChat_User();
    bool isMan = user.gender == "1", isKnown = isMan || user.gender == "2";
    int age = engine::ToInt(user.age);
    Kind->SetActive(isKnown || age > 0);
    Kind->Get<engine::Picture>()->SetFill(engine::Fill::Named(isMan ? "mood_sky" : "mood_rose"));
    std::string sign = !isKnown ? "" : isMan ? "♂" : "♀";
    Kind->Find("Label")->Get<engine::Label>()->SetText(
        age > 0 ? engine::Trim(sign + " " + ToText(age)) : sign);
}

void UIMyMessHaoYou::ShowBond() {
    // The order is the follow value read as two bits: 1 is the user following them, 2 is them
    // following the user, 3 is both. The clamp below keeps other values inside the array, so 5
    // reads as 3 and -1 as 0.
    constexpr const char* bonds[] = {"你们还未相互关注了对方", "你已经关注了对方",
                                     "对方已经关注了你", "你们已经相互关注了对方"};
    Bond->ThisNode().SetActive(bool(mJsonData_User));
    if (mJsonData_User)
        ShowTranslated(Bond, bonds[std::clamp(mJsonData_User->follow, 0, 3)]);
}

void UIMyMessHaoYou::OnFollowed(const std::string& userId, const int& follow) {
    if (userId != userId_)
        return;
    // The messages are outdated even if no record has come yet; only the header needs one.
    mChat->Outdate();
    if (!mJsonData_User)
        return;
    mJsonData_User->follow = follow;
    SetTop();
}

// The flag is added with OR, so a follow by the user that is already set survives and the two
// become mutual. Hearing of the same fan twice leaves the value as it is. Without a record there
// is nothing to add to, and the event is dropped.
void UIMyMessHaoYou::OnFan(const std::string& userId) {
    if (userId == userId_ && mJsonData_User)
        OnFollowed(userId, mJsonData_User->follow | MakingFriendProxy::FollowsUser);
}

void UIMyMessHaoYou::Btn_userBtn() {
    if (!ThisNode().IsActive()) // a second tap
        return;
    FriendsHomePageController::GetInstance()->OpenPageUI(
        userId_, MyMessHaoYouController::GetInstance()->GetUICloseAction(), false);
}

void UIMyMessHaoYou::ZaiXianBtnFun() {
    PlayMateManager::GetInstance()->JoinPerson(userId_, {mChat, &UIChatShow::AskNewest});
}

void UIMyMessHaoYou::Gift() {
    auto gift = Create<GiftSendWishData>();
    // SenderId takes the id of the person this chat is with.
    gift->SenderId = userId_;
    SendMessage(GameCustomEvent::ON_SENDGIFT_OPEN, gift);
}

// To where the user came from, which is still there below.
void UIMyMessHaoYou::Btn_BackBtn() { SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW); }

// -- The rest of the page ---------------------------------------------------------------------------------

// The user has sent a gift from its own page.
void UIMyMessHaoYou::ChatMessageShow(const Shared<JsonChatDataList>& message) {
    // The chat gets the lines in any case, while the inbox row needs the record to know whose it
    // is. Before the first page with a user has come, only the chat changes.
    mChat->ChatMessage(message, true);
    if (auto inbox = MyMessageController::GetInstance(); inbox && mJsonData_User)
        inbox->NewsFeed(mJsonData_User, UIChatItem::TextOf(*message), 0);
}

// The lines end where one writes.
void UIMyMessHaoYou::LateFrame() {
    // The input can change its height, so the lower edge of the lines is compared with it here and
    // written only when they differ. If the input grows from 100 to 160, the edge moves from y 100
    // to 160 once, and x stays as it was.
    auto& lines = mChat->ThisNode().Rectangle();
    if (float foot = mChatInput->Height(); lines.OffsetMin().y != foot)
        lines.SetOffsetMin({lines.OffsetMin().x, foot});
}
