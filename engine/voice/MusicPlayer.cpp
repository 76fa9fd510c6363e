/*
 * Plays one of several parallel tracks through a single sound source. Put joins the tracks into
 * one stereo sound, whose Reader reads all of them in step and passes on only the chosen one, with
 * its pan and pitch. Set fills it from clips at once, Load from a file that a worker reads; both
 * raise loads_, so that an older file arriving later is refused. The setters reach a running
 * Reader through the atomics of the shared Settings, without a new clip.
 */
#include "engine/voice/MusicPlayer.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/base/Worker.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"
#include "engine/scene/Frame.h"
#include "engine/scene/Node.h"
#include "engine/sound/SoundFile.h"
#include "engine/video/VideoReader.h"
#include "engine/voice/PitchShifter.h"

#include <algorithm>
#include <cmath>

namespace engine {

DESCRIBE(MusicPlayer, Object)

static PerWorld<Worker> worker; // reads their files

MusicPlayer::MusicPlayer() : node_(Create<Node>("Music")), source_(node_->Add<SoundSource>()) {
    node_->Persist();
    source_->finished.Add({this, [this] { ended(); }});
    OnStage(Stage::Late, {this, &MusicPlayer::Tell});
}
void MusicPlayer::Ending() {
    OffStage(Stage::Late, {this, &MusicPlayer::Tell});
    if (node_)
        Destroy(node_);
}

// -- What it plays ------------------------------------------------------------------------------------

// Goes through all of them, so that each can be heard at any moment.
class MusicPlayer::Reader : public SoundReader {
public:
    Reader(const std::vector<std::shared_ptr<const SoundData>>& tracks, long begin, long frames,
           std::shared_ptr<Settings> settings)
        : begin_(begin), frames_(frames), settings_(std::move(settings)) {
        // A track that can't be opened is left out, and those after it move down by one number.
        for (const auto& track : tracks)
            if (auto reader = SoundReader::Open(track))
                tracks_.push_back({std::move(reader), track->channels, {}});
        Seek(0);
    }
    int Read(float* samples, int frames) override {
        int most = 0;
        // No more than what is left of the part; at its end this is 0, and so is the result.
        frames = int(std::min<long>(frames, frames_ - at_));
        for (Track& track : tracks_) {
            // Filled with zeros first, so that a track which ends before the others is silent from
            // there on instead of repeating its last piece.
            track.samples.assign(std::size_t(frames * track.channels), 0);
            most = std::max(most, track.reader->Read(track.samples.data(), frames));
        }
        at_ += most;
        if (most == 0)
            return 0;
        // A number out of range means the nearest track: of two, -1 gives the first and 5 the
        // second. Without tracks `most` is 0, and the return above keeps `size() - 1` from
        // wrapping round.
        auto number = std::size_t(std::max(settings_->track.load(), 0));
        const Track& heard = tracks_[std::min(number, tracks_.size() - 1)];
        float levels[] = {settings_->left, settings_->right};
        float ratio = settings_->ratio;
        for (int i = 0; i < most * 2; ++i) {
            // The output is always stereo: i = 5 is the right side of frame 2. A track with one
            // channel gives it to both sides.
            int side = i % 2, channel = std::min(side, heard.channels - 1);
            float sample = heard.samples[std::size_t(i / 2 * heard.channels + channel)];
            samples[i] =
                levels[side] * (ratio == 1 ? sample : shifters_[side].Shift(sample, ratio));
        }
        return most;
    }
    // `at_` counts from the beginning of the part, the tracks from their own, hence the sum. All
    // move together, so that changing the track keeps the place.
    void Seek(long frame) override {
        at_ = std::clamp(frame, 0L, frames_);
        for (Track& track : tracks_)
            track.reader->Seek(begin_ + at_);
    }

private:
    struct Track {
        std::unique_ptr<SoundReader> reader;
        int channels;
        std::vector<float> samples;
    };
    std::vector<Track> tracks_;
    long begin_, frames_, at_ = 0;
    std::shared_ptr<Settings> settings_;
    PitchShifter shifters_[2];
};

void MusicPlayer::Put(const std::vector<std::shared_ptr<const SoundData>>& tracks, double begin,
                      double end) {
    auto all = std::make_shared<SoundData>();
    all->channels = 2;
    all->rate = tracks.front()->rate;
    long longest = std::ranges::max(tracks, {}, &SoundData::frames)->frames;
    // In frames: from 10 to 20 seconds at a rate of 48,000 is 480,000 to 960,000. An `end` that
    // isn't after `begin` means the end of the longest track.
    long first = std::clamp(std::lround(begin * all->rate), 0L, longest);
    long last = end > begin ? std::min(std::lround(end * all->rate), longest) : longest;
    all->frames = last - first;
    // Holds the tracks and the settings by shared pointers, so that a reader can outlive this
    // player.
    all->open = [=, settings = settings_, frames = all->frames] {
        return std::make_unique<Reader>(tracks, first, frames, settings);
    };
    float start = source_->Time(); // it may have been set before
    source_->SetOwnClip(Create<SoundClip>("music", all));
    source_->SetTime(start);
}

void MusicPlayer::Set(const std::vector<Ref<SoundClip>>& tracks, double begin, double end) {
    // A file still being read now counts as replaced when it arrives.
    ++loads_;
    std::vector<std::shared_ptr<const SoundData>> data;
    // Null clips are left out, and so are those whose rate differs from the first one kept, since
    // the Reader moves all tracks by the same number of frames.
    for (const auto& clip : tracks)
        if (clip && (data.empty() || clip->Rate() == data.front()->rate))
            data.push_back(clip->Data());
    source_->SetClip(nullptr);
    if (!data.empty())
        Put(data, begin, end);
}

// What the sound library doesn't know, such as recordings of voices.
static Result<SoundData> ReadFilm(const std::string& path) {
    std::atomic<bool> isStopped = false;
    auto reader = VideoReader::Open(path, isStopped);
    if (!reader || !(*reader)->Info().hasSound)
        return Failure("no sound can be read from " + path);
    SoundData data;
    data.channels = 2;
    data.rate = VideoReader::SoundRate;
    (*reader)->Skip(true, false);
    for (VideoSound piece; (*reader)->Read(piece);)
        data.samples.insert(data.samples.end(), piece.samples.begin(), piece.samples.end());
    // Left and right take turns, so two samples make one frame.
    data.frames = long(data.samples.size() / 2);
    return data.frames > 0 ? Result<SoundData>(std::move(data))
                           : Failure("there is nothing in " + path);
}

// A file that can't be read fails at once; one that the sound library can't make out is tried as a
// film.
static Result<SoundData> ReadSound(const std::string& path) {
    auto bytes = Files::Read(path);
    if (!bytes)
        return Failure(bytes.error());
    auto sound = ReadSoundFile(*std::move(bytes));
    return sound ? std::move(sound) : ReadFilm(path);
}

void MusicPlayer::Load(const std::string& path, const Callback<Result<void>>& done) {
    source_->SetClip(nullptr);
    // `number` is fixed when the file is asked for and compared when it is there. Of two loads in
    // a row, numbered 1 and 2, the first finds loads_ at 2 and fails, whichever is read sooner.
    worker->Run([path] { return ReadSound(path); },
                {this, [this, done, number = ++loads_](const Result<SoundData>& sound) {
                     if (number != loads_)
                         return done(Failure(std::string(Replaced)));
                     if (!sound)
                         return done(Failure(sound.error()));
                     Put({std::make_shared<SoundData>(*sound)}, 0, 0);
                     done({});
                 }});
}

// -- Playing ------------------------------------------------------------------------------------------

void MusicPlayer::Play() { source_->Play(); }
void MusicPlayer::Pause() { source_->Pause(); }
void MusicPlayer::Stop() {
    if (source_) // gone when everything ends
        source_->Stop();
}

long MusicPlayer::Position() const { return std::lround(double(source_->Time()) * 1000); }
long MusicPlayer::Length() const {
    return source_->Clip() ? std::lround(double(source_->Clip()->Length()) * 1000) : 0;
}
void MusicPlayer::SetPosition(long milliseconds) {
    source_->SetTime(float(std::max(milliseconds, 0L)) / 1000);
}

void MusicPlayer::SetTrack(int number) { settings_->track = number; }
// The source's pitch changes speed and notes together, and the ratio takes the change of notes
// back: speed 2 with pitch 1 gives a ratio of 0.5.
void MusicPlayer::SetSpeed(float speed) {
    speed_ = std::clamp(speed, 0.25f, 4.f);
    source_->pitch = speed_;
    settings_->ratio = pitch_ / speed_;
}
void MusicPlayer::SetPitch(float ratio) {
    pitch_ = std::clamp(ratio, 0.25f, 4.f);
    // The ratio depends on both values, so SetSpeed works it out again.
    SetSpeed(speed_);
}
void MusicPlayer::SetPan(float side) {
    // The side turned to stays at 1 and the other gets quieter: 0.5 gives 0.5 on the left and 1 on
    // the right.
    settings_->left = std::clamp(1 - side, 0.f, 1.f);
    settings_->right = std::clamp(1 + side, 0.f, 1.f);
}

void MusicPlayer::Tell() {
    constexpr double interval = 0.03;
    if (!IsPlaying() || Clock::SinceStart() < told_ + interval)
        return;
    // Counted from now and not from when it was due, so frames of 20 ms tell it every 40 ms.
    told_ = Clock::SinceStart();
    progressed(Position());
}

} // namespace engine
