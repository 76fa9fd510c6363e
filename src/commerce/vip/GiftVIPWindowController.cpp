/*
 * Lets the user give VIP time to a friend: pick somebody, pick a pack, add some words and pay. The
 * controller opens the view on a message and hands the packs to GiftVIPWindow, which asks for the
 * friends itself. The two choices, masterFriendSelect and currentClickChargeData, meet in
 * RefreshFriend, which redraws the friends and enables the button only when both are there.
 * PresentVip sends the order, OnPaid takes its outcome, and after a payment AwaitVip asks the
 * server until the friend's new VIP time shows.
 */
#include "commerce/vip/GiftVIPWindowController.h"

#include "commerce/payment/PayMoneyController.h"
#include "commerce/vip/ChargeVIPItem.h"
#include "commerce/vip/VipCells.h"
#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/scene/Tween.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"
#include "proto/records/MasterData.h"
#include "social/friends/FindFriendsController.h"
#include "social/homepage/RoleAvatar.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/Draft.h"

#include <algorithm>

DESCRIBE(GiftVIPWindowView, brask::uikit::BaseView)
DESCRIBE(GiftVIPWindow, Behaviour,
         FIELDS(m_friendsParent, m_toggleGrops, m_Presentbut, m_messageInput),
         METHODS(OpenFriends, PresentVip, Close))
DESCRIBE(GiftVIPAvaterItem, Behaviour, FIELDS(Name, Chosen), METHODS(Choose))
DESCRIBE(GiftVIPWindowController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using Outcome = ChargeOrder::Outcome;

constexpr const char* Words = "VIP for a friend"; // to go with it

// -- When it is open ----------------------------------------------------------------------------------------------

void GiftVIPWindowController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::GiftVIPWindowView_Open, {this, &GiftVIPWindowController::Open});
    BindMsg(GameCustomEvent::GiftVIPWindowView_Close, {this, &GiftVIPWindowController::Close});
    // This message can come while the window isn't open, which is why Close checks the view first.
    BindMsg(GameCustomEvent::PayUICloseEvent, {this, &GiftVIPWindowController::Close});
}

void GiftVIPWindowController::Open(const Any& vip) {
    UIManager::Open(view, EnumUIView::GiftVIPWindowView);
    // SetData uses the packs without a check, so it is called only if the message really carries
    // them.
    if (auto packs = vip.As<Shared<PaymentStruct::PaymentVIP>>(); view && packs)
        view->Frame()->Get<GiftVIPWindow>()->SetData(packs);
}

void GiftVIPWindowController::Close() {
    if (!view)
        return;
    // The friend search is opened from this window, and goes with it.
    SendMessage(GameCustomEvent::FindFriendsView_Close);
    UIManager::Close(view);
}

// -- Who gets it --------------------------------------------------------------------------------------------------

void GiftVIPWindow::Created() {
    Watcher::On(FindFriendsController::GiftVipMaster, {this, &GiftVIPWindow::SendSelectFriend});
    Draft::Show(m_messageInput, Words);
    // Draws the window before the friends have come: nobody is chosen, so the button is off and
    // asks for a friend.
    RefreshFriend();
    // More are asked for than OnFriends shows, so that it can pick those with recent chats.
    constexpr int Some = 30;
    asked_.Ask(PROTOCOLS::circle_friendListNew, {{"page", 1}, {"pageSize", Some}},
               SharedCall::Read("friend.list", Callback<List<Shared<MasterData>>>(
                                                   this, &GiftVIPWindow::OnFriends)));
}

