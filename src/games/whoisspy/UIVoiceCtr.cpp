/*
 * Keeps the latest loudness and passes it to the ring on the first child; a value given before
 * Created is shown once the ring is found.
 */
#include "games/whoisspy/UIVoiceCtr.h"

#include "engine/controls/TimeRing.h"

DESCRIBE(UIVoiceCtr, Behaviour)

void UIVoiceCtr::Created() {
    mSlider = ThisNode().Child(0)->Get<engine::TimeRing>();
    Refresh(value_);
}

void UIVoiceCtr::Refresh(float value) {
    value_ = value;
    if (mSlider)
        mSlider->SetValue(value);
}
