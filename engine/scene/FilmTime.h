// FilmTime: while one is there, each frame counts as that long in game time, however long it took. So everything moves
// as it should in a film that is taken picture by picture.
#pragma once

#include "engine/base/PerWorld.h"

namespace engine {

class FilmTime {
public:
    explicit FilmTime(double seconds) { *step_ = seconds; }
    ~FilmTime() { *step_ = 0; }
    FilmTime(const FilmTime&) = delete;

    static double Step() { return *step_; } // 0 without one

private:
    static inline PerWorld<double> step_;
};

} // namespace engine
