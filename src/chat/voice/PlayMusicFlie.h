// PlayMusicFlie: short sounds from files, which the others in a channel of the first service hear too.
#pragma once

#include "chat/voice/AgoraSDKConfig.h"

namespace engine {
class OwnVoice;
class SoundEffects;
} // namespace engine

class AgoraSDKConfig::PlayMusicFlie final : public Object {
    DESCRIBED(PlayMusicFlie)
    explicit PlayMusicFlie(const Ref<engine::OwnVoice>& voice);

    // Sounds go by numbers of the caller's own; `action` hears whether it worked.
    using Done = Callback<bool>;
    void AddResouceMusic(int nSoundID, const std::string& filePath, const Done& action);
    void PlayMusic(int nSoundID, const std::string& filePath, int nLoopCount, double dPitch,
                   double dPan, int nGain, const Done& action);
    void PauseMusicID(int nSoundID, const Done& action);
    void ContinuePlayMusicID(int nSoundID, const Done& action);
    void StopMusicID(int nSoundID, const Done& action);
    void ReleaseMusicID(int nSoundID, const Done& action);
    void PauseAllMusic(const Done& action);
    void ContinueAllMusic(const Done& action);
    void StopAllMusic(const Done& action);

protected:
    void Ending() override;

private:
    void Each(bool (engine::SoundEffects::*change)(int), const Done& action);
    Ref<engine::SoundEffects> audioEffectManager;
};
