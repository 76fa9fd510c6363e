/*
 * Asks whether to leave a room and lists the people in it, with a button to follow them. Open
 * fills users_ from the room's own data and shows it, then asks the server about the same ids, and
 * OnUsers puts the fuller records in their place. After that OnLeft and OnFollowed keep users_ in
 * step with events, and rows are drawn from it. left_ keeps a late reply from bringing back
 * somebody who has gone, and asked_ moves on at each opening and closing, so that older replies
 * are no longer wanted.
 */
#include "player/hud/ExitPanel.h"

#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/layout/LayoutSize.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Rectangle.h"
#include "net/http/SharedCall.h"
#include "player/others/AIUserInfo.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "social/cards/ImageCard2View.h"
#include "social/friends/MakingFriendProxy.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

using brask::uikit::Emvc, brask::uikit::UIManager;
using engine::ListRow, engine::ListView;

// One person of the list, made by PeopleHere or read from the server's reply. isKnown and isAsking
// are not among the described fields, so a record from a reply starts with their defaults, true
// and false.
struct UserOnLineRecommendList final : Record {
    DESCRIBED(UserOnLineRecommendList)

    Text user_id, nickname, cnickname, avatar;
    int gender = 0, age = 0, follow_count = 0;
    int follow = 0; // as in MasterData; not every server tells

    bool isKnown = true; // to the server; games have people of their own
    bool isAsking = false;
};

DESCRIBE(UserOnLineRecommendList, Record,
         FIELDS(user_id, nickname, cnickname, avatar, gender, age, follow_count, follow))
DESCRIBE(ExitPanelRow, Behaviour, FIELDS(head, nickname, follow), METHODS(OpenCard, Follow))
DESCRIBE(ExitPanel, Behaviour, FIELDS(m_listSco_rect, m_lineFriend_text, Box), METHODS(Stay, Exit))

// -- One of them ---------------------------------------------------------------------------------------

void ExitPanelRow::Show(const Shared<UserOnLineRecommendList>& user) {
    user_ = user;
    PictureLoader::ShowHead(head, user->avatar);
    nickname->SetText(engine::PeersText(user->nickname));
    ShowFollow();
}
void ExitPanelRow::ShowFollow() {
    // Records from PeopleHere are not known, so their rows start without the button. It appears
    // once OnUsers has put the server's record in, unless the person is followed already.
    follow->ThisNode().SetActive(user_->isKnown && !MakingFriendProxy::IsFollowed(user_->follow));
    follow->SetInteractable(!user_->isAsking);
}

void ExitPanelRow::OpenCard() {
    SendMessage(GameCustomEvent::OPEN_OTHER_CARDVIEW, std::string(user_->user_id));
    if (auto card = ImageCard2View::CardOf(user_->user_id))
        ThisNode().GetAbove<ExitPanel>()->StandAside(card);
}

// Kept in the record, as the row may show somebody else before the answer.
void ExitPanelRow::Follow() {
    // The flag goes up before the request, so a second tap while the first is unanswered ends
    // here.
    if (std::exchange(user_->isAsking, true))
        return;
    ShowFollow();
    // Holds the record that was asked about, since user_ may be somebody else's by then. A success
    // is not handled here: OnFollowed lowers the flag when friendFollow comes.
    auto refused = [this, user = user_] {
        user->isAsking = false;
        ShowFollow();
    };
    MakingFriendProxy::ConcernFriend(user_->user_id, MakingFriendProxy::None, {}, "",
                                     {this, refused});
}

// -- All of them -----------------------------------------------------------------------------------------

void ExitPanel::Created() {
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::CLOSE_COMMON_QUIT,
                                          brask::uikit::Listener{this, &ExitPanel::Close});
    Emvc::Inst()->EventBus()->AddListener(GameCustomEvent::LandScapeChange,
                                          brask::uikit::DataListener{this, &ExitPanel::OnTurned});
    Watcher::On(MessageTypes::friendFollow, {this, &ExitPanel::OnFollowed});
    Watcher::On(MessageTypes::RoomLeave, {this, &ExitPanel::OnLeft});
}
void ExitPanel::Destroyed() {
    Watcher::Off(MessageTypes::friendFollow, {this, &ExitPanel::OnFollowed});
    Watcher::Off(MessageTypes::RoomLeave, {this, &ExitPanel::OnLeft});
    Emvc::RemoveListener(GameCustomEvent::CLOSE_COMMON_QUIT,
                         brask::uikit::Listener{this, &ExitPanel::Close});
    Emvc::RemoveListener(GameCustomEvent::LandScapeChange,
                         brask::uikit::DataListener{this, &ExitPanel::OnTurned});
}

// All show at once; the server says later whom one may follow. Rows that come later would move buttons under the
// finger.
static List<Shared<UserOnLineRecommendList>> PeopleHere() {
    auto people = List<Shared<UserOnLineRecommendList>>::Empty();
    for (const auto& user : RoomSync::GetInstance()->ListRoomUserInfo) {
        if (std::string(user->UserInfo->UserId).contains(':')) // a game's robot, which has no card
            continue;
        auto one = Create<UserOnLineRecommendList>();
        one->user_id = user->UserInfo->UserId;
        one->isKnown = false;
        // Without this info the row has no name or picture until the reply brings them.
        if (auto info = AiController::GetInstance()->GetAIUserInfo(one->user_id)) {
            one->nickname = info->GetName();
            one->avatar = info->GetAvatar();
        }
        people.push_back(one);
    }
    return people;
}

// Hides the guide, which would lie over the question, until the panel closes by whichever way.
void ExitPanel::Enabled() { SendMessage(GameCustomEvent::NewbieGuide_ViewShow, false); }
void ExitPanel::Disabled() { SendMessage(GameCustomEvent::NewbieGuide_ViewShow, true); }

