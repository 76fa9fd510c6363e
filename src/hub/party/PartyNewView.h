// PartyNewView: the hall of parties: rooms by topic, by number and by chance, and the ways to a party of one's own
// and to a stranger.
#pragma once

#include "core/util/Latest.h"
#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "ui/lists/ListPages.h"

namespace engine {
class Button;
class InputField;
class Label;
class ScrollView;
class Toggle;
} // namespace engine
class PartyChooseItem;
class PartyTab_List_Data;
class RefreshListData;
class RoomPartyRandTimes;

class PartyNewView final : public Behaviour {
    DESCRIBED(PartyNewView)

    void ChangeTab(const Shared<PartyTab_List_Data>& tab);
    void Load(); // the tabs, or the next rooms; also after a failure
    void Enter(const Shared<RoomData>& room);

    // -- What the page's buttons do -------------------------------------------------------------------------------
    void CloseView();
    void CreateParty();
    void RandomViewOpen(); // a stranger
    void EnterToDance();
    void EnterToMovie();
    void EnterToSong();
    void SearchParty(); // looks for any party, or gives up looking

    void Created() override;

private:
    void EnterRoom(const std::string& number);
    void CreateTabItem(const List<Shared<PartyTab_List_Data>>& tabs);
    void CreateHomeItem(const RefreshListData& rooms);
    enum class Last { Nothing, Waiting, Failed, NoRooms };
    void LoadNearEnd();
    void ShowLast(Last what);
    void SoulCountInit(const Shared<RoomPartyRandTimes>& times);
    void EnterAny(int kind);
    Routine IERandomParty();
    void StopSearch();

    // From the template.
    Ref<engine::InputField> inputField_findRoom;
    Ref<engine::ScrollView> list;
    Ref<Node> tran_titleView, obj_titleItem; // tabs
    Ref<Node> tran_houseView, obj_houseItem; // rooms
    Ref<PartyChooseItem> Hot;                // the first room that everybody should see
    Ref<Node> Waiting, Failed, NoRooms;      // after the rooms
    Ref<engine::Label> _lastChance, Searching;
    Ref<engine::Button> btn_SoulMatch;

    Shared<PartyTab_List_Data> tabData; // none before the tabs are there
    ListPages<RoomData> rooms_;
    static constexpr int pageSize = 20;
    bool isLoading = false;
    UntilThere chances_{this}; // soul matches that are left
    Latest tab_{this};
};

class PartyTabItem final : public Behaviour {
    DESCRIBED(PartyTabItem)

    void SetData(const Shared<PartyTab_List_Data>& tab, const Ref<PartyNewView>& hall);
    void PickOn(bool isOn);

private:
    Ref<engine::Label> txt_tabName;
    Shared<PartyTab_List_Data> partyTab_List_Data;
    Ref<PartyNewView> partyNewView;
};
