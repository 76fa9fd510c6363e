// DANGameModel: what this client knows of a match: who is ready, and its settings.
#pragma once

#include "core/module/HDictionary.h"
#include "player/playing/GamePlayer.h"
#include "proto/zodevadi.pb.h"

class RoomData;

namespace DANGame {

class DANGameUserData final : public Mox_HL::GameUserData {
    DESCRIBED(DANGameUserData)

    unsigned TeamId = 0; // in the stage that is played
};

class DANGameModel final : public Object {
    DESCRIBED(DANGameModel)
    DANGameModel(const Shared<RoomData>& room, const Protos::ZodEvadiInfo& match);

    void SetUser(const std::string& userId, unsigned seat, bool isReady);
    // Everybody's team and seat, and no points yet.
    void SetId(const Protos::EStageStartPush& start);
    bool IsReady(const std::string& userId) const { return useriddic.ContainsKey(userId); }
    // The user's own; none while they aren't ready.
    Shared<DANGameUserData> getmainplayerdata() const;
    int CurReadyPlayerCount() const { return useriddic.Count(); }
    int CurPlayerCount() const { return Setting("Player"); } // of a full match
    int GetGameTime(int roomType) const;                     // of a stage, in milliseconds

    Shared<RoomData> mroomdata;
    Protos::ZodEvadiInfo roominfor;
    HDictionary<std::string, Shared<DANGameUserData>> useriddic; // who is ready, by their id

private:
    int Setting(const std::string& name) const;
};

} // namespace DANGame
