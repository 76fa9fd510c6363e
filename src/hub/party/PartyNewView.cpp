/*
 * Fills the hall's tabs, then the rooms of the picked tab page by page, and takes the user into a
 * room by number, by kind or by a repeated search. The first load asks for tabs; picking one sets
 * tabData, and from then on Load asks for rooms. isLoading lets one load run at a time, and a
 * change of tab drops the answers still due for the old one. Rooms from all three ways go through
 * Enter, which ends the search before it hands over to UIPartyNewCtr.
 */
#include "hub/party/PartyNewView.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/scene/Resting.h"
#include "engine/ui/Label.h"
#include "hub/party/PartyChooseItem.h"
#include "hub/party/PartyProxy.h"
#include "hub/party/PartyRecords.h"
#include "hub/party/UIPartyNewCtr.h"
#include "room/RoomDoors.h"
#include "room/RoomPartyRandTimes.h"
#include "scene/RefreshListData.h"
#include "tasks/Deeds.h"
#include "tasks/TaskFunID.h"
#include "ui/lists/EndInSight.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UILoading.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(PartyNewView, Behaviour,
         FIELDS(inputField_findRoom, list, tran_titleView, obj_titleItem, tran_houseView,
                obj_houseItem, Hot, Waiting, Failed, NoRooms, _lastChance, Searching,
                btn_SoulMatch),
         METHODS(Load, CloseView, CreateParty, RandomViewOpen, EnterToDance, EnterToMovie,
                 EnterToSong, SearchParty))
DESCRIBE(PartyTabItem, Behaviour, FIELDS(txt_tabName), METHODS(PickOn))

void PartyNewView::Created() {
    // Both items are patterns: they stay hidden, and each copy is switched on by itself.
    obj_titleItem->SetActive(false);
    obj_houseItem->SetActive(false);
    Hot->ThisNode().SetActive(false);
    inputField_findRoom->submitted.Add({this, &PartyNewView::EnterRoom});
    Load();
    PartyProxy::GetPartyRandTimes(chances_, {this, &PartyNewView::SoulCountInit});
}

// -- Tabs and rooms ------------------------------------------------------------------------------------------------

void PartyNewView::CreateTabItem(const List<Shared<PartyTab_List_Data>>& tabs) {
    isLoading = false;
    // Goes before the loop, because switching on the first tab starts a load that shows Waiting,
    // which this would hide again.
    ShowLast(tabs.empty() ? Last::NoRooms : Last::Nothing);
    rooms_.isComplete = tabs.empty();
    for (const auto& tab : tabs) {
        auto item = obj_titleItem->Copy(tran_titleView);
        item->SetActive(true);
        // SetData goes first, as SetOn leads to PickOn, which needs both the tab and the hall.
        // ChangeTab then sets tabData, so the later tabs aren't switched on.
        item->Get<PartyTabItem>()->SetData(tab, this);
        if (!tabData)
            item->Get<engine::Toggle>()->SetOn(true);
    }
}

void PartyNewView::ChangeTab(const Shared<PartyTab_List_Data>& tab) {
    if (tab == tabData)
        return;
    tabData = tab;
    // Answers wrapped by IfWanted for the old tab are dropped from here on. They can't reset
    // isLoading any more, so that is done below; otherwise a load that was running would block the
    // new tab.
    tab_.Next();
    GameTool::ClearChild(tran_houseView);
    rooms_ = {};
    isLoading = false;
    EndInSight::Watch(list, {this, &PartyNewView::LoadNearEnd});
    Load();
}

void PartyNewView::Load() {
    if (rooms_.isComplete || std::exchange(isLoading, true))
        return;
    ShowLast(Last::Waiting);
    auto failed = tab_.IfWanted([this](const Json&) {
        isLoading = false;
        ShowLast(Last::Failed);
    });
    if (!tabData)
        return PartyProxy::GetPartyTab({this, &PartyNewView::CreateTabItem}, failed);
    auto came = [this](const Shared<RefreshListData>& rooms) { CreateHomeItem(*rooms); };
    PartyProxy::GetPartyRoomList(rooms_.page + 1, pageSize, tabData->room_type, tabData->room_topic,
                                 tabData->room_tab, tabData->room_collect, tab_.IfWanted(came),
                                 failed);
}

void PartyNewView::CreateHomeItem(const RefreshListData& rooms) {
    constexpr int recommended = 2;
    isLoading = false;
    const auto before = rooms_.rows.size();
    // room_id tells known rooms from new ones. A total of 0 or less is taken as unknown, not as an
    // empty list.
    rooms_.Add(rooms.room_list, rooms.total > 0 ? rooms.total : rooms_.Unknown, &RoomData::room_id);
    for (auto i = before; i < rooms_.rows.size(); ++i) {
        const auto& room = rooms_.rows[i];
        auto item = obj_houseItem->Copy(tran_houseView);
        item->SetActive(true);
        item->Get<PartyChooseItem>()->SetData(room);
        // Hot takes the first recommended room and, hidden only in Created, keeps it through
        // changes of tab.
        if (room->room_recommend == recommended && !Hot->ThisNode().IsActive()) {
            Hot->ThisNode().SetActive(true);
            Hot->SetData(room);
        }
    }
    ShowLast(rooms_.rows.empty() ? Last::NoRooms : Last::Nothing);
    // With 20 rows before and a page of 20 known rooms, the size stays 20 and Load runs again. It
    // comes after ShowLast, so that Waiting shows if a request goes out.
    if (rooms_.rows.size() == before) // all were known: the next page may have new ones
        Load();
}

