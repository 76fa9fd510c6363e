#include "server/calls/RoomCalls.h"

#include "animaker/MusicList.h"
#include "chat/voice/ChatVoiceSystem.h"
#include "config/account/MainAccountData.h"
#include "editor/records/BuildElementItemData.h"
#include "games/singing/GetMusicConfigData.h"
#include "hub/HomeBannerData.h"
#include "hub/party/PartyRecords.h"
#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "room/RoomPartyRandTimes.h"
#include "scene/RefreshListData.h"
#include "scene/document/CustomSceneInfo.h"
#include "server/calls/Replies.h"
#include "social/friends/UserInfoData.h"
#include "ugc/SceneLikes.h"

using SharedCall::Ask;
using SharedCall::BusyIf;
using SharedCall::Form;
using SharedCall::Ignore;
using SharedCall::Read;

void RoomCalls::GetRoomListData(int page, One<RefreshListData> callback,
                                const std::string& room_type, int room_tab, int pagesize, int begin,
                                bool isload, const Callback<Json>& failed) {
    Form form;
    if (page != 0)
        form["page"] = ToText(page);
    if (!room_type.empty())
        form["room_type"] = room_type;
    if (room_tab != 0)
        form["room_tab"] = ToText(room_tab);
    form["pageSize"] = ToText(pagesize);
    if (begin != -1)
        form["begin"] = ToText(begin);
    Callback<Shared<RefreshListData>> came = [callback](const auto& rooms) {
        SceneLikes::CatchUp(rooms->room_list);
        callback(rooms);
    };
    Ask(PROTOCOLS::roolroolList, form, Read("data", came), failed, BusyIf(isload));
}

void RoomCalls::SetFriendInvite(const std::string& userId, const std::string& room_id,
                                const std::string& id, const Callback<>& done,
                                const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::roomFriendInvite,
        {{"uid", userId}, {"room_id", room_id}, {"room_id_origin", id}},
        [done](const Json&) { done(); }, failed);
}

static void AskForBanners(UntilThere& banners, const char* path,
                          const Callback<List<Shared<HomeBannerData>>>& callback) {
    Callback<List<Shared<HomeBannerData>>> finish = [callback](const auto& came) {
        for (const auto& banner : came)
            banner->ToObj();
        callback(came);
    };
    banners.Ask(path, {}, Read("banner_list", finish));
}
void RoomCalls::GetShopBannerDatas(UntilThere& banners, Many<HomeBannerData> callback) {
    AskForBanners(banners, PROTOCOLS::shopGoodsBanner, callback);
}
void RoomCalls::GetUGCBannerDatas(UntilThere& banners, Many<HomeBannerData> callback) {
    AskForBanners(banners, PROTOCOLS::elementModelBanner, callback);
}

// -- Parties -----------------------------------------------------------------------------------------

void RoomCalls::GetPartyRoomList(int page, int pageSize, const std::string& room_type,
                                 const std::string& room_topic, const std::string& room_tab,
                                 const std::string& room_collect, One<RefreshListData> callback,
                                 const Callback<Json>& failed) {
    Ask(PROTOCOLS::roolroolList,
        {{"page", page},
         {"pageSize", pageSize},
         {"room_type", room_type},
         {"room_topic", room_topic},
         {"room_tab", room_tab},
         {"room_collect", room_collect}},
        Read("data", callback), failed, Asking::Quiet);
}

void RoomCalls::GetPartySceneList(int type, int page, Many<PartySceneList> callback, int topic,
                                  const Callback<Json>& failed) {
    Form form = {{"type", ToText(type)}, {"page", ToText(page)}};
    if (topic != -1)
        form["topic"] = ToText(topic);
    Ask(PROTOCOLS::roomPartySceneList, form, Read("scene_list.list", callback), failed,
        BusyIf(page == 1)); // later ones stop nobody who taps something else
}

void RoomCalls::GetCreatePartyHouse(int type_id, int topic_id, const std::string& party_name,
                                    int scene_type, const std::string& scene_id,
                                    One<RoomData> callback, const Callback<Json>& failed) {
    Ask(PROTOCOLS::roomPartyCreate,
        {{"type_id", type_id},
         {"topic_id", topic_id},
         {"party_name", party_name},
         {"scene_type", scene_type},
         {"scene_id", scene_id}},
        Read("room_info", callback), failed);
}

void RoomCalls::GetPartyTab(Many<PartyTab_List_Data> callback, const Callback<Json>& failed) {
    Ask(PROTOCOLS::roomPartyTabList, {}, Read("tab_list", callback), failed);
}

void RoomCalls::GetPartyRanOne(const Callback<bool>& found, One<RoomData> enter,
                               One<UserInfoData> userAct, const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::roomPartyRandOne, {},
        [=](const Json& reply) {
            bool isFound = !reply["room_info"]["room_id"].AsText().empty();
            found(isFound);
            if (!isFound)
                return;
            Read("room_info", enter)(reply);
            Read("user_info", userAct)(reply);
        },
        failed, Asking::Quiet | Asking::Regular);
}

void RoomCalls::GetPartyRandTimes(UntilThere& times, One<RoomPartyRandTimes> callback) {
    times.Ask(PROTOCOLS::roomPartyRandTimes, {}, Read("", callback));
}

