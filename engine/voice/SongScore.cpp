#include "engine/voice/SongScore.h"

#include <algorithm>
#include <cmath>

namespace engine {

SongScore::SongScore(std::vector<SongNote> notes) : notes_(std::move(notes)) {
    constexpr long breath = 150;
    for (const SongNote& note : notes_) {
        if (lines_.empty() || note.begin - lines_.back().end > breath)
            lines_.emplace_back();
        lines_.back().end = note.begin + note.duration;
    }
}

int SongScore::Line::Score() const {
    return tries == 0 ? 0 : int(std::lround(100 * hits / float(tries)));
}

// In any octave. Half a tone beside it is still half right.
float SongScore::Fit(long position, float note) const {
    float best = -1; // nothing is to be sung here
    for (const SongNote& wanted : notes_) {
        if (position < wanted.begin || position >= wanted.begin + wanted.duration)
            continue;
        float beside = std::abs(std::remainder(note - float(wanted.value), 12.f));
        best = std::max(best, note == 0 ? 0 : std::clamp(1.75f - beside, 0.f, 1.f));
    }
    return best;
}

// What is heard now was sung to what played a moment ago, so nothing counts at the very start of a line.
void SongScore::Sing(long position, float note) {
    constexpr long late = 80;
    position_ = position;
    auto line = std::ranges::find_if(lines_, [&](const Line& l) { return position < l.end; });
    float now = Fit(position, note), before = Fit(position - late, note);
    if (now < 0 || before < 0 || line == lines_.end())
        return;
    line->hits += std::max({now, before, Fit(position - 2 * late, note)});
    ++line->tries;
}

int SongScore::Previous() const {
    int score = 0;
    for (const Line& line : lines_)
        if (line.end <= position_)
            score = line.Score();
    return score;
}
int SongScore::Total() const {
    int sum = 0;
    for (const Line& line : lines_)
        sum += line.Score();
    return sum;
}
int SongScore::Average() const {
    auto begun = std::ranges::count_if(lines_, [](const Line& line) { return line.tries > 0; });
    return begun == 0 ? 0 : int(Total() / begun);
}

} // namespace engine
