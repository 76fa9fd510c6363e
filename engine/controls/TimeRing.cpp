/*
 * Draws a ring filled by a value from 0 to 1, and during a run counts that value down by a clock.
 * Begin fixes the time of the end; PerFrame derives the value from what is left, so uneven frames
 * add no error.
 */
#include "engine/controls/TimeRing.h"

#include "engine/base/Type.h"
#include "engine/gfx/Paint.h"
#include "engine/scene/Clock.h"
#include "engine/ui/Theme.h"

namespace engine {

DESCRIBE(TimeRing, Visual, FIELDS(value_, width_, track_, end_), METHODS(SetValue, RunOut, Stop))

TimeRing::TimeRing() : width_(Theme::Current().lengths["time_ring.0"]) { SetTakesPointer(false); }

void TimeRing::Show(float value) {
    value = std::clamp(value, 0.0f, 1.0f);
    if (value == value_)
        return;
    value_ = value;
    SetDirty();
}

void TimeRing::SetValue(float value) {
    Stop();
    Show(value);
}

void TimeRing::Stop() { ends_ = 0; }

double TimeRing::Now() const { return restsWithGame_ ? Clock::Now() : Clock::SinceStart(); }

void TimeRing::RunOut(float seconds) {
    restsWithGame_ = false;
    Begin(seconds);
}
void TimeRing::RunOutInGame(float seconds) {
    restsWithGame_ = true;
    Begin(seconds);
}
void TimeRing::Begin(float seconds) {
    lasts_ = std::max(0.001f, seconds);
    // Now() reads the clock that restsWithGame_ picks, so the flag must be set before.
    ends_ = Now() + lasts_;
    Show(1);
}

void TimeRing::PerFrame() {
    if (!Runs())
        return;
    // With 0.75 of 3 seconds left, this shows 0.25.
    Show(float((ends_ - Now()) / lasts_));
    if (value_ > 0)
        return;
    // Stopped before it tells, so that a listener can begin the next run.
    Stop();
    Ref<TimeRing> self(this);
    ended();
    if (self)
        end_();
}

void TimeRing::Draw(Paint& paint) {
    PaintShape ring{.area = Area(), .colour = track_, .radii = Area().height / 2, .line = width_};
    if (track_.a > 0)
        paint.Add(ring);
    ring.colour = Colour();
    paint.AddFilled(ring, {.kind = PaintFill::Kind::Round, .amount = value_, .origin = 2});
}

} // namespace engine
