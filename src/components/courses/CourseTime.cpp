#include "components/courses/CourseTime.h"

#include "config/account/MainAccountData.h"

#include <cmath>

double CourseTime::Now() {
    auto account = MainAccountData::Instance();
    return account ? account->ExactServerTime() : Clock::SinceStart();
}

double CourseTime::UntilNext(double pause) {
    const double left = pause - std::fmod(Now(), pause);
    return left < pause / 2 ? left + pause : left; // the last time may have come a little early
}
