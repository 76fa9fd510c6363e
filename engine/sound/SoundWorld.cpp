/*
 * Once per frame, in the late stage, hands the settings of the sources to their voices, then takes
 * back recordings and endings and tells of them. While no device is open it also drives the mixer
 * itself, by the clock, so that sounds move on and end all the same. Callbacks run after the lock
 * is released.
 */
#include "engine/sound/SoundWorld.h"

#include "engine/base/PerWorld.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/sound/SoundDevice.h"

namespace engine {

SoundWorld& SoundWorld::Get() {
    static PerWorld<SoundWorld> world;
    return *world;
}

SoundWorld::SoundWorld() : start_(Clock::SinceStart()) {
    auto lock = Mixer::Get().Lock();
    Mixer::Get().heard.clear(); // of the world before
    OnStage(Stage::Late, {[this] { Advance(); }});
}

void SoundWorld::Advance() {
    Mixer& mixer = Mixer::Get();
    {
        auto lock = mixer.Lock();
        mixer.isHeard = !heard.IsEmpty();
        for (SoundSource* source : sources)
            source->Follow(Listener());
    }
    long due = std::lround((Clock::SinceStart() - start_) * Mixer::Rate);
    // Without a device, too, sounds wait while the phone sleeps.
    constexpr long Most = 10L * Mixer::Rate;
    // `mixed_` moves up to `due` even with an open device, so closing it later leaves no backlog.
    // After 2.5 seconds without one, 120,000 frames are mixed as 48,000, 48,000 and 24,000.
    long frames = std::min(due - std::exchange(mixed_, due), Most);
    for (std::vector<float> nobody; frames > 0 && !SoundDevice::IsOpen(); frames -= Mixer::Rate)
        mixer.Mix(nobody, int(std::min<long>(frames, Mixer::Rate)));

    // First take everything, since those who hear of it may change anything.
    struct News {
        Ref<SoundSource> source;
        SoundPiece piece;
        bool hasEnded;
    };
    std::vector<News> news;
    SoundPiece all;
    {
        auto lock = mixer.Lock();
        std::swap(all.samples, mixer.heard);
        for (SoundSource* source : sources)
            if (Voice& voice = *source->voice_; voice.HasEnded() || !voice.heard.empty())
                news.push_back({source, {std::exchange(voice.heard, {})}, voice.HasEnded()});
    }
    if (!all.samples.empty())
        heard(all);
    for (const News& one : news) {
        if (one.source && !one.piece.samples.empty())
            one.source->playing(one.piece);
        // Asked again, since a listener of `playing` may have destroyed the source.
        if (one.source && one.hasEnded) {
            // Dropped first, so that a listener of `finished` can play it again with a new voice.
            one.source->Drop();
            one.source->finished();
        }
    }
}

} // namespace engine
