// AudioPatCommonMono: lets things in the room move to the music that plays.
#pragma once

#include "core/Singleton.h"

class AudioController;
class UnshObjectBehaviour;

class AudioPatCommonMono final : public Singleton<AudioPatCommonMono> {
    DESCRIBED(AudioPatCommonMono)

    void AddBinder(); // those of the scene that was entered
    void EnterPlay(); // a song begins
    void ExitStop();

protected:
    void PerFrame() override;

private:
    void SetValue(bool state);

    bool isPlayClip = false;
    float untold_ = 0; // seconds since the last step
    Ref<AudioController> audioController;
    std::vector<Ref<UnshObjectBehaviour>> unshObjectBehaviours;
};
