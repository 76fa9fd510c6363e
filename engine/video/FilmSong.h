// FilmSong: lays a part of a song under a film, as long as it exists. The part begins anew until the film is over. What
// was heard in the film before goes; its pictures stay as they are.
//
//   song_ = Create<FilmSong>(film, SongPart{address, 0.2, 0.6}, {this, &Page::OnFilm});
//   void Page::OnFilm(const Result<std::string>& path); // of a new file, to be moved
#pragma once

#include "engine/base/Create.h"
#include "engine/video/VideoWriter.h"

namespace engine {

struct SongPart {
    std::string address;       // a file of the device, or http(s)
    double start = 0, end = 1; // parts of its length
    bool operator==(const SongPart&) const = default;
};

class FilmSong final : public Record {
public:
    FilmSong(const std::string& film, const SongPart& part,
             const Callback<Result<std::string>>& done);
    ~FilmSong() override;

private:
    struct Sound;
    struct Piece;
    void Read();
    void OnPiece(const Piece& piece);

    const Shared<VideoWriter> writer_;
    const Callback<Result<std::string>> done_;
    const std::shared_ptr<Sound> sound_; // the thread's own
    Worker worker_;
};

} // namespace engine
