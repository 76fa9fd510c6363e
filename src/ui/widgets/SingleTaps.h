// SingleTaps: for buttons that stay while the page behind them changes, and for pages that open at a tap on something in the
// world: the second of two quick taps isn't meant for what the first one has opened.
#pragma once

#include "engine/input/Pointers.h"

class SingleTaps {
public:
    bool Take() { // false: too quick
        const double now = Clock::SinceStart();
        return now - std::exchange(last_, now) > engine::Pointers::DoubleClickTime;
    }

private:
    double last_ = -1;
};
