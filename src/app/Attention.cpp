#include "app/Attention.h"

#include "engine/scene/Frame.h"

// A phone sleeps in the middle of the frame that brings the client back, whose clock was read before. So the world hears of it
// after the next one, which knows how long it took.
bool Attention::AfterFrame(bool isInBackground) {
    const bool cameBack = std::exchange(comesBack_, isAway_ && !isInBackground);
    if (isInBackground == isAway_ || (!isInBackground && !cameBack))
        return false;
    isAway_ = isInBackground;
    engine::TellPause(isAway_);
    engine::TellFocus(!isAway_);
    return isAway_;
}
