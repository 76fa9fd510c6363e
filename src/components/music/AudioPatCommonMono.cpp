/*
 * Feeds the voice SDK's sample data to an AudioController in even steps. EnterPlay and ExitStop
 * switch the spectrum monitor and the flag that PerFrame goes by.
 */
#include "components/music/AudioPatCommonMono.h"

#include "chat/voice/PersonalChatVoice.h"
#include "chat/voice/ZeGoSDKConfig.h"
#include "components/music/AudioController.h"

DESCRIBE(AudioPatCommonMono, Singleton<AudioPatCommonMono>)

static ZeGoSDKConfig* Voice() {
    auto voice = PersonalChatVoice::Instance();
    return voice ? voice->Zego() : nullptr;
}

// Made when first asked for; until then PerFrame has nothing to do.
const Ref<AudioController>& AudioPatCommonMono::Levels() {
    if (!audioController)
        audioController = ThisNode().Add<AudioController>();
    return audioController;
}

void AudioPatCommonMono::EnterPlay() {
    if (auto voice = Voice())
        voice->StartAudioSpectrumMonitor(true);
    isPlayClip = true;
}
void AudioPatCommonMono::ExitStop() {
    if (auto voice = Voice())
        voice->StartAudioSpectrumMonitor(false);
    isPlayClip = false;
}

// As often on every machine: what was loud falls off by steps.
void AudioPatCommonMono::PerFrame() {
    constexpr float Step = 0.02f;
    if (!audioController)
        return;
    // When no song plays, silence is fed instead, so the levels sink rather than freeze.
    auto voice = isPlayClip ? Voice() : nullptr;
    static const std::vector<float> silence(64);
    // A frame of 0.05 seconds makes two steps and keeps about 0.01 for the next. The cap of 0.2
    // limits a long frame to about ten steps.
    for (untold_ = std::min(untold_ + Clock::FrameTime(), 0.2f); untold_ >= Step; untold_ -= Step)
        audioController->UpdataLit(voice ? voice->sampleData : silence);
}
