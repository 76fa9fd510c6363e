/*
 * Looks for a spot on the screen where a rectangle covers neither the page's parts nor what is
 * said nearer. WayFor first moves the wish beside the parts, then tries to step past the nearer
 * ones, and answers with the shift from the original place. Nothing is stored on the way, so the
 * result depends on the three fields and the argument alone.
 */
#include "chat/heads/SpeechPlace.h"

#include <algorithm>
#include <limits>

using engine::Rect;

static bool Touches(const std::vector<Rect>& others, const Rect& place) {
    return std::ranges::any_of(others, [&](const Rect& one) { return one.Overlaps(place); });
}

constexpr float Rounding = 0.5f;

bool SpeechPlace::IsBesideParts(const Rect& place) const {
    // Candidates are set edge to edge with parts, so a rounding error would count as an overlap
    // without this margin.
    const Rect inside = place.Grown(-Rounding);
    return screen.Contains(inside.Low()) && screen.Contains(inside.High()) &&
           !Touches(parts, inside);
}
bool SpeechPlace::IsFree(const Rect& place) const {
    return IsBesideParts(place) && !Touches(nearer, place.Grown(-Rounding));
}

// To their left, to their right or below them, whichever is the shortest way that doesn't end behind another one.
Rect SpeechPlace::BesideParts(Rect place) const {
    auto within = [](float low, float size, float from, float to) {
        // In a range of 0 to 100, a size of 30 at 90 moves to 70. A size of 120 starts at 0, as
        // the low edge wins.
        return std::max(std::min(low, to - size), from);
    };
    place.x = within(place.x, place.width, screen.x, screen.Right());
    place.y = within(place.y, place.height, screen.y, screen.Top());
    if (IsBesideParts(place))
        return place;
    // Trying each column with each row also finds corners formed by two different parts.
    std::vector<float> columns = {place.x}, rows = {place.y};
    for (const Rect& part : parts) {
        columns.push_back(part.x - place.width);
        columns.push_back(part.Right());
        if (part.y - place.height < place.y)
            rows.push_back(part.y - place.height);
    }
    Rect nearest = place;
    float shortest = std::numeric_limits<float>::max();
    for (float x : columns)
        for (float y : rows) {
            const Rect other{x, y, place.width, place.height};
            const float way = (other.Low() - place.Low()).Length();
            if (way < shortest && IsBesideParts(other)) {
                nearest = other;
                shortest = way;
            }
        }
    // If nothing fits, this is still the place moved into the screen; WayFor checks it again.
    return nearest;
}

std::optional<Vector2> SpeechPlace::WayFor(const Rect& overHead) const {
    const Rect first = BesideParts(overHead);
    if (IsFree(first))
        return first.Low() - overHead.Low();
    std::vector<Rect> places;
    for (const Rect& other : nearer) {
        if (!other.Overlaps(first))
            continue;
        // With the other from 100 to 200 and this one from 150 to 210, left is -110 and right is
        // 50, so right is tried first. Going above comes before both.
        const float left = other.x - first.Right(), right = other.Right() - first.x;
        places.push_back(first.Moved({0, other.Top() - first.y}));
        places.push_back(first.Moved({-left < right ? left : right, 0}));
        places.push_back(first.Moved({-left < right ? right : left, 0}));
    }
    auto free = std::ranges::find_if(places, [&](const Rect& place) { return IsFree(place); });
    if (free == places.end()) // a panel may be there, too
        free = std::ranges::find_if(places, [&](Rect& place) {
            // Written back through the reference, so the result below uses the corrected place.
            place = BesideParts(place);
            return IsFree(place);
        });
    if (free == places.end())
        return std::nullopt;
    return free->Low() - overHead.Low();
}
