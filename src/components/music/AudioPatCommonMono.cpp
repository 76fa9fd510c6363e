#include "components/music/AudioPatCommonMono.h"

#include "chat/voice/PersonalChatVoice.h"
#include "chat/voice/ZeGoSDKConfig.h"
#include "components/music/AudioController.h"
#include "components/music/UnshObjectBehaviour.h"

DESCRIBE(AudioPatCommonMono, Singleton<AudioPatCommonMono>)

// Which plays the songs; none in rooms that use the other one.
static Ref<ZeGoSDKConfig> Voice() {
    auto voice = PersonalChatVoice::Instance();
    return voice && voice->CurrenSdkPlatform != ChatSdkPlatForm::Agora ? voice->zeGoSDKConfig
                                                                       : nullptr;
}

void AudioPatCommonMono::AddBinder() {
    if (!audioController)
        audioController = ThisNode().Add<AudioController>();
    unshObjectBehaviours = Node::FindBehaviours<UnshObjectBehaviour>();
    for (const auto& thing : Node::FindBehaviours<MusicMover>())
        thing->audioController = audioController;
    for (const auto& sparks : Node::FindBehaviours<ParticleBehaviour>())
        sparks->audioController = audioController;
    SetValue(isPlayClip);
}

void AudioPatCommonMono::EnterPlay() {
    if (auto voice = Voice())
        voice->StartAudioSpectrumMonitor(true);
    isPlayClip = true;
    SetValue(true);
}
void AudioPatCommonMono::ExitStop() {
    if (auto voice = Voice())
        voice->StartAudioSpectrumMonitor(false);
    isPlayClip = false;
    SetValue(false);
}
void AudioPatCommonMono::SetValue(bool state) {
    for (const auto& thing : unshObjectBehaviours)
        if (thing)
            thing->ResetSet(state);
}

// As often on every machine: what was loud falls off by steps.
void AudioPatCommonMono::PerFrame() {
    constexpr float Step = 0.02f;
    if (!audioController)
        return;
    auto voice = isPlayClip ? Voice() : nullptr;
    static const std::vector<float> silence(64);
    for (untold_ = std::min(untold_ + Clock::FrameTime(), 0.2f); untold_ >= Step; untold_ -= Step)
        audioController->UpdataLit(voice ? voice->sampleData : silence);
}
