/*
 * Asks the API for the user's levels and for rankings, and reports results to it. Requests carry
 * the id of the room that RoomSync knows at that moment. Both reports go through Record, which
 * completes and signs the form, and both ways of asking for a ranking build theirs with About.
 */
#include "games/parkour/ParkourProxy.h"

#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "games/match/RankSyncHttp.h"
#include "games/parkour/ParkourUserStagesData.h"
#include "net/http/UntilThere.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "util/ConstantUtils.h"

DESCRIBE(ParkourProxy, brask::uikit::BaseProxy)

static std::string Room() {
    // Without a room the id is empty, and the request goes out all the same.
    auto room = RoomSync::GetInstance()->GetRoomData();
    return room ? std::string(room->room_id) : "";
}

void ParkourProxy::GetRoomPaokuStage(const Callback<Shared<ParkourUserStagesData>>& done,
                                     const Callback<Json>& refused) {
    SharedCall::Ask("room/getRoomPaokuStage", {{"room_id", Room()}}, SharedCall::Read("", done),
                    refused);
}

// The server believes only what is signed.
static void Record(const std::string& path, SharedCall::Form form,
                   const std::vector<std::string>& isSigned, const Callback<bool>& done) {
    // Set before the text is put together, since a caller may list room_id among the signed
    // fields.
    form["room_id"] = Room();
    form["time"] = ToText((long long)MainAccountData::Instance()->ServerTime());
    std::string text;
    // The order of `isSigned` decides the text. Level 7 with 3 stars in 1234 gives "7#3#1234#",
    // and the time follows directly.
    for (const auto& field : isSigned)
        text += form[field] + "#";
    form["sign"] =
        ConstantUtils::Md5Encrypt(text + form["time"] + AppSettings::Get("parkour_salt"));
    // `done` hears true or false by which of the two callbacks runs; what the reply says isn't
    // looked at.
    SharedCall::Ask(
        path, form, [=](const Json&) { done(true); }, [=](const Json&) { done(false); });
}

void ParkourProxy::RoomPaokuStageRecord(const std::string& stageId, int star, int useTime,
                                        const Callback<bool>& done) {
    Record("room/roomPaokuStageRecord",
           {{"stage_id", stageId}, {"star", star}, {"use_time", useTime}},
           {"stage_id", "star", "use_time"}, done);
}

void ParkourProxy::RoomPaokuRecord(int level, const Callback<bool>& done) {
    // room_id is signed but not given here, as Record fills it in.
    Record("room/roomPaokuRecord", {{"pos_id", level}, {"use_time", 0}, {"source", 2}},
           {"room_id", "pos_id", "use_time"}, done);
}

constexpr const char* Ranking = "room/getRoomPaokuRank";
static SharedCall::Form About(ParkourProxy::Rank rank, int stage) {
    SharedCall::Form form = {{"room_id", Room()}, {"source", int(rank)}};
    // For the other rankings `stage` is ignored and not sent.
    if (rank == ParkourProxy::Rank::Stage)
        form["stage_id"] = ToText(stage);
    return form;
}
void ParkourProxy::GetRoomPaokuRank(Rank rank, const Callback<Shared<RankSyncHttp>>& done,
                                    int stage) {
    // A refusal goes to SharedCall::Ignore, so `done` hears only of answers.
    SharedCall::Ask(Ranking, About(rank, stage), SharedCall::Read("", done), &SharedCall::Ignore);
}
void ParkourProxy::GetRoomPaokuRank(UntilThere& best, Rank rank,
                                    const Callback<Shared<RankSyncHttp>>& done, int stage) {
    best.Ask(Ranking, About(rank, stage), SharedCall::Read("", done));
}
