// GradeSystemUi: how well each line of a song was sung: a word for a moment, with how many were as good in a row. It keeps
// count for the results. Its template is UI/MusicSong/Grade.
//
//   grades->Follow(words);
#pragma once

#include "games/framework/StepTimer.h"

#include <array>

namespace engine {
class Label;
}
class ReadKRCFile;

class GradeSystemUi final : public Behaviour {
    DESCRIBED(GradeSystemUi)
    enum Grade { Miss, Good, Great, Perfect, Grades };

    void Follow(const Ref<ReadKRCFile>& words); // grades how these lines are sung
    void Enter();                               // somebody begins to sing
    void Exit();                                // they have ended, and all is forgotten
    void GetScore(const int& score);            // 0 to 100, of one line

    const std::array<int, Grades>& Counts() const { return counts_; } // of the lines
    std::vector<int> sorceTotal;                                      // the score of each line

private:
    void Hide();

    Ref<ReadKRCFile> readKRCFile;
    Ref<engine::Label> Word, Times;
    std::array<int, Grades> counts_{};
    Grade last_ = Miss;
    int streak_ = 0;
    StepTimer shows_;
};
