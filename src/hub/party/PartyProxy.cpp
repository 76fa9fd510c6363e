/*
 * Turns what the hall and the soul match need into requests with their form fields, and picks the
 * wanted part out of the reply before the caller's callback gets it. Where one part is enough,
 * Read takes it out; the two requests for a random room look into the reply themselves, because a
 * successful one may hold no room.
 */
#include "hub/party/PartyProxy.h"

#include "hub/party/PartyRecords.h"
#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "room/RoomPartyRandTimes.h"
#include "scene/RefreshListData.h"
#include "social/friends/UserInfoData.h"

using SharedCall::Ask;
using SharedCall::Form;
using SharedCall::Read;

void PartyProxy::GetPartyTab(Many<PartyTab_List_Data> callback, const Callback<Json>& failed) {
    Ask(PROTOCOLS::roomPartyTabList, {}, Read("tab_list", callback), failed);
}

// Quiet, so that loading further rooms near the end of the list doesn't block taps. All of "data"
// is read, as the total is needed beside the rooms.
void PartyProxy::GetPartyRoomList(int page, int pageSize, const std::string& room_type,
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

void PartyProxy::GetPartySceneList(int type, int page, Many<PartySceneList> callback, int topic,
                                   const Callback<Json>& failed) {
    Form form = {{"type", ToText(type)}, {"page", ToText(page)}};
    // For all topics the field is left out altogether: type 2, page 1 and topic -1 send just type
    // "2" and page "1".
    if (topic != -1)
        form["topic"] = ToText(topic);
    Ask(PROTOCOLS::roomPartySceneList, form, Read("scene_list.list", callback), failed,
        page == 1 ? Asking::Busy : Asking::Quiet); // further pages don't block taps
}

void PartyProxy::GetCreatePartyHouse(int type_id, int topic_id, const std::string& party_name,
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

// [=] copies the callbacks, which come in as references and must last until the reply. A reply
// without a room, or with an empty room_id, is no refusal: it runs fallAct, not failed.
void PartyProxy::RoomPartyRandNew(One<RoomData> callback, int type, const Callback<>& fallAct,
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

// -- A soul match ------------------------------------------------------------------------------------

void PartyProxy::GetPartyRandTimes(UntilThere& times, One<RoomPartyRandTimes> callback) {
    // The request goes through the caller's `times`, and there is no callback for a refusal.
    times.Ask(PROTOCOLS::roomPartyRandTimes, {}, Read("", callback));
}

void PartyProxy::RoomPartyRandPre(One<Party_Rand> callback, const Callback<Json>& failed) {
    Ask(PROTOCOLS::roomPartyRandPre, {}, Read("party_rand", callback), failed, Asking::Quiet);
}

void PartyProxy::GetPartyRanOne(const Callback<bool>& found, One<RoomData> enter,
                                One<UserInfoData> userAct, const Callback<Json>& failed) {
    Ask(
        PROTOCOLS::roomPartyRandOne, {},
        [=](const Json& reply) {
            bool isFound = !reply["room_info"]["room_id"].AsText().empty();
            // Runs for both outcomes; without a room it is the only callback, and neither enter
            // nor userAct follows.
            found(isFound);
            if (!isFound)
                return;
            Read("room_info", enter)(reply);
            Read("user_info", userAct)(reply);
        },
        failed, Asking::Quiet | Asking::Regular);
}
