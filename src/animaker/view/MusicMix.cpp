/*
 * Adds up pieces of sound with rates and channels of their own into one stereo stream. PartsOf,
 * Bring and Rounds work out which stretch of which sound is heard when; the constructor makes a
 * Voice of each part. Read starts from silence and lets the voices that overlap the wanted frames
 * add theirs, then moves the shared place on. Clip and Round put a reader with an end around a
 * mix, which itself has none.
 */
#include "animaker/view/MusicMix.h"

#include "animaker/view/KeyAudioClip.h"
#include "engine/web/WebRequest.h"

#include <algorithm>
#include <cmath>
#include <set>

// One of its parts, brought to the rate of all.
class MusicMix::Voice {
public:
    // `first` and `end` count frames of the mix, `start_` frames of the sound at its own rate: a
    // start of 2 seconds at 44,100 is frame 88,200.
    explicit Voice(const Part& part)
        : first(std::lround(part.from * Rate)), end(first + std::lround(part.seconds * Rate)),
          sound_(part.sound), reader_(engine::SoundReader::Open(part.sound)),
          start_(part.start * part.sound->rate) {}

    // Adds frames of the show, which lie within this part.
    void Add(float* samples, long frame, int frames) {
        // Frames of the sound for one of the mix: at 44,100 that is 0.91875, so most wanted frames
        // fall between two of the sound and are blended from both.
        const double step = double(sound_->rate) / Rate;
        const double from = start_ + double(frame - first) * step;
        if (!reader_)
            return;
        // Two frames more than the whole part of the end: the range excludes its last number, and
        // the blend reads one frame beyond the last position.
        Hold(long(from), long(from + step * frames) + 2);
        const auto channels = std::size_t(sound_->channels);
        for (int i = 0; i < frames; ++i) {
            const double at = from + step * i;
            const long whole = long(at);
            const float part = float(at - double(whole));
            const auto here = std::size_t(whole - heldFrom_) * channels;
            for (std::size_t side = 0; side < Channels; ++side) {
                // A sound with one channel goes to both sides; of one with more than two, the
                // first two are heard.
                const std::size_t channel = std::min(side, channels - 1);
                const float a = held_[here + channel], b = held_[here + channels + channel];
                samples[std::size_t(i) * Channels + side] += a + (b - a) * part;
            }
        }
    }

    const long first, end; // frames of the show

private:
    // Those frames of the sound, and perhaps some before them.
    void Hold(long from, long to) {
        const auto channels = std::size_t(sound_->channels);
        const long heldTo = heldFrom_ + long(held_.size() / channels);
        // After a jump the reader has to seek. When reading goes on, the frames already used are
        // dropped and the reader continues where it stood. From 0, 1024 frames at 44,100 hold 0 to
        // 942; the next block begins at 940, keeps two frames and reads 941 more.
        if (from < heldFrom_ || from > heldTo) {
            reader_->Seek(from);
            held_.clear();
        } else {
            held_.erase(held_.begin(), held_.begin() + (from - heldFrom_) * long(channels));
        }
        heldFrom_ = from;
        const auto before = held_.size();
        const long missing = to - from - long(before / channels);
        if (missing <= 0)
            return;
        held_.resize(before + std::size_t(missing) * channels); // silent behind its end
        reader_->Read(held_.data() + before, int(missing));
    }

    std::shared_ptr<const engine::SoundData> sound_;
    std::unique_ptr<engine::SoundReader> reader_;
    double start_;
    std::vector<float> held_;
    long heldFrom_ = 0;
};

std::vector<MusicMix::Part> MusicMix::PartsOf(const List<Shared<KeyAudioClip>>& pieces) {
    std::vector<Part> parts;
    double from = 0;
    // Pieces follow one another, and one without a sound still takes its time: with lengths 3, 2
    // and 4, the second being silent, the parts begin at 0 and 5.
    for (const auto& piece : pieces) {
        if (piece->audioClip && piece->Length() > 0)
            parts.push_back({.sound = piece->audioClip->Data(),
                             .from = from,
                             .start = piece->startTime,
                             .seconds = piece->Length()});
        from += piece->Length();
    }
    return parts;
}

