// RoomSilence: keeps a room's own music or films silent for as long as it is held, where something else is to be heard. Then
// they are as the user has set them.
//
//   RoomSilence silence_; // a member: its end gives them back
//   silence_.Hold(RoomSilence::Music);
#pragma once

class RoomSilence {
public:
    enum Which { Music = 1, Films = 2, All = 3 };

    RoomSilence() = default;
    RoomSilence(const RoomSilence&) = delete;
    RoomSilence& operator=(const RoomSilence&) = delete;
    ~RoomSilence() { Free(); }

    void Hold(int which); // in place of what it held
    void Free() { Hold(0); }

private:
    int held_ = 0;
};
