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

struct SoundLoops {
    bool isListLoop = false;   // all of them, again and again
    bool isSourceLoop = false; // each
    int delayFrame = 0;        // before the first
};

class PlayerAudioMgr final : public Behaviour {
    DESCRIBED(PlayerAudioMgr)

    static Ref<PlayerAudioMgr> instance(); // goes with the scene; then there is a new one

    // Without a group: one that nobody else gets.
    Ref<engine::SoundSource> GetAudioSources(const std::string& group = {});
    void PlayAudio(const std::string& audioPath, const std::string& group,
                   const SoundLoops& how = {}) {
        PlayAudio(std::vector{audioPath}, group, how);
    }
    void PlayAudio(const std::vector<std::string>& audioPaths, const std::string& group,
                   const SoundLoops& how = {});
    void StopAudio(const std::string& group, bool endOtherGroup = false);
    void SetAllAudioVolume(float volume);
    void SetAllAudioVolume(bool mute);

private:
    Routine PlayClips(std::string group, std::vector<engine::Held<engine::SoundClip>> clips,
                      SoundLoops how);

    static inline Ref<PlayerAudioMgr> _instance;
    Map<std::string, Ref<engine::SoundSource>> audioSourcesDict;
    Map<std::string, Routine> playing_; // by their groups
    int nameless_ = 0;
    float volume = 1;
};
