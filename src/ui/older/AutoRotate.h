// AutoRotate: turns its node for as long as it shows.
#pragma once

class AutoRotate final : public Behaviour {
    DESCRIBED(AutoRotate)

    float RotateSpeed = 5; // degrees a second

    void PerFrame() override { ThisNode().Turn({0, 0, RotateSpeed * Clock::FrameTime()}); }
};
