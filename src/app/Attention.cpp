/*
 * Acts only when the state changes: a long absence is told and saved once, in its first frame, not
 * in each.
 */
#include "app/Attention.h"

#include "engine/files/Preferences.h"
#include "engine/scene/Frame.h"

bool Attention::AfterFrame(bool isInBackground) {
    if (std::exchange(isAway_, isInBackground) == isInBackground)
        return false;
    engine::TellPause(isAway_);
    engine::TellFocus(!isAway_);
    if (isAway_)
        (void)engine::Preferences::Default().Save(); // there may be no next frame
    return isAway_;
}
