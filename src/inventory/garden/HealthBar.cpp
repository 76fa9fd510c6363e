/*
 * Fills the bar by the share used up: 3 left of 12 gives 0.75.
 */
#include "inventory/garden/HealthBar.h"

#include "engine/controls/Progress.h"

DESCRIBE(HealthBar, FollowBar, FIELDS(mbar))

void HealthBar::SetValue(float curvalue, float countsize) {
    if (mbar && countsize > 0)
        mbar->SetValueAtOnce(std::clamp(1 - curvalue / countsize, 0.f, 1.f));
}
