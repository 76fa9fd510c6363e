/*
 * Fills the length of a film with one section of a song, repeated as needed, for a VideoWriter
 * that takes the film's pictures. In each round Read has the worker fetch a Piece from Sound, and
 * OnPiece adds it to the writer and asks for the next. An empty piece without an error ends the
 * rounds and lets the writer finish. Jobs and callbacks share Sound with the FilmSong, and its
 * isStopped tells them that the FilmSong is gone.
 */
#include "engine/video/FilmSong.h"

#include "engine/files/Files.h"
#include "engine/video/VideoReader.h"

#include <algorithm>

namespace engine {

struct FilmSong::Piece {
    std::vector<float> samples; // none: the film is over
    std::string error;
};

struct FilmSong::Sound {
    Sound(std::string film, SongPart part) : film(std::move(film)), part(std::move(part)) {}

    Piece Read();
    std::string Open();

    const std::string film;
    const SongPart part;
    // Declared before song_, whose reader keeps a pointer to it, so it is destroyed after that
    // reader.
    std::atomic<bool> isStopped = false;

private:
    std::unique_ptr<VideoReader> song_;
    double start_ = 0, end_ = 0; // seconds in the song
    std::size_t left_ = 0;       // samples until the film is over
};

std::string FilmSong::Sound::Open() {
    auto pictures = VideoReader::Open(film, isStopped);
    if (!pictures)
        return pictures.error();
    // Whole frames first, then two samples for each, so the count stays even.
    left_ = std::size_t((*pictures)->Info().length * VideoReader::SoundRate) * 2;
    auto opened = VideoReader::Open(part.address, isStopped);
    if (!opened)
        return opened.error();
    song_ = std::move(*opened);
    if (!song_->Info().hasSound)
        return "nothing can be heard in it";
    song_->Skip(true, false);
    double length = song_->Info().length;
    start_ = std::clamp(part.start, 0.0, 1.0) * length;
    // For 0.2 to 0.6 of a song of 200 seconds, start_ is 40 and end_ is 120. An end at 1, or not
    // behind the start, means until the song gives no more.
    end_ = part.end > part.start && part.end < 1 ? part.end * length
                                                 : std::numeric_limits<double>::infinity();
    song_->Seek(start_);
    return "";
}

FilmSong::Piece FilmSong::Sound::Read() {
    constexpr std::size_t most = 10 * VideoReader::SoundRate * 2;
    Piece piece;
    if (!song_)
        if (piece.error = Open(); !piece.error.empty())
            return piece;
    auto wanted = std::min(left_, most);
    VideoSound heard;
    // isNew holds from a jump back to the start until something was taken; reaching the end again
    // before that would go on forever.
    for (bool isNew = false; piece.samples.size() < wanted && !isStopped;) {
        if (!song_->Read(heard) || heard.time >= end_) {
            if (std::exchange(isNew, true)) { // nothing between its start and its end
                piece.error = "the song is silent there";
                return piece;
            }
            song_->Seek(start_);
            continue;
        }
        // What it gives may begin before the place, and end behind it.
        auto at = [&](double seconds) {
            // Counted in frames, so that left and right stay together. An infinite end_ clamps to
            // the end of what was heard.
            double frames = std::clamp((seconds - heard.time) * VideoReader::SoundRate, 0.0,
                                       double(heard.samples.size() / 2));
            return heard.samples.begin() + long(frames) * 2;
        };
        auto from = at(start_), to = std::max(from, at(end_));
        isNew = isNew && from == to;
        piece.samples.insert(piece.samples.end(), from, to);
    }
    // Never more than left_, which is unsigned and would wrap around below.
    piece.samples.resize(std::min(piece.samples.size(), wanted));
    left_ -= piece.samples.size();
    return piece;
}

FilmSong::FilmSong(const std::string& film, const SongPart& part,
                   const Callback<Result<std::string>>& done)
    : writer_(Create<VideoWriter>(VideoFormat{
          .soundRate = VideoReader::SoundRate, .soundChannels = 2, .picturesOf = film})),
      done_(done), sound_(std::make_shared<Sound>(film, part)) {
    Read();
}
FilmSong::~FilmSong() { sound_->isStopped = true; }

void FilmSong::Read() {
    // By then another song may have been chosen, and this one be gone.
    auto taken = [this, sound = sound_](const Piece& piece) {
        if (!sound->isStopped)
            OnPiece(piece);
    };
    // The job holds sound_ itself, so the reader outlives a FilmSong destroyed meanwhile.
    worker_.Run([sound = sound_] { return sound->Read(); }, Callback<Piece>(taken));
}

void FilmSong::OnPiece(const Piece& piece) {
    if (!piece.error.empty())
        return done_(Failure(piece.error));
    if (!piece.samples.empty()) {
        writer_->AddSound(piece.samples);
        return Read();
    }
    // What was begun comes to its end, also when nobody wants it any more. The writer stays until then.
    auto finished = [done = done_, sound = sound_,
                     writer = writer_](const Result<std::string>& path) {
        if (!sound->isStopped)
            done(path);
        else if (path)
            Files::RemoveFile(*path);
    };
    writer_->Finish(finished);
}

} // namespace engine
