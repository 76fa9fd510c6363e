// DelayDestory: ends an effect after its time.
#pragma once

class DelayDestory final : public Behaviour {
    DESCRIBED(DelayDestory)

    void StartDelayDestory(float seconds); // of game time
};
