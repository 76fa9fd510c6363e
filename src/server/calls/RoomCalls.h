// RoomCalls: WebController's calls about rooms, parties and shows. "0", "" or -1 leaves a filter out
// where it says so; `isload` shows the busy sign.
#pragma once

struct Action_SysList;
struct TShowList;
class BuildElementItemData;
class GetMusicConfigData;
class HomeBannerData;
class MusicList;
class PartySceneList;
class PartyTab_List_Data;
class Party_Rand;
class RefreshListData;
class RoomData;
class RoomPartyRandTimes;
class UntilThere;
class UserInfoData;

class RoomCalls {
public:
    template <class R>
    using One = const Callback<Shared<R>>&;
    template <class R>
    using Many = const Callback<List<Shared<R>>>&;

    // Without the filters that are 0, "" or, for `begin`, -1.
    void GetRoomListData(int page, One<RefreshListData> callback, const std::string& room_type,
                         int room_tab, int pagesize, int begin, bool isload,
                         const Callback<Json>& failed = {});
    void SetFriendInvite(const std::string& userId, const std::string& room_id,
                         const std::string& id, const Callback<>& done = {},
                         const Callback<Json>& failed = {});
    void GetShopBannerDatas(UntilThere& banners, Many<HomeBannerData> callback);
    void GetUGCBannerDatas(UntilThere& banners, Many<HomeBannerData> callback);

    // -- Parties -------------------------------------------------------------------------------------
    void GetPartyRoomList(int page, int pageSize, const std::string& room_type,
                          const std::string& room_topic, const std::string& room_tab,
                          const std::string& room_collect, One<RefreshListData> callback,
                          const Callback<Json>& failed = {});
    void GetPartySceneList(int type, int page, Many<PartySceneList> callback, int topic, // -1: all
                           const Callback<Json>& failed = {});
    void GetCreatePartyHouse(int type_id, int topic_id, const std::string& party_name,
                             int scene_type, const std::string& scene_id, One<RoomData> callback,
                             const Callback<Json>& failed = {});
    void GetPartyTab(Many<PartyTab_List_Data> callback, const Callback<Json>& failed = {});
    // A soul match. `found` hears whether there is one; then come the room and who is in it.
    void GetPartyRanOne(const Callback<bool>& found, One<RoomData> enter, One<UserInfoData> userAct,
                        const Callback<Json>& failed = {});
    void GetPartyRandTimes(UntilThere& times, One<RoomPartyRandTimes> callback);
    void RoomPartyRandPre(One<Party_Rand> callback, const Callback<Json>& failed = {});
    // Any party of a kind; `fallAct` runs when there is none.
    void RoomPartyRandNew(One<RoomData> callback, int type, const Callback<>& fallAct,
                          const Callback<Json>& failed = {});

    // -- Shows ---------------------------------------------------------------------------------------
    void GetActionList(int type, One<Action_SysList> callback, bool isload,
                       const Callback<Json>& failed = {});
    void GetActionList(const std::string& type, const Callback<Json>& callback, bool isload);
    void GetTShowList(One<TShowList> callback);
    void GetShowFileList(const Callback<List<Text>>& callback);
    void GetShowMusicList(Many<MusicList> callback);
    void GetShowSceneListData(int page, One<RefreshListData> callback, bool isload);
    // The user's own scenes, without a filter that is 0.
    void GetSceneMineData(int page, Many<BuildElementItemData> callback, bool isload,
                          int scene_status);
    void ShowSceneCreateFun(const std::string& album_id, One<RoomData> callback, bool isload);
    // Joins a voice channel of the user's own, to record.
    void GetRoomAgora(const Callback<bool>& callback, bool isload);
    void GetKTVMusicList(Many<GetMusicConfigData> callback, bool isload); // not called for none
};