void MusicMix::Bring(const List<Shared<SaveKeyAudioClip>>& pieces,
                     const Callback<std::vector<Part>>& done) {
    List<Shared<KeyAudioClip>> coming;
    std::set<std::string> paths; // a piece may have been parted
    for (const auto& saved : pieces) {
        coming.push_back(Create<KeyAudioClip>(*saved));
        if (!saved->path.empty())
            paths.insert(saved->path);
    }
    if (paths.empty())
        return done({});
    // Shared by the answers, since each callback has its own copy of what it captures. The last
    // answer to come, in whatever order, calls `done`.
    auto missing = std::make_shared<std::size_t>(paths.size());
    for (const std::string& path : paths) {
        auto heard = [=](const Shared<engine::WebRequest>& answer) {
            auto clip = KeyAudioClip::Read(path, *answer);
            for (const auto& piece : coming)
                if (piece->path == path)
                    piece->audioClip = clip;
            if (--*missing > 0)
                return;
            done(PartsOf(coming));
            for (const auto& piece : coming)
                Destroy(piece->audioClip); // what plays keeps their data
        };
        auto request = engine::WebRequest::Get(KeyAudioClip::Address(path));
        request->silence = 15; // seconds, since the studio's user waits for it
        request->Send(Callback<Shared<engine::WebRequest>>(heard));
    }
}

MusicMix::MusicMix(const std::vector<Part>& parts) {
    for (const Part& part : parts) {
        voices_.push_back(std::make_unique<Voice>(part));
        length_ = std::max(length_, voices_.back()->end);
    }
}
MusicMix::~MusicMix() = default;

// Beyond the last voice this goes on giving silence and reports the full number of frames, so
// whoever needs an end must set one, as Clip does.
int MusicMix::Read(float* samples, int frames) {
    std::fill_n(samples, std::size_t(frames) * Channels, 0.0f);
    for (const auto& voice : voices_) {
        const long from = std::max(at_, voice->first), to = std::min(at_ + frames, voice->end);
        if (from < to)
            voice->Add(samples + (from - at_) * Channels, from, int(to - from));
    }
    at_ += frames;
    return frames;
}

Ref<engine::SoundClip> MusicMix::Clip(const std::shared_ptr<MusicMix>& mix, long end) {
    struct Reader : engine::SoundReader {
        Reader(std::shared_ptr<MusicMix> mix, long end) : mix(std::move(mix)), end(end) {}
        int Read(float* samples, int frames) override {
            // Near the end fewer frames are read, and behind it 0, also after a seek past it.
            frames = int(std::clamp<long>(end - at, 0, frames));
            at += frames;
            return frames == 0 ? 0 : mix->Read(samples, frames);
        }
        void Seek(long frame) override { mix->Seek(at = frame); }
        std::shared_ptr<MusicMix> mix;
        long end, at = 0;
    };
    auto data = std::make_shared<engine::SoundData>();
    data->channels = Channels;
    data->rate = Rate;
    data->frames = end;
    data->open = [mix, end] { return std::make_unique<Reader>(mix, end); };
    return Create<engine::SoundClip>("show", data);
}

Ref<engine::SoundClip> MusicMix::Round(const std::vector<Part>& parts, int lastTick) {
    constexpr long PerTick = Rate / 60;
    auto mix = std::make_shared<MusicMix>(parts);
    // A tick is 800 frames. Last tick 59 gives 48,000, a whole second, and is kept; last tick 30
    // gives 24,800, so the length of the music counts, but at least a second.
    const long end = (lastTick + 1) * PerTick;
    return Clip(mix, end >= Rate ? end : std::max<long>(mix->Length(), Rate)); // or it would buzz
}

std::vector<MusicMix::Part> MusicMix::Rounds(const std::vector<Part>& parts, double round,
                                             double from, double seconds) {
    std::vector<Part> heard;
    // `round` must be above 0, or this wouldn't end. With rounds of 10 seconds, heard from second
    // 4 for 12 seconds, they begin at -4 and 6. A part at 1 that lasts 5 is first heard at 0 for 2
    // seconds, with 3 skipped in its sound, and again at 7 in full.
    for (double begin = -from; begin < seconds && !parts.empty(); begin += round)
        for (Part part : parts) {
            // The next round cuts off what would run past the end of this one.
            part.seconds = std::min(part.seconds, round - part.from);
            part.from += begin;
            const double missed = std::max(-part.from, 0.0);
            part.from += missed;
            part.start += missed;
            part.seconds -= missed;
            if (part.seconds > 0)
                heard.push_back(part);
        }
    return heard;
}
