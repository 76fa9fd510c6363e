// ParkourGameEvent: what the parkour games, the pieces of their courses and their pages tell each other on Watcher.
#pragma once

#include "core/events/Watcher.h"

class ParkourTrack;
class ParkourUserStagesData;

struct ParkourGameEvent {
    // -- From the games to their pages -------------------------------------------------------------------------------
    // In a level: the user stands at its start. `wasChosen`: they have just picked this level, so nobody asks again.
    static constexpr Event<Shared<ParkourUserStagesData>, bool> Start{"Parkour_Start"};
    static constexpr Event<> StartStage{"Parkour_StartStage"}; // the level's clock runs
    static constexpr Event<> Reset{"Parkour_Reset"};           // the clock is at 0 again
    // The level, its time in hundredths of a second, its stars.
    static constexpr Event<std::string, int, int> Pass{"Parkour_Pass"};
    static constexpr Event<int> End{"Parkour_End"}; // how far an endless run came; 0 in a level

    // -- From the course to the games --------------------------------------------------------------------------------
    static constexpr Event<> Death{"Parkour_Death"}; // the user fell
    // The user is past this piece's start for the first time, or comes onto it.
    static constexpr Event<Ref<ParkourTrack>> UpdateCheckPoint{"Parkour_UpdateCheckPoint"};
    static constexpr Event<Ref<ParkourTrack>> UpdateCurTrack{"Parkour_UpdateCurTrack"};
};
