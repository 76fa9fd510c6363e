/*
 * Copies a server's table of named numbers into the static fields of LRSCfg. Both setters pair key
 * names with the addresses of fields and pass the pairs to Read, which looks up each key and
 * converts durations to whole seconds. They share key names but write to separate fields, so the
 * settings of one game don't touch those of the other.
 */
#include "games/werewolf/LRSCfg.h"

#include <span>

namespace {
struct Row {
    const char* key;
    int* value;
};
enum class Missing { Told, Skipped };
} // namespace

static void Read(const LRSCfg::Settings& settings, std::span<const Row> rows, Missing missing) {
    for (const auto& [key, value] : rows) {
        auto found = settings.find(key);
        // The prefix of the key decides the unit. WaitAfterTalk with 2500 becomes 2, as the
        // integer division drops the rest, and anything below 1000 becomes 0; Player with 12 stays
        // 12.
        bool isTime = std::string_view(key).starts_with("WaitAfter") ||
                      std::string_view(key).starts_with("Duration");
        if (found != settings.end())
            *value = int(found->second) / (isTime ? 1000 : 1);
        else if (missing == Missing::Told && isTime)
            Log::Warning(std::string(key) + "   Not  Exit");
    }
}

#define ROW(name) {#name, &LRSCfg::name}
void LRSCfg::SetDataByLRS(const Settings& settings) {
    static const Row rows[] = {
        ROW(Player),
        ROW(WaitAfterFull),
        ROW(WaitAfterStart),
        ROW(WaitAfterPoliceApply),
        ROW(WaitAfterPoliceApplyTalk),
        ROW(WaitAfterPoliceVote),
        ROW(WaitAfterWolf),
        ROW(WaitAfterNightGod),
        ROW(WaitAfterDayNight),
        ROW(WaitAfterLastWords),
        ROW(WaitAfterTalk),
        ROW(WaitAfterExile),
        ROW(WaitAfterHuntedDone),
        ROW(WaitAfterIdiotDone),
        ROW(WaitAfterNight),
        ROW(DurationPoliceApply),
        ROW(DurationPoliceApplyTalk),
        ROW(DurationPoliceVote),
        ROW(DurationWolf),
        ROW(DurationNightGod),
        ROW(DurationHunt),
        ROW(DurationPoliceTransfer),
        ROW(DurationLastWords),
        ROW(DurationTalk),
        ROW(DurationExile),
    };
    Read(settings, rows, Missing::Told);
}
#undef ROW

// The key keeps its plain name and only the field gets the prefix: ROW(Player) looks up "Player"
// and writes to SKPlayer.
#define ROW(name) {#name, &LRSCfg::SK##name}
void LRSCfg::SetDataBySK(const Settings& settings) {
    static const Row rows[] = {
        ROW(Player),         ROW(Roomer),
        ROW(Gooder),         ROW(Bader),
        ROW(VoteRoundLimit), ROW(AlarmCountLimit),
        ROW(WaitAfterFull),  ROW(WaitAfterStart),
        ROW(WaitAfterAlarm), ROW(WaitAfterTalk),
        ROW(WaitAfterExile), ROW(DurationGame),
        ROW(DurationWolf),   ROW(DurationWolfFirst),
        ROW(DurationTalk),   ROW(DurationExile),
        ROW(TaskFinishNum),  ROW(TaskRandNum),
    };
    Read(settings, rows, Missing::Skipped);
}
#undef ROW
