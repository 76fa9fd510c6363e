// WolfTimes: how long everything at the fire takes, in seconds. A round is about two minutes. Clients count some of them down,
// and need the pauses to show what has happened: lids close and open, somebody falls, a ghost rises.
#pragma once

#include <utility>

namespace WolfTimes {

constexpr int afterFull = 4, afterStart = 5, afterNight = 5, afterWolves = 5, afterPowers = 5,
              afterDawn = 9, afterFirstVictims = 5, afterTalk = 1, afterElection = 4,
              afterVote = 2, // until its result is shown
    afterExile = 5, afterShot = 5, afterHandOver = 4;
constexpr int apply = 15, applicant = 15, election = 20, wolves = 20, powers = 20, shot = 15,
              handOver = 15, lastWords = 15, talk = 20, sheriff = 25, exile = 25;
constexpr int quickestPowers = 6; // so that nobody can tell from it who is out

constexpr std::pair<const char*, int> settings[] = {
    {"WaitAfterFull", afterFull},
    {"WaitAfterStart", afterStart},
    {"WaitAfterPoliceApply", afterElection},
    {"WaitAfterPoliceApplyTalk", afterTalk},
    {"WaitAfterPoliceVote", afterElection},
    {"WaitAfterWolf", afterWolves - 2}, // its tip comes after two
    {"WaitAfterNightGod", afterPowers - 2},
    {"WaitAfterDayNight", afterDawn},
    {"WaitAfterLastWords", afterTalk},
    {"WaitAfterTalk", afterTalk},
    {"WaitAfterExile", afterExile},
    {"WaitAfterHuntedDone", afterShot},
    {"WaitAfterIdiotDone", afterExile},
    {"WaitAfterNight", afterNight},
    {"DurationPoliceApply", apply},
    {"DurationPoliceApplyTalk", applicant},
    {"DurationPoliceVote", election},
    {"DurationWolf", wolves},
    {"DurationNightGod", powers},
    {"DurationHunt", shot},
    {"DurationPoliceTransfer", handOver},
    {"DurationLastWords", lastWords},
    {"DurationTalk", talk},
    {"DurationExile", exile}};

} // namespace WolfTimes