// Makes room for the card, which lies at the right side of a wide screen.
void ExitPanel::StandAside(const Ref<ImageCard2View>& card) {
    constexpr float Way = 200;
    // Only the canvas is switched off. The node stays active, so Disabled doesn't run and the
    // guide stays hidden while the card is open.
    ThisNode().Get<engine::Canvas>()->SetEnabled(false);
    if (*LandScapeChange::isLandscape)
        Box->Rectangle().SetAnchoredPosition({-Way, 0});
    card->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                            {this, &ExitPanel::ComeBack});
}
void ExitPanel::ComeBack() {
    ThisNode().Get<engine::Canvas>()->SetEnabled(true);
    OnTurned();
}
void ExitPanel::OnTurned(const Any&) { Box->Rectangle().SetAnchoredPosition({}); }

void ExitPanel::Open(const Callback<>& leave) {
    leave_ = leave;
    // Undoes what StandAside may have left from the last time: the canvas switched off and Box
    // moved by 200.
    ComeBack();
    // Moves above the chat, which is on a page of its own.
    if (!page_)
        page_ = ThisNode().Parent();
    // page_ has to be taken before this move, and only once. Afterwards the parent is the popup
    // layer, and Close could not put the panel back on its page.
    ThisNode().SetParent(UIManager::Inst()->FindRootCanvasNode(UILayer::Popup), Keep::LocalPlace);
    ThisNode().SetLastSibling();
    ThisNode().SetActive(true);
    users_ = PeopleHere();
    left_.clear();
    if (m_listSco_rect->IsStarted())
        m_listSco_rect->MoveTo(0);
    ShowUsers();
    std::string uids;
    // Each id is followed by a comma, the last one too: 5 and 8 give "5,8,".
    for (const auto& user : users_)
        uids += std::string(user->user_id) + ",";
    asked_.Next();
    SharedCall::Ask(PROTOCOLS::userListByUserids, {{"uids", uids}},
                    asked_.IfWanted(this, &ExitPanel::OnUsers), &SharedCall::Ignore, Asking::Quiet);
}
void ExitPanel::OnUsers(const Json& reply) {
    for (const auto& known : SharedCall::Rows<UserOnLineRecommendList>(reply["user_list"])) {
        known->follow = MakingFriendProxy::FollowNow(known->user_id, known->follow);
        auto isThem = [&](const auto& user) { return user->user_id == known->user_id; };
        // Somebody shown is replaced in place, so the rows keep their order. Others are added at
        // the end, unless they have left: with A and B shown, and B gone before a reply of A, B
        // and C, the list becomes A, C.
        if (auto shown = std::ranges::find_if(users_, isThem); shown != users_.end())
            *shown = known;
        else if (!left_.contains(known->user_id))
            users_.push_back(known);
    }
    ShowUsers();
}

void ExitPanel::ShowUsers() {
    bool hasSome = !users_.empty();
    m_listSco_rect->ThisNode().SetActive(hasSome);
    m_lineFriend_text->ThisNode().SetActive(hasSome);
    if (!hasSome)
        return;
    ShowRows();
    constexpr float Row = 176, Most = 2.5f; // half a row shows that there are more
    // One person gives a height of 176, two give 352, and three or more stay at 440.
    m_listSco_rect->ThisNode().GetOrAdd<engine::LayoutSize>()->SetPreferred(
        {-1, Row * std::min(float(users_.size()), Most)});
}
void ExitPanel::ShowRows() {
    m_lineFriend_text->SetText(Translated("在线朋友") + Format("   ({0})", users_.size()));
    // Started once, with no rows, to hand over the callback. The count is set below, the first
    // time as on later ones.
    if (!m_listSco_rect->IsStarted())
        m_listSco_rect->Start(0, this, &ExitPanel::OnGetItemByIndex);
    m_listSco_rect->SetCount(int(users_.size()));
    m_listSco_rect->Refresh();
}
Ref<ListRow> ExitPanel::OnGetItemByIndex(const Ref<ListView>& list, int index) {
    // An index outside users_ gets an empty Ref, not a row.
    if (index < 0 || index >= int(users_.size()))
        return {};
    auto row = list->NewRow("node_item");
    row->SetThing(users_[index]->user_id); // keeps a tap on its person when others leave
    row->ThisNode().Get<ExitPanelRow>()->Show(users_[index]);
    return row;
}

void ExitPanel::OnLeft(const std::string& whom) {
    // Noted even if the person isn't in users_, since a reply still on its way may name them.
    left_.insert(whom);
    if (std::erase_if(users_, [&](const auto& user) { return user->user_id == whom; }))
        ShowRows(); // the panel keeps its size: a finger may be on its way to a button
}

// Called for follows elsewhere, too, such as on somebody's card.
void ExitPanel::OnFollowed(const std::string& whom, const int& follow) {
    for (const auto& user : users_)
        if (user->user_id == whom) {
            user->follow = follow;
            // Ends the wait that Follow began, so the button can be used again if it still shows.
            user->isAsking = false;
            m_listSco_rect->Refresh();
        }
}

void ExitPanel::Close() {
    // A reply that comes after closing is not wanted, as the next Open builds a new list.
    asked_.Next();
    ThisNode().SetActive(false);
    if (page_)
        ThisNode().SetParent(page_, Keep::LocalPlace);
}
void ExitPanel::Stay() { Close(); }
void ExitPanel::Exit() {
    // Comes first, so that the panel is hidden and back under page_ before leave_ runs.
    Close();
    leave_();
}
