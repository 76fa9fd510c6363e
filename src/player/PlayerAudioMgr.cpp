/*
 * Plays lists of clips in named groups. PlayAudio drops a request while its group is busy;
 * otherwise it loads the clips and starts PlayClips, which takes the source that GetAudioSources
 * made under the group's name and steps through the list over time. A group stays in playing_
 * until PlayClips ends by itself or StopAudio cuts it off.
 */
#include "player/PlayerAudioMgr.h"

#include "engine/scene/Assets.h"
#include "engine/sound/SoundSource.h"

DESCRIBE(PlayerAudioMgr, Behaviour)

using engine::SoundClip, engine::SoundSource;

constexpr const char* Nameless = "nogroup_";

Ref<PlayerAudioMgr> PlayerAudioMgr::instance() {
    if (!_instance)
        _instance = Create<Node>("Audio")->Add<PlayerAudioMgr>();
    return _instance;
}

Ref<SoundSource> PlayerAudioMgr::GetAudioSources(const std::string& group) {
    std::string name = group.empty() ? Nameless + ToText(++nameless_) : group;
    Ref<SoundSource>& source = audioSourcesDict[name];
    if (!source)
        source = Create<Node>(name, &ThisNode())->Add<SoundSource>();
    source->volume = volume;
    return source;
}

void PlayerAudioMgr::PlayAudio(const std::vector<std::string>& audioPaths, const std::string& group,
                               const SoundLoops& how) {
    // playing_ also covers the frames of delay before the first clip, when the source is still
    // silent.
    if (GetAudioSources(group)->IsPlaying() || playing_.contains(group))
        return;
    std::vector<engine::Held<SoundClip>> clips;
    for (const std::string& path : audioPaths)
        if (auto clip = engine::FindAsset<SoundClip>(path))
            clips.push_back(*clip);
    if (!clips.empty()) {
        playing_[group] = {}; // before the start, as the routine may end at once
        Routine routine = StartRoutine(PlayClips(group, std::move(clips), how));
        // Still there, so the routine is waiting: StopAudio needs its handle.
        if (playing_.contains(group))
            playing_[group] = routine;
    }
}

// Group and clips come by value, as the routine outlives the call that started it.
Routine PlayerAudioMgr::PlayClips(std::string group, std::vector<engine::Held<SoundClip>> clips,
                                  SoundLoops how) {
    auto source = audioSourcesDict[group];
    source->Stop();
    source->loops = how.isSourceLoop;
    for (; how.delayFrame > 0; --how.delayFrame)
        co_await NextFrame();
    do {
        for (const auto& clip : clips) {
            // A looping source goes on by itself, without a gap.
            if (!source->loops || !source->IsPlaying() || source->Clip() != clip) {
                source->SetClip(clip);
                source->Play();
            }
            co_await RealSeconds(std::max(clip->Length(), 0.01f));
        }
    } while (how.isListLoop);
    // A looping source would play on after the list.
    source->Stop();
    playing_.erase(group);
}

void PlayerAudioMgr::StopAudio(const std::string& group, bool endOtherGroup) {
    if (endOtherGroup) {
        // A copy of the names, since each nested call erases from playing_.
        std::vector<std::string> names;
        for (const auto& [name, routine] : playing_)
            names.push_back(name);
        for (const std::string& name : names)
            StopAudio(name);
        return;
    }
    auto found = playing_.find(group);
    if (found == playing_.end())
        return;
    audioSourcesDict[group]->Stop();
    // A stopped routine never reaches its own erase, hence the one below.
    StopRoutine(found->second);
    playing_.erase(found);
}

void PlayerAudioMgr::SetAllAudioVolume(float newVolume) {
    // Kept for sources that GetAudioSources hands out later.
    volume = newVolume;
    for (const auto& [name, source] : audioSourcesDict)
        source->volume = volume;
}
void PlayerAudioMgr::SetAllAudioVolume(bool mute) {
    for (const auto& [name, source] : audioSourcesDict)
        source->isMuted = mute;
}
