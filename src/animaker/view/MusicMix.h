// MusicMix: the song of a show and its pieces of music, heard together: 48,000 frames a second, each with a left and a
// right sample. It is read on the mixer's thread, and by whoever takes a film.
#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundData.h"

class KeyAudioClip;

class MusicMix final : public engine::SoundReader {
public:
    static constexpr int Rate = 48000, Channels = 2;

    struct Part {
        std::shared_ptr<const engine::SoundData> sound;
        double from = 0;    // seconds of the show
        double start = 0;   // seconds of the sound
        double seconds = 0; // that are heard
    };
    static std::vector<Part> PartsOf(const List<Shared<KeyAudioClip>>& pieces);
    explicit MusicMix(const std::vector<Part>& parts);
    ~MusicMix() override;

    int Read(float* samples, int frames) override; // silence where there is none
    void Seek(long frame) override { at_ = frame; }
    long Length() const { return length_; } // in frames
    // Up to that frame, for one source at a time.
    static Ref<engine::SoundClip> Clip(const std::shared_ptr<MusicMix>& mix, long end);

private:
    class Voice;
    std::vector<std::unique_ptr<Voice>> voices_;
    long at_ = 0, length_ = 0;
};
