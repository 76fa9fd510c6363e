// PartyProxy: what the hall of parties and the soul match ask the server for. `failed` hears of a refusal.
#pragma once

class PartySceneList;
class PartyTab_List_Data;
class Party_Rand;
class RefreshListData;
class RoomData;
class RoomPartyRandTimes;
class UntilThere;
class UserInfoData;

class PartyProxy {
public:
    template <class R>
    using One = const Callback<Shared<R>>&;
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;

    static void GetPartyTab(Many<PartyTab_List_Data> callback, const Callback<Json>& failed);
    static void GetPartyRoomList(int page, int pageSize, const std::string& room_type,
                                 const std::string& room_topic, const std::string& room_tab,
                                 const std::string& room_collect, One<RefreshListData> callback,
                                 const Callback<Json>& failed);
    static void GetPartySceneList(int type, int page, Many<PartySceneList> callback,
                                  int topic, // -1: all
                                  const Callback<Json>& failed);
    static void GetCreatePartyHouse(int type_id, int topic_id, const std::string& party_name,
                                    int scene_type, const std::string& scene_id,
                                    One<RoomData> callback, const Callback<Json>& failed);
    // Any party of a kind; `fallAct` runs when there is none.
    static void RoomPartyRandNew(One<RoomData> callback, int type, const Callback<>& fallAct,
                                 const Callback<Json>& failed = {});

    // -- A soul match --------------------------------------------------------------------------------
    static void GetPartyRandTimes(UntilThere& times, One<RoomPartyRandTimes> callback);
    static void RoomPartyRandPre(One<Party_Rand> callback, const Callback<Json>& failed);
    // `found` hears whether there is one; then come the room and who is in it.
    static void GetPartyRanOne(const Callback<bool>& found, One<RoomData> enter,
                               One<UserInfoData> userAct, const Callback<Json>& failed = {});
};
