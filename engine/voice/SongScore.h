// SongScore: how well somebody sings a song, from 0 to 100 for each of its lines.
//
//   SongScore score(notes);
//   score.Sing(player->Position(), finder.Note()); // every now and then
#pragma once

#include <vector>

namespace engine {

struct SongNote {
    int begin = 0, duration = 0, value = 0; // in milliseconds; 60 is the middle C
};

class SongScore {
public:
    explicit SongScore(std::vector<SongNote> notes); // in their order; a new line follows a breath

    void Sing(long position, float note); // 0: nothing

    int Previous() const; // the line sung last
    int Average() const;  // of the lines begun
    int Total() const;    // the sum of all lines

private:
    struct Line {
        long end = 0;
        float hits = 0;
        int tries = 0;
        int Score() const;
    };
    float Fit(long position, float note) const;

    std::vector<SongNote> notes_;
    std::vector<Line> lines_;
    long position_ = 0;
};

} // namespace engine
