/*
 * Plays short sound files through one SoundEffects, which is built on the user's voice and
 * addressed by the caller's numbers. Loading and starting hand the callback on to it, while
 * changes to a single sound are answered before the call returns. Changes to all sounds go through
 * Each. The SoundEffects lives from the constructor to Ending, and the methods use it unchecked,
 * so they may be called only in between.
 */
#include "chat/voice/PlayMusicFlie.h"

#include "engine/voice/SoundEffects.h"

#include <limits>

using engine::SoundEffects;

DESCRIBE(AgoraSDKConfig::PlayMusicFlie, Object)

AgoraSDKConfig::PlayMusicFlie::PlayMusicFlie(const Ref<engine::OwnVoice>& voice)
    : audioEffectManager(Create<SoundEffects>(voice)) {}
void AgoraSDKConfig::PlayMusicFlie::Ending() { DestroyNow(audioEffectManager); }

void AgoraSDKConfig::PlayMusicFlie::AddResouceMusic(int nSoundID, const std::string& filePath,
                                                    const Done& action) {
    audioEffectManager->Load(nSoundID, filePath, action);
}
void AgoraSDKConfig::PlayMusicFlie::PlayMusic(int nSoundID, const std::string& filePath,
                                              int nLoopCount, double dPitch, double dPan, int nGain,
                                              const Done& action) {
    // nLoopCount counts repeats but count counts plays, hence the 1 added: 0 plays once, 2 plays
    // three times, and -1 gives the largest int. nGain is in percent, so 50 becomes a volume of
    // 0.5.
    audioEffectManager->Start(
        nSoundID, filePath,
        // It repeats so often, below 0 for ever.
        {.count = nLoopCount < 0 ? std::numeric_limits<int>::max() : nLoopCount + 1,
         .isShared = true,
         .pitch = float(dPitch),
         .pan = float(dPan),
         .volume = float(nGain) / 100},
        action);
}

void AgoraSDKConfig::PlayMusicFlie::PauseMusicID(int nSoundID, const Done& action) {
    action(audioEffectManager->Pause(nSoundID));
}
void AgoraSDKConfig::PlayMusicFlie::ContinuePlayMusicID(int nSoundID, const Done& action) {
    action(audioEffectManager->Resume(nSoundID));
}
void AgoraSDKConfig::PlayMusicFlie::StopMusicID(int nSoundID, const Done& action) {
    action(audioEffectManager->Stop(nSoundID));
}
void AgoraSDKConfig::PlayMusicFlie::ReleaseMusicID(int nSoundID, const Done& action) {
    action(audioEffectManager->Unload(nSoundID));
}

void AgoraSDKConfig::PlayMusicFlie::Each(bool (SoundEffects::*change)(int), const Done& action) {
    // The result of each single change is dropped, so one sound that can't be changed doesn't stop
    // the rest. The action hears true even if there are no sounds.
    for (int id : audioEffectManager->All())
        (*audioEffectManager.*change)(id);
    action(true);
}
void AgoraSDKConfig::PlayMusicFlie::PauseAllMusic(const Done& action) {
    Each(&SoundEffects::Pause, action);
}
void AgoraSDKConfig::PlayMusicFlie::ContinueAllMusic(const Done& action) {
    Each(&SoundEffects::Resume, action);
}
void AgoraSDKConfig::PlayMusicFlie::StopAllMusic(const Done& action) {
    Each(&SoundEffects::Stop, action);
}
