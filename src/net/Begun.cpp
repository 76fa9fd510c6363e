#include "net/Begun.h"

#include "config/account/MainAccountData.h"
#include "net/ServerDay.h"
#include "net/socket/AChannel.h"

#include <algorithm>
#include <cmath>

Begun Begun::AsTold() {
    // At most as long ago as the last frame, as older messages are read by now: a server that waits for answers may
    // send one late.
    const double slept = Clock::RealFrameTime();
    return Ago(std::min(Network::AChannel::Age(), slept));
}

// The time by the clock of game servers' stamps, once it is known.
static double EventsNow() {
    auto account = MainAccountData::Instance();
    return ServerDay::Time().value_or(account ? account->ExactServerTime() : 0);
}

Begun Begun::At(std::int64_t time) {
    constexpr std::int64_t Milliseconds = 1'000'000'000'000; // from here on
    constexpr double Longest = 3600;                         // no step of a game takes that long
    const double began = time < Milliseconds ? double(time) + 0.5 // in the middle of that second
                                             : double(time) / 1000;
    const double since = EventsNow() - began;
    return Ago(since > 0 && since < Longest ? since : 0);
}

int Begun::Left(int lasts) const {
    constexpr double Jitter = 0.01; // of the clock
    return std::clamp(int(std::ceil(lasts - Since() - Jitter)), 0, std::max(lasts, 0));
}

unsigned Begun::StillLeft(unsigned told, std::int64_t event) {
    const double slept = Clock::RealFrameTime();
    const int left = Ago(std::min(At(event).Since(), slept)).Left(int(told));
    return told > 0 ? unsigned(std::max(left, 1)) : 0; // at least 1, as the server ends it
}
