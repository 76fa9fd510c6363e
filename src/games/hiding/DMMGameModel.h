// DMMGameModel: what this client knows of a game of hide-and-seek: who is ready, and the game's times.
#pragma once

#include "core/module/HDictionary.h"
#include "player/playing/GamePlayer.h"
#include "proto/dmm.pb.h"

namespace DMMGame {

enum Identity { Unknown, Hider, Seeker };

// The card that says what somebody is this time.
class IdentityData final : public Record {
    DESCRIBED(IdentityData)

    int identity = Unknown;
    Text identityname, identitydesc, gamestarttip;
    static Shared<IdentityData> Of(int identity);
};

class DMMGameUserData final : public Mox_HL::GameUserData {
    DESCRIBED(DMMGameUserData)

    Shared<IdentityData> indentitycard; // the user's own only
    unsigned Identity = Unknown;        // others' are known at the end
    Text KilledBy;                      // who has found them
    bool isHide = false;
};

class DMMGameModel final : public Object {
    DESCRIBED(DMMGameModel)
    explicit DMMGameModel(const Protos::DMMInfo& game);

    void SetUser(const std::string& userId, unsigned seat, bool ready);
    void SetSides(const Protos::DMMGameStartPush& push); // where the server tells any mates
    bool IsReady(const std::string& userId) const { return useriddic.ContainsKey(userId); }
    // The user's own; none while they aren't ready.
    Shared<DMMGameUserData> getmainplayerdata() const;
    int HiddenCount(const std::string& seeker) const; // whom they haven't found yet
    int CurReadyPlayerCount() const { return useriddic.Count(); }
    int CurPlayerCount() const { return int(gamesettings.Player); } // with how many it begins
    // In seconds: before the start, and to hide.
    int GetGameCountTime() const { return int(gamesettings.WaitAfterFull / 1000); }
    int GetGameWaitTime() const { return int(gamesettings.DurationDefenderHide / 1000); }
    int GetGamePlayingTime() const { return int(gamesettings.DurationGame / 1000); }

    HDictionary<std::string, Shared<DMMGameUserData>> useriddic; // who is ready, by their id
    Protos::DMMSettings gamesettings;
};

} // namespace DMMGame