// Whom the user has talked to last comes first.
void GiftVIPWindow::OnFriends(const List<Shared<MasterData>>& friends) {
    constexpr std::size_t Shown = 4;
    const auto& chats =
        MyMessageController::GetInstance()->mDataModel->Rows(MessagePageType::Messages);
    std::multimap<std::ptrdiff_t, Shared<MasterData>> ordered;
    // The key is the friend's place among the chats; whoever has no chat gets the number of chats
    // and so comes last. With chats of 7 and 9, the friends 8, 9, 7 get 2, 1, 0 and show as 7, 9,
    // 8. Equal keys keep the server's order.
    for (const auto& person : friends)
        ordered.emplace(std::ranges::find(chats, person->user_id, &JsonMessageMineList::user_id) -
                            chats.begin(),
                        RecordOf(person));
    // Not earlier, because RecordOf above still looks in the old list. Friends who were known keep
    // their record, so the choice and a running AwaitVip still point to the one on screen.
    friends_.clear();
    for (const auto& [place, person] : ordered)
        if (friends_.size() < Shown)
            friends_.push_back(person);
    // Brings the chosen friend back to the front if they aren't among those picked; the row then
    // has one more. With nobody chosen this just redraws.
    SendSelectFriend(masterFriendSelect);
}

// The list's own record of somebody, if they are in it.
Shared<MasterData> GiftVIPWindow::RecordOf(const Shared<MasterData>& person) const {
    auto known = std::ranges::find(friends_, person->user_id, &MasterData::user_id);
    return known == friends_.end() ? person : *known;
}

// Asks until the friend is VIP: they have a frame then. The server may hear of the payment later than the user does.
void GiftVIPWindow::AwaitVip(const Shared<MasterData>& person, const Shared<MasterData>& before,
                             float pause) {
    constexpr float Longest = 60;
    // The first question goes out at once, the next after pauses of 5, 10, 20, 40 and then 60 each
    // time.
    auto again = [=, this] {
        engine::CallLater(this, pause, {this, [=, this] {
                                            AwaitVip(person, before, std::min(2 * pause, Longest));
                                        }});
    };
    auto take = [=, this](const Shared<MasterData>& now) {
        // Compared with a copy from before the payment, since `person` itself may be overwritten
        // by SendSelectFriend in the meantime.
        bool isSame = now->vip_level == before->vip_level && now->vip_etime == before->vip_etime;
        if (isSame || now->vip_level == 0) // without VIP the times in answers differ
            return again();
        // Written into the shared record, which is what the friend's cell draws from.
        person->vip_level = now->vip_level;
        person->vip_etime = now->vip_etime;
        MyMessageController::GetInstance()->mDataModel->LearnFrame(
            person->user_id, person->vip_level, person->vip_etime);
        RefreshFriend();
    };
    // A failed request leads to another try as well, so only an answer with new VIP time ends the
    // asking.
    SharedCall::Ask(PROTOCOLS::user_userInfo, {{"uid", person->user_id}},
                    SharedCall::Read("user_info", Callback<Shared<MasterData>>(this, take)),
                    {this, [=](const Json&) { again(); }}, Asking::Quiet | Asking::Regular);
}

void GiftVIPWindow::SendSelectFriend(const Shared<MasterData>& person) {
    // Somebody in the list keeps their old record, which takes over the new values. The record
    // must stay the same object, because RefreshFriend finds the chosen cell by comparing
    // pointers. For somebody new, RecordOf gives back `person` and the copy changes nothing.
    masterFriendSelect = person ? RecordOf(person) : nullptr;
    if (person) {
        *masterFriendSelect = *person; // this record may be newer
        // A friend picked in the search may not be in the row yet, and goes to its front.
        if (!friends_.Contains(masterFriendSelect))
            friends_.insert(friends_.begin(), masterFriendSelect);
    }
    RefreshFriend();
}

void GiftVIPWindow::RefreshFriend() {
    VipCells::Show(m_friendsParent, m_friendsParent->Child(0), friends_,
                   [this](Node& cell, const Shared<MasterData>& person) {
                       cell.Get<GiftVIPAvaterItem>()->SetData(person, person == masterFriendSelect);
                   });
    m_Presentbut->SetInteractable(masterFriendSelect && currentClickChargeData);
    m_Presentbut->ThisNode()
        .GetBelow<engine::Label>(Inactive::Include)
        ->SetText(masterFriendSelect
                      ? Translated("送给{0}", {engine::PeersText(masterFriendSelect->nickname)})
                      : Translated("选择一位好友"));
}