void PartyNewView::LoadNearEnd() {
    if (!Failed->IsActive()) // a failure waits for a tap
        Load();
}

void PartyNewView::ShowLast(Last what) {
    Waiting->SetActive(what == Last::Waiting);
    Failed->SetActive(what == Last::Failed);
    NoRooms->SetActive(what == Last::NoRooms);
}

void PartyTabItem::SetData(const Shared<PartyTab_List_Data>& tab, const Ref<PartyNewView>& hall) {
    partyTab_List_Data = tab;
    partyNewView = hall;
    ShowTranslated(txt_tabName, tab->tab_name);
}
void PartyTabItem::PickOn(bool isOn) {
    if (isOn && partyNewView)
        partyNewView->ChangeTab(partyTab_List_Data);
}

// -- By number -----------------------------------------------------------------------------------------------------

void PartyNewView::EnterRoom(const std::string& text) {
    const std::string number(engine::Trim(text));
    if (number.empty())
        return CustomUtils::BobAlter("房间不存在");
    Callback<Shared<RoomData>> enter(this, &PartyNewView::Enter);
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", number}},
                   SharedCall::Read("room_data", enter));
}

// -- By chance -----------------------------------------------------------------------------------------------------

void PartyNewView::EnterAny(int kind) {
    auto sign = std::make_shared<Awaited>(); // the busy sign, until the answer
    sign->Set(true);
    // Serves both no party and a refusal. The callbacks share the sign through it, so the sign
    // lasts until the last of them is gone.
    auto none = [sign] {
        CustomUtils::BobAlter(Translated("进入失败") + "\n" + Translated("稍后再试"));
    };
    PartyProxy::RoomPartyRandNew(
        RoomDoors::IfStill(Callback<Shared<RoomData>>(this, &PartyNewView::Enter)), kind,
        RoomDoors::IfStill(Callback<>(this, none)),
        RoomDoors::IfStill(Callback<Json>(this, [none](const Json&) { none(); })));
}
void PartyNewView::EnterToDance() { EnterAny(3); }
void PartyNewView::EnterToMovie() { EnterAny(1); }
void PartyNewView::EnterToSong() { CustomUtils::BobAlter("暂未开放"); }

void PartyNewView::SearchParty() {
    if (Searching->ThisNode().IsActive())
        return StopSearch();
    Searching->ThisNode().SetActive(true);
    StartRoutine(engine::Resting(IERandomParty()));
}
// Stopping the routine ends further requests; hiding Searching makes the search ignore an answer
// that is still under way.
void PartyNewView::StopSearch() {
    Searching->ThisNode().SetActive(false);
    StopRoutine("IERandomParty");
}

Routine PartyNewView::IERandomParty() {
    constexpr int Any = 0;
    auto isStill = RoomDoors::Still(); // false once the user went elsewhere
    auto enter = [=, this](const Shared<RoomData>& room) {
        if (isStill() && Searching->ThisNode().IsActive()) // hidden when the user gives up
            Enter(room);
    };
    // Asks after about 3, 8 and 13 seconds and so on. Without a party nothing is said, and the
    // next round tries again.
    co_await Seconds(3);
    while (isStill()) {
        PartyProxy::RoomPartyRandNew({this, enter}, Any, {});
        co_await Seconds(5);
    }
    Searching->ThisNode().SetActive(false);
}

// Two searches may find a room at the same time: the first one counts.
void PartyNewView::Enter(const Shared<RoomData>& room) {
    // The first room closes the hall through EnterToRoom, so a second one stops here. If the user
    // may not enter the first, the hall stays open.
    if (!UIPartyNewCtr::GetInstance()->IsOpen())
        return;
    StopSearch();
    UIPartyNewCtr::EnterToRoom(room);
}

void PartyNewView::SoulCountInit(const Shared<RoomPartyRandTimes>& times) {
    // With free_max 3 and free_use 1, 2 are left; with free_use 4 it is 0, not -1, and the button
    // is off.
    int left = std::max(times->free_max - times->free_use, 0);
    _lastChance->SetText(ToText(left) + Translated("机会"));
    btn_SoulMatch->SetInteractable(left > 0);
}

// -- Elsewhere -----------------------------------------------------------------------------------------------------

void PartyNewView::CloseView() { SendMessage(GameCustomEvent::ClOSE_PARTY_NEW_VIEW); }

void PartyNewView::RandomViewOpen() {
    StopSearch(); // a party that is found would take the user away from there
    SendMessage(GameCustomEvent::OPEN_SOULMATCH_VIEW);
}
void PartyNewView::CreateParty() {
    StopSearch();
    // StopSearch doesn't reach a request made by EnterAny, which may still be under way.
    RoomDoors::SetOut(); // a late answer doesn't take the user away from the form
    SendMessage(GameCustomEvent::OPEN_CREATE_PARTY_VIEW);
    Deeds::Tell(TaskFunID::JoinChatRoom);
}
