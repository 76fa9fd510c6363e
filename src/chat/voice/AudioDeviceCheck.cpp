/*
 * Listens to a chosen microphone and logs its peak once per interval. LoadAudio starts the
 * listening, Hear gathers the samples, and Release stops it, also when the object ends.
 */
#include "chat/voice/AudioDeviceCheck.h"

#include "engine/sound/Microphone.h"

using engine::Microphone;

DESCRIBE(AgoraSDKConfig::AudioDeviceCheck, Object)

int AgoraSDKConfig::AudioDeviceCheck::GetDeviceCount() const {
    return int(Microphone::Names().size());
}

void AgoraSDKConfig::AudioDeviceCheck::LoadAudio(int deviceId, int intervalInSeconds) {
    // Stops an earlier test before the id is checked, so an id out of range leaves nothing
    // listening.
    Release();
    auto names = Microphone::Names();
    if (deviceId < 0 || deviceId >= int(names.size()))
        return;
    Microphone::Choose(names[std::size_t(deviceId)]);
    interval_ = intervalInSeconds;
    toldAt_ = Clock::SinceStart();
    if (auto opened = Microphone::Listen({this, &AudioDeviceCheck::Hear}); !opened)
        Log::Warning(opened.error());
}
void AgoraSDKConfig::AudioDeviceCheck::Release() {
    Microphone::StopListening({this, &AudioDeviceCheck::Hear});
}

void AgoraSDKConfig::AudioDeviceCheck::Hear(const std::vector<float>& samples) {
    for (float sample : samples)
        loudest_ = std::max(loudest_, std::abs(sample));
    // With an interval of 5 and the last report at 100, blocks before 105 only raise the peak; the
    // next one logs it and starts again from 0.
    if (Clock::SinceStart() < toldAt_ + interval_)
        return;
    toldAt_ = Clock::SinceStart();
    Log::Info(Format("the microphone hears {0}", std::exchange(loudest_, 0)));
}
