/*
 * Keeps one looping source, the one Init finds on the node, and adds another source for each sound
 * that plays once. PlayClip needs Init first, as it does nothing without msources and copies its
 * settings. Stop silences the looping source but keeps it, and destroys the others.
 */
#include "player/playing/DANAudioMananer.h"

#include "assets/cache/ResourceManager.h"
#include "engine/sound/SoundSource.h"

namespace DANGame {

DESCRIBE(DANAudioMananer, Behaviour)

void DANAudioMananer::Init(const Ref<engine::SoundClip>& clip) {
    msources = Get<engine::SoundSource>();
    if (!msources)
        return;
    msources->SetClip(clip);
    msources->loops = true;
    // A null clip still replaces the one before, but nothing is started.
    if (clip)
        msources->Play();
}

void DANAudioMananer::PlayClip(const std::string& name) {
    auto clip = msources ? ResourceManager::GetInstance()->GetAudioClip(name) : nullptr;
    if (!clip)
        return;
    auto voice = ThisNode().Add<engine::SoundSource>(); // beside what it plays already
    voice->volume = msources->volume;
    voice->space = msources->space;
    voice->nearest = msources->nearest;
    voice->farthest = msources->farthest;
    voice->SetClip(clip);
    // Each call of PlayClip adds a source to the node, so a voice destroys itself when it has
    // finished; otherwise they would pile up.
    voice->finished.Add({voice, [voice] { Destroy(voice); }});
    voice->Play();
}

void DANAudioMananer::Stop() {
    for (const auto& source : ThisNode().GetAll<engine::SoundSource>())
        if (source == msources)
            source->Stop();
        else
            Destroy(source);
}

} // namespace DANGame
