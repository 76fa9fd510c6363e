// HoppingFinger: a finger that steers somebody along the track of a song.
//
//   finger.Down();
//   tour.Until([&] { finger.Steer(); return IsAtTheEnd(); }, "the song has no end", 90);
#pragma once

class HoppingFinger {
public:
    void Down(); // unless it is
    void Up();
    // Once a frame: towards the next platform, or to a place that far beside it.
    void Steer(float aside = 0);

private:
    bool isDown_ = false;
    Vector2 place_;
};
