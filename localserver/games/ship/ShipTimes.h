// ShipTimes: how long everything on the ship takes, in seconds, and how many there are of what. Clients count some of it
// down, and need the pauses to show what has happened.
#pragma once

#include <utility>

namespace ShipTimes {

constexpr int afterFull = 5, afterStart = 5, afterStory = 1, afterAlarm = 5, afterTalk = 1,
              afterExile = 5;
constexpr int game = 180, // of free play: meetings don't count
    story = 20, firstHunt = 20, hunt = 25, talk = 15, exile = 20;
constexpr int players = 10, wolves = 2, alarms = 1; // which each may call without a body
constexpr int tasks = 10;                           // which the crew must do together

constexpr std::pair<const char*, int> settings[] = {
    {"WaitAfterFull", afterFull},     {"WaitAfterStart", afterStart},
    {"WaitAfterAlarm", afterAlarm},   {"WaitAfterTalk", afterTalk},
    {"WaitAfterExile", afterExile},   {"DurationGame", game},
    {"DurationWolfFirst", firstHunt}, {"DurationWolf", hunt},
    {"DurationTalk", talk},           {"DurationExile", exile}};
constexpr std::pair<const char*, int> numbers[] = {
    {"Player", players},         {"Gooder", players - wolves}, {"Bader", wolves},
    {"AlarmCountLimit", alarms}, {"TaskFinishNum", tasks},     {"TaskRandNum", 1}};

} // namespace ShipTimes
