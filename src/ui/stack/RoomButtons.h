// RoomButtons: keeps buttons of the room away for as long as it is held. One shows when the room's kind has it and nobody
// holds it, so nobody needs to know what was there before.
//
//   RoomButtons away_; // a member: its end gives them back
//   away_.Hold(RoomButtons::Bag | RoomButtons::Moves);
#pragma once

#include "core/events/Watcher.h"

class RoomButtons {
public:
    enum Which {
        Bag = 1,
        Presets = 2,
        Wheel = 4,
        Moves = Presets | Wheel,
        Jump = 8,
        Stick = 16,
        Record = 32,
        Settings = 64,
        Turn = 128,
        Out = 256,
        Talk = 512,
        Links = 1024, // guide videos and the channel, where a room has them
        Songs = 2048, // who sings next, and the buttons for the song that plays
        All = 4095,
        Top = 4096 // no button: the room's name and tasks, where some games have their own page
    };

    RoomButtons() = default;
    RoomButtons(const RoomButtons&) = delete;
    RoomButtons& operator=(const RoomButtons&) = delete;
    ~RoomButtons() { Free(); }

    void Hold(int which); // in place of what it held
    void HoldIf(bool holds, int which) { Hold(holds ? which : 0); }
    void Free() { Hold(0); }

    static bool Shows(Which one);
    static constexpr Event<> Changed{"RoomButtonsChanged"}; // for who shows such a button

    // What rooms of the present kind don't have, until the next room tells.
    static void Lack(int which);
};
