#include "chat/heads/SpeechPlace.h"

#include <algorithm>

using engine::Rect;

static bool Touches(const std::vector<Rect>& others, const Rect& place) {
    return std::ranges::any_of(others, [&](const Rect& one) { return one.Overlaps(place); });
}

bool SpeechPlace::IsFree(const Rect& place) const {
    constexpr float Rounding = 0.5f;
    const Rect inside = place.Grown(-Rounding);
    return screen.Contains(inside.Low()) && screen.Contains(inside.High()) &&
           !Touches(parts, inside) && !Touches(nearer, inside);
}

// To their left, to their right or below them, whichever is the shortest way.
Rect SpeechPlace::BesideParts(Rect place) const {
    auto within = [](float low, float size, float from, float to) {
        return std::max(std::min(low, to - size), from);
    };
    place.x = within(place.x, place.width, screen.x, screen.Right());
    place.y = within(place.y, place.height, screen.y, screen.Top());
    for (const Rect& part : parts) {
        if (!part.Overlaps(place))
            continue;
        const Vector2 ways[] = {
            {part.x - place.Right(), 0}, {part.Right() - place.x, 0}, {0, part.y - place.Top()}};
        place = place.Moved(std::ranges::min(ways, {}, &Vector2::Length));
    }
    return place;
}

std::optional<Vector2> SpeechPlace::WayFor(const Rect& overHead) const {
    const Rect first = BesideParts(overHead);
    if (IsFree(first))
        return first.Low() - overHead.Low();
    std::vector<Rect> places;
    for (const Rect& other : nearer) {
        if (!other.Overlaps(first))
            continue;
        const float left = other.x - first.Right(), right = other.Right() - first.x;
        places.push_back(first.Moved({0, other.Top() - first.y}));
        places.push_back(first.Moved({-left < right ? left : right, 0}));
        places.push_back(first.Moved({-left < right ? right : left, 0}));
    }
    auto free = std::ranges::find_if(places, [&](const Rect& place) { return IsFree(place); });
    if (free == places.end()) // a panel may be there, too
        free = std::ranges::find_if(places, [&](Rect& place) {
            place = BesideParts(place);
            return IsFree(place);
        });
    if (free == places.end())
        return std::nullopt;
    return free->Low() - overHead.Low();
}
