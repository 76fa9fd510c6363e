// Where something said over a head can be read: beside the parts of the page, and not over what somebody nearer says.
#pragma once

#include "engine/math/Rect.h"

#include <optional>
#include <vector>

struct SpeechPlace {
    engine::Rect screen;
    std::vector<engine::Rect> parts{}, nearer{};

    // The way there from over the head; none when there is no room.
    std::optional<Vector2> WayFor(const engine::Rect& overHead) const;

private:
    bool IsBesideParts(const engine::Rect& place) const;
    bool IsFree(const engine::Rect& place) const;
    engine::Rect BesideParts(engine::Rect place) const;
};