void RoomCalls::RoomPartyRandPre(One<Party_Rand> callback, const Callback<Json>& failed) {
    Ask(PROTOCOLS::roomPartyRandPre, {}, Read("party_rand", callback), failed, Asking::Quiet);
}

void RoomCalls::RoomPartyRandNew(One<RoomData> callback, int type, const Callback<>& fallAct,
                                 const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::roomPartyRandNew, {{"type", type}},
        [=](const Json& reply) {
            auto room = engine::FromJson<RoomData>(reply["room_info"]);
            if (room && !room->room_id.empty())
                callback(room);
            else
                fallAct();
        },
        failed, Asking::Quiet);
}

// -- Shows -------------------------------------------------------------------------------------------

void RoomCalls::GetActionList(int type, One<Action_SysList> callback, bool isload,
                              const Callback<Json>& failed) {
    Ask(PROTOCOLS::useractionlist, {{"action_type_id", type}}, Read("", callback), failed,
        BusyIf(isload));
}
void RoomCalls::GetActionList(const std::string& type, const Callback<Json>& callback,
                              bool isload) {
    Ask(PROTOCOLS::useractionlist, {{"action_type_id", type}}, callback, &Ignore, BusyIf(isload));
}

void RoomCalls::GetTShowList(One<TShowList> callback) {
    Ask(PROTOCOLS::roomroomRunwayEnter, {}, Read("", callback), &Ignore);
}

void RoomCalls::GetShowFileList(const Callback<List<Text>>& callback) {
    Ask(
        PROTOCOLS::showFileList, {},
        [callback](const Json& reply) {
            List<Text> files = List<Text>::Empty();
            for (const Json& file : reply["file_list"].Items())
                files.push_back(file.AsText());
            callback(files);
        },
        &Ignore);
}

void RoomCalls::GetShowMusicList(Many<MusicList> callback) {
    Ask(PROTOCOLS::showMusicList, {{"music_type", "1"}}, Read("music_list", callback), &Ignore);
}

void RoomCalls::GetShowSceneListData(int page, One<RefreshListData> callback, bool isload) {
    Form form;
    if (page != 0)
        form["page"] = ToText(page);
    Ask(PROTOCOLS::showSceneList, form, Read("data", callback), &Ignore, BusyIf(isload));
}

static Shared<BuildElementItemData> SceneItem(const Json& scene) {
    auto item = Create<BuildElementItemData>();
    engine::FromJson(*item, scene); // the scene_... fields
    item->element_type = "build";
    item->isnullscene = false;
    item->sceneid = scene["scene_id"].AsText();
    item->name = item->desc = scene["scene_name"].AsText();
    std::string icon = scene["scene_icon"].AsText();
    item->icon = icon.empty() ? "savebuild_1" : icon;
    item->buildtype = scene["scene_type_id"].AsInt();
    if (scene.Has("scenedata"))
        item->scenedata = scene["scenedata"].AsText();
    return item;
}

void RoomCalls::GetSceneMineData(int page, Many<BuildElementItemData> callback, bool isload,
                                 int scene_status) {
    Form form;
    if (page != 0)
        form["page"] = ToText(page);
    if (scene_status != 0)
        form["scene_status"] = ToText(scene_status);
    Ask(
        PROTOCOLS::sceneMine, form,
        [callback](const Json& reply) {
            List<Shared<BuildElementItemData>> items = List<Shared<BuildElementItemData>>::Empty();
            for (const Json& scene : reply["scene_list"]["list"].Items())
                if (scene.IsObject()) // servers also send none
                    items.push_back(SceneItem(scene));
            callback(items);
        },
        &Ignore, BusyIf(isload));
}

void RoomCalls::ShowSceneCreateFun(const std::string& album_id, One<RoomData> callback,
                                   bool isload) {
    Form form;
    if (!album_id.empty())
        form["album_id"] = album_id;
    Ask(PROTOCOLS::showSceneCreate, form, Read("room_data", callback), &Ignore, BusyIf(isload));
}

void RoomCalls::GetRoomAgora(const Callback<bool>& callback, bool isload) {
    constexpr const char* studio = "XHTe08102399hba"; // a room for such channels
    Form form = {{"room_id", "[]"}, {"source", "2"}, {"room_id_origin", studio}};
    Ask(
        PROTOCOLS::roomagora, form,
        [callback](const Json& reply) {
            if (!callback.IsAlive()) // they are elsewhere, and may talk there by now
                return;
            const Json& service = reply["zego_conf"];
            auto scene = Create<CustomSceneInfo>();
            scene->room_im = 2;
            scene->zego_appid = service["zego_appid"].AsText();
            scene->zego_token = service["zego_token"].AsText();
            scene->zego_appsign = service["zego_appSign"].AsText();
            ChatVoiceSystem::ChangeSDKFun(scene, OwnId(), reply["voice_vip"].AsInt(), false,
                                          callback, ZegoChatType::defaultAudio);
        },
        [callback](const Json&) { callback(false); }, BusyIf(isload));
}

void RoomCalls::GetKTVMusicList(Many<GetMusicConfigData> callback, bool isload) {
    Callback<List<Shared<GetMusicConfigData>>> some = [callback](const auto& songs) {
        if (!songs.empty())
            callback(songs);
    };
    Ask("room/roomKtvMusic", {{"type", "2"}}, Read("music_list", some), &Ignore, BusyIf(isload));
}
