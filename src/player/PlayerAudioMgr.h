// PlayerAudioMgr: the short sounds of the user's avatar and of buttons, in groups. A group plays one thing
// at a time: what is asked for meanwhile is dropped, so that steps never pile up.
//
//   PlayerAudioMgr::instance()->PlayAudio("Audio/jump", "jump");
#pragma once

#include "engine/scene/Held.h"

namespace engine {
class SoundClip;
class SoundSource;
} // namespace engine

class PlayerAudioMgr final : public Behaviour {
    DESCRIBED(PlayerAudioMgr)

    static Ref<PlayerAudioMgr> instance(); // goes with the scene; then there is a new one

    // Without a group: one that nobody else gets.
    Ref<engine::SoundSource> GetAudioSources(const std::string& group = {});
    void PlayAudio(const std::string& audioPath, const std::string& group, bool isListLoop = false,
                   int delayFrame = 0, bool isSourceLoop = false) {
        PlayAudio(std::vector{audioPath}, group, isListLoop, delayFrame, isSourceLoop);
    }
    void PlayAudio(const std::vector<std::string>& audioPaths, const std::string& group,
                   bool isListLoop = false, int delayFrame = 0, bool isSourceLoop = false);
    void StopAudio(const std::string& group, bool endOtherGroup = false);
    void SetAllAudioVolume(float volume);
    void SetAllAudioVolume(bool mute);

private:
    Routine PlayClips(std::string group, std::vector<engine::Held<engine::SoundClip>> clips,
                      bool isListLoop, int delayFrame, bool isSourceLoop);

    static inline Ref<PlayerAudioMgr> _instance;
    Map<std::string, Ref<engine::SoundSource>> audioSourcesDict;
    Map<std::string, Routine> playing_; // by their groups
    int nameless_ = 0;
    float volume = 1;
};