void GiftVIPWindow::OpenFriends() {
    // At most one id, so that the search can start with the present choice.
    List<Text> chosen;
    if (masterFriendSelect)
        chosen.push_back(masterFriendSelect->user_id);
    SendMessage(GameCustomEvent::FindFriendsView_Open, chosen);
}

void GiftVIPAvaterItem::SetData(const Shared<MasterData>& person, bool isChosen) {
    thidata = person;
    Get<RoleAvatar>()->InitData(person, {});
    Name->SetStyle(isChosen ? "label" : "small");
    Chosen->SetActive(isChosen);
}
void GiftVIPAvaterItem::Choose() {
    // The cell keeps no pointer to the window but looks for it above itself, so it has to stay
    // below a GiftVIPWindow.
    ThisNode().GetAbove<GiftVIPWindow>()->SendSelectFriend(thidata);
}

// -- What, and paying for it --------------------------------------------------------------------------------------

void GiftVIPWindow::SetData(const Shared<PaymentStruct::PaymentVIP>& vip) {
    // Kept because PresentVip checks the discount again when the user pays. The present choice is
    // passed on, so a new list keeps it if the pack is still there.
    vip_ = vip;
    ChargeVIPItem::Show(m_toggleGrops, *vip, currentClickChargeData,
                        {this, &GiftVIPWindow::MoneyTableSet});
}
void GiftVIPWindow::MoneyTableSet(const Pack& pack) {
    // The pack counts for the button too, so it is refreshed here.
    currentClickChargeData = pack;
    RefreshFriend();
}

// Late is a payment that has been made while the gift is still on its way, so it is handled like
// Paid.
static bool IsPaid(Outcome outcome) { return outcome == Outcome::Paid || outcome == Outcome::Late; }

// Also when the window is closed by then.
static void Tell(Outcome outcome) {
    // Who cancels knows it, and is told nothing.
    if (outcome != Outcome::Cancelled)
        UniversalHnit::Show(2, outcome == Outcome::Failed ? "赠送失败"
                               : outcome == Outcome::Paid ? "赠送成功"
                                                          : "已付款，礼物马上送到");
}

void GiftVIPWindow::PresentVip() {
    // Held apart from the member, as the user can choose another friend while the payment runs.
    auto person = masterFriendSelect;
    if (!person || !currentClickChargeData || m_Presentbut->IsBusy())
        return;
    // An end of -1 together with a level above 0 is VIP for good, to which no time can be added.
    if (person->vip_level > 0 && person->vip_etime == -1)
        return UniversalHnit::Show(2, "好友已是永久会员");
    // `vip_` is there by now: packs are chosen only through SetData, which sets it first.
    if (vip_->IsDiscountOver()) {
        Toast("活动已结束"); // the price would be another one
        PayMoneyController::RefreshList();
        return Close();
    }
    // Stays busy until OnPaid; the check at the top then turns further taps away.
    m_Presentbut->SetBusy(true);
    // The words as they are sent, since the field may have changed or be gone when the outcome
    // comes.
    const std::string words = m_messageInput->Text();
    // The outcome is told and the draft dropped even without the window; only OnPaid needs it.
    auto paid = [window = Ref<GiftVIPWindow>(this), person, words](const Outcome& outcome) {
        Tell(outcome);
        if (IsPaid(outcome))
            Draft::Forget(Words, words);
        if (window)
            window->OnPaid(outcome, person);
    };
    ChargeOrder::Send(
        {.chargeId = currentClickChargeData->charge_id, .uid = person->user_id, .message = words},
        Callback<Outcome>(paid));
}

void GiftVIPWindow::OnPaid(Outcome outcome, const Shared<MasterData>& person) {
    // For each outcome, so that the user can try again after a failure or after cancelling.
    m_Presentbut->SetBusy(false);
    if (!IsPaid(outcome))
        return;
    if (masterFriendSelect == person) // unless another friend was chosen meanwhile
        SendSelectFriend(nullptr);
    // The clone keeps the VIP values from before the gift to compare with, while AwaitVip writes
    // the new ones into `person`.
    AwaitVip(person, Clone(person));
}

void GiftVIPWindow::Close() { SendMessage(GameCustomEvent::GiftVIPWindowView_Close); }
