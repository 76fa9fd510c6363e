#include "net/ServerDay.h"

#include "core/util/DateTime.h"

#include <algorithm>
#include <cmath>

namespace {
struct Told {
    std::optional<double> asked; // when, if there is no answer yet
    bool isHeard = false;        // by heartbeats, which go on
    // By how much the server's clock is ahead of the client's: as Now() counts at `since`, and as it really is.
    double ahead = 0, goal = 0;
    double since = 0;   // when `ahead` began to go there
    double step = 0;    // by which the next answer changes the goal
    bool isLow = false; // the last answer said that the client's time is too low

    double Ahead() const { // goes to the goal slowly, so that nothing that moves by it jumps
        constexpr double Part = 0.1; // of the time that passes
        double way = Part * (Clock::SinceStart() - since);
        return ahead + std::clamp(goal - ahead, -way, way);
    }
};
} // namespace
static PerWorld<Told> told;

// The zone of the first day of 1970, so that all clients of a zone agree, even those that don't change their clocks in
// summer.
int ServerDay::Zone() {
    return int(std::chrono::floor<std::chrono::seconds>(LocalTime(0)).time_since_epoch().count());
}

double ServerDay::Now() {
    double time = Clock::SinceStart() + told->Ahead() + Zone();
    return time - std::floor(time / Length) * Length;
}

std::optional<double> ServerDay::Time() {
    if (!told->isHeard)
        return std::nullopt;
    return Clock::SinceStart() + told->goal;
}

void ServerDay::Begin(std::uint64_t time) {
    if (!told->isHeard)
        told->ahead = told->goal = double(time) - Clock::SinceStart();
}

double ServerDay::NextQuestion(double seconds) {
    if (!told->isHeard)
        return seconds;
    double time = Clock::SinceStart() + seconds + told->goal;
    return seconds + std::round(time) - time;
}

void ServerDay::Ask() {
    if (!told->asked) // of several open questions, an answer counts for the earliest
        told->asked = Clock::SinceStart();
}

// The question is sent when a second should just begin at the server. If it has begun by then, the client's time is too
// low, else too high. The correction shrinks each time, and grows again if several answers say the same.
void ServerDay::Hear(std::uint64_t nowTime) {
    constexpr double Least = 0.01, Most = 0.25, Late = 0.5, Wrong = 5; // seconds
    const double now = Clock::SinceStart(), heard = double(nowTime);
    const double asked = std::exchange(told->asked, {}).value_or(now);
    if (nowTime == 0)
        return;
    const double least = heard - now, most = heard + 1 - asked; // sure, however late it comes
    const double before = told->Ahead();
    if (!std::exchange(told->isHeard, true) || told->goal < least - Late ||
        told->goal > most + Late) {
        told->goal = (least + most) / 2;
        told->step = Most;
    } else if (now - asked < Late) {
        bool isLow = heard >= std::round((asked + now) / 2 + told->goal);
        bool isSame = std::exchange(told->isLow, isLow) == isLow;
        told->goal += isLow ? told->step : -told->step;
        told->step = std::clamp(told->step * (isSame ? 1.5 : 0.5), Least, Most);
    }
    told->goal = std::clamp(told->goal, least, most);
    told->ahead = std::abs(told->goal - before) > Wrong ? told->goal : before;
    told->since = now;
}
