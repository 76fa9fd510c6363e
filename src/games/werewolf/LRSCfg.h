// LRSCfg: how long the steps of a game with wolves take, as the server has set them: at the fire, and on the starship (SK).
// Times are in whole seconds. What a server doesn't say stays as it was.
// Not in use yet: GetPlayerByLRS.
#pragma once

class LRSCfg {
public:
    using Settings = Map<std::string, std::uint32_t>; // durations in milliseconds
    static void SetDataByLRS(const Settings& settings);
    static void SetDataBySK(const Settings& settings);
    static int GetPlayerByLRS() { return Player; }
    static int GetPlayerBySk() { return SKPlayer; }

    static inline int Player, WaitAfterFull, WaitAfterStart, WaitAfterPoliceApply,
        WaitAfterPoliceApplyTalk, WaitAfterPoliceVote, WaitAfterWolf, WaitAfterNightGod,
        WaitAfterDayNight, WaitAfterLastWords, WaitAfterTalk, WaitAfterExile, WaitAfterHuntedDone,
        WaitAfterIdiotDone, WaitAfterNight, DurationPoliceApply, DurationPoliceApplyTalk,
        DurationPoliceVote, DurationWolf, DurationNightGod, DurationHunt, DurationPoliceTransfer,
        DurationLastWords, DurationTalk, DurationExile;

    static inline int SKPlayer, SKRoomer, SKGooder, SKBader, SKVoteRoundLimit, SKAlarmCountLimit,
        SKWaitAfterFull, SKWaitAfterStart, SKWaitAfterAlarm, SKWaitAfterTalk, SKWaitAfterExile,
        SKDurationGame, SKDurationWolf, SKDurationWolfFirst, SKDurationTalk, SKDurationExile,
        SKTaskFinishNum, SKTaskRandNum;
};
