// ServerDay: the time of day by which buses, trains, big wheels and people who live in a room go. The server says what
// time it is, and the device's zone which hour of the day: timetables are in local time.
//
// The server tells whole seconds only. Each heartbeat asks at the moment in which a second should begin there, and the
// answer says whether it has: after some of them the time is right to a small part of a second.
#pragma once

class ServerDay {
public:
    static constexpr int Length = 24 * 60 * 60;

    static double Now(); // seconds since midnight; goes on smoothly between what is heard
    static int Zone();   // by which the device is ahead of UTC, without summer time
    // Since 1970, as exactly as it is known; none before a heartbeat.
    static std::optional<double> Time();

    // When to ask again, if it is to be in about so many.
    static double NextQuestion(double seconds);
    static void Ask();                       // with each heartbeat
    static void Hear(std::uint64_t nowTime); // what it is answered; 0: nothing
    static void Begin(std::uint64_t time);   // as long as no heartbeat came
};
