// Words: what stands on the screen for somebody to read, and where a finger would tap it.
#pragma once

#include "engine/math/Vector.h"

#include <string>
#include <vector>

struct Words {
    std::string text;       // in one line, without tags
    engine::Vector2 middle; // in pixels of the screen, from its lower left corner
    bool isOpen; // to taps, which would else go to something in front, such as a dialog's shade

    // From the top to the bottom. Without what is faded out, cut off or behind other pages.
    static std::vector<Words> OnScreen();
    static std::string OfToast(); // "" while none shows
};
