/*
 * Keeps a record for each player who is ready in a match and looks up the match's settings. The
 * constructor fills the records from the match's user list, SetUser adds or drops them as
 * readiness changes, and SetId deals out teams and seats and clears the points for a stage.
 */
#include "games/stage/DANGameModel.h"

#include "config/account/MainAccountData.h"
#include "proto/records/RoomData.h"

namespace DANGame {

DESCRIBE(DANGameUserData, Mox_HL::GameUserData)
DESCRIBE(DANGameModel, Object)

DANGameModel::DANGameModel(const Shared<RoomData>& room, const Protos::ZodEvadiInfo& match)
    : mroomdata(room), roominfor(match) {
    for (const auto& user : match.Users)
        SetUser(user.UserId, user.Sit, true);
}

// The players of a stage hold the same records.
void DANGameModel::SetUser(const std::string& userId, unsigned seat, bool isReady) {
    if (!isReady) {
        useriddic.Remove(userId);
        return;
    }
    // A known user keeps the same record, so whoever holds it sees the new seat.
    auto user = useriddic.getDataByKey(userId);
    if (!user) {
        user = Create<DANGameUserData>();
        user->UserId = userId;
        useriddic.Add(userId, user);
    }
    user->Sit = seat;
}

void DANGameModel::SetId(const Protos::EStageStartPush& start) {
    for (const auto& user : useriddic.m_base_TValue()) {
        user->Score = 0;
        // Whoever the push doesn't list keeps their earlier team or seat.
        if (const auto* team = start.StageUsers.Get(user->UserId))
            user->TeamId = *team;
        if (const auto* seat = start.StageUsersSeat.Get(user->UserId))
            user->Sit = *seat;
    }
}

Shared<DANGameUserData> DANGameModel::getmainplayerdata() const {
    return useriddic.getDataByKey(MainAccountData::Instance()->userBase->user_id);
}

int DANGameModel::Setting(const std::string& name) const {
    const auto* value = roominfor.Setting.Get(name);
    // A setting that the match doesn't carry counts as 0.
    return value ? int(*value) : 0;
}

int DANGameModel::GetGameTime(int roomType) const {
    return Setting("DurationStageLimit" + ToText(roomType));
}

} // namespace DANGame
