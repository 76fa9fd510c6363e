// MusicHnitSong: asks whether the user sings now, as it is their turn. Whoever says nothing does.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Label;
class TimeRing;
} // namespace engine

class MusicHnitSong final : public Behaviour {
    DESCRIBED(MusicHnitSong)

    void StartSet(float seconds, const Callback<bool>& answer);
    void TakeBack(); // without an answer

private:
    void ShowLeft(const int& seconds);
    void Sure() { Answer(true); }
    void Cancel() { Answer(false); }
    void Answer(bool sings);

    Ref<engine::Label> Content;
    Ref<engine::TimeRing> Ring;
    Callback<bool> Act;
    StepTimer timer_;
};
