// RunBallCamera: the room's camera while it goes along behind who hops.
#pragma once

#include "player/HeldCamera.h"

class RunBallLevel;

class RunBallCamera {
public:
    void Take(const RunBallLevel& level); // looks along its track
    void Follow(Vector3 runner, bool isFast);
    void Jump(Vector3 runner);
    void Shake(bool on); // goes down for a moment
    void GiveBack() { held_.GiveBack(); }

private:
    void Place() const;

    HeldCamera held_;
    Ref<Node> camera_;
    Vector3 behind_; // of the runner's place on the ground
    Vector3 place_;
    float slow_ = 0, fast_ = 0; // how much nearer it comes in a sixtieth of a second
    bool hasShake = false;
    float shakes_ = 0; // seconds
};
