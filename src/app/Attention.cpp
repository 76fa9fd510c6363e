#include "app/Attention.h"

#include "engine/scene/Frame.h"

bool Attention::AfterFrame(bool isInBackground) {
    if (std::exchange(isAway_, isInBackground) == isInBackground)
        return false;
    engine::TellPause(isAway_);
    engine::TellFocus(!isAway_);
    return isAway_;
}
