/*
 * Logs the time at the first fixed step that comes `interval` seconds or more after the last line.
 */
#include "devtools/panels/TestTimer.h"

DESCRIBE(TestTimer, Behaviour, FIELDS(interval))

void TestTimer::Created() { Log::Info("TestTimer Start : " + ToText(float(Clock::SinceStart()))); }

void TestTimer::FixedStep() {
    if (Clock::SinceStart() - t < interval)
        return;
    t = Clock::SinceStart();
    Log::Info("TestTimer Update : " + ToText(float(t)));
}
