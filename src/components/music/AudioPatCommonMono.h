// AudioPatCommonMono: lets things in the room move to the music that plays.
#pragma once

#include "core/Singleton.h"

class AudioController;

class AudioPatCommonMono final : public Singleton<AudioPatCommonMono> {
    DESCRIBED(AudioPatCommonMono)

    void EnterPlay(); // a song begins
    void ExitStop();
    bool IsPlaying() const { return isPlayClip; }
    const Ref<AudioController>& Levels(); // how loud it is, for each thing that comes

protected:
    void PerFrame() override;

private:
    bool isPlayClip = false;
    float untold_ = 0; // seconds since the last step
    Ref<AudioController> audioController;
};
