// TextStyle: how a text looks and what happens when it doesn't fit its box.
//
//   layout.SetStyle({.size = 48, .bold = true, .colour = ink, .across = TextStyle::Across::Centre,
//                    .overflow = TextStyle::Overflow::Dots, .lines = 2});
#pragma once

#include "engine/math/Colour.h"

#include <optional>

namespace engine {

struct TextStyle {
    enum class Across { Left, Centre, Right };
    enum class Down { Top, Middle, Bottom };
    // What doesn't fit the box runs out of it, is left out, or is left out with "…" in its place.
    enum class Overflow { RunOut, Cut, Dots };

    float size = 40;
    float lineHeight = 0; // from one baseline to the next; 0: 1.25 times the size
    bool bold = false;
    Colour colour = Colour::Black;
    std::optional<Colour> linkColour = {}; // none: as the text around

    Across across = Across::Left;
    Down down = Down::Top;
    bool wraps = true; // at the box's width
    Overflow overflow = Overflow::RunOut;
    int lines = 0; // at most so many; 0: as many as there are

    // Above 0: best fit. Shrinks size and line height together, down to this size, until the text
    // fits the box.
    float leastSize = 0;

    bool tags = true; // false: "<b>" is three letters

    bool operator==(const TextStyle&) const = default;
};

} // namespace engine
