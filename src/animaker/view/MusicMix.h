// MusicMix: the song of a show and its pieces of music, heard together: 48,000 frames a second, each with a left and a
// right sample. It is read on the mixer's thread, and by whoever takes a film.
#pragma once

#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundData.h"

class KeyAudioClip;
class SaveKeyAudioClip;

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
    // Those of a saved show, once their sounds have come; without the ones that can't be had.
    static void Bring(const List<Shared<SaveKeyAudioClip>>& pieces,
                      const Callback<std::vector<Part>>& done);
    explicit MusicMix(const std::vector<Part>& parts);
    ~MusicMix() override;

    int Read(float* samples, int frames) override; // silence where there is none
    void Seek(long frame) override { at_ = frame; }
    long Length() const { return length_; } // in frames
    // Up to that frame, for one source at a time.
    static Ref<engine::SoundClip> Clip(const std::shared_ptr<MusicMix>& mix, long end);
    // For a show that begins anew behind that tick. One of less than a second, in which nobody
    // moves, lasts as long as its music.
    static Ref<engine::SoundClip> Round(const std::vector<Part>& parts, int lastTick);
    // What is heard of such rounds in so many seconds, from the second `from` of the first one on.
    static std::vector<Part> Rounds(const std::vector<Part>& parts, double round, double from,
                                    double seconds);

private:
    class Voice;
    std::vector<std::unique_ptr<Voice>> voices_;
    long at_ = 0, length_ = 0;
};
