// AudioDeviceCheck: tries a microphone, and writes into the log how loud it is.
#pragma once

#include "chat/voice/AgoraSDKConfig.h"

class AgoraSDKConfig::AudioDeviceCheck final : public Object {
    DESCRIBED(AudioDeviceCheck)

    int GetDeviceCount() const;
    void LoadAudio(int deviceId, int intervalInSeconds); // nothing for one that isn't there
    void Release();

protected:
    void Ending() override { Release(); }

private:
    void Hear(const std::vector<float>& samples);
    int interval_ = 0;
    double toldAt_ = 0;
    float loudest_ = 0;
};
