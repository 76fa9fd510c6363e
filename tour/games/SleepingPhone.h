// SleepingPhone: two friends play, and in the middle of it the second one's phone sleeps. Once it is awake, both must see the
// same, and the same time on their clocks:
//
//   SleepingPhone phone(tour, "spy-library");
//   ...
//   phone.Sleep("vote", SleepingPhone::Short,
//               [] { return SleepingPhone::Sight{"who sits where", SleepingPhone::SecondsIn({{"Time", "Left"}})}; });
#pragma once

#include "tour/Two.h"

#include <optional>

class SleepingPhone {
public:
    static constexpr double Short = 8, // seconds: the link lives on, as a rule
        Long = 25;                     // it is given up, and the game restored

    SleepingPhone(Tour& tour, const std::string& roomId);

    struct Sight {
        std::string facts;          // the same for both
        std::optional<int> seconds; // on the clock that shows, if any
    };
    // `when` names the picture, too.
    void Sleep(const std::string& when, double seconds, const std::function<Sight()>& look);
    void OnlySleep(const std::string& when, double seconds);
    void GoHome(); // out of the middle of the game

    // What the first one of these labels that shows says, as "0:24" or "Voting... 24 s".
    struct Place {
        std::string_view node, label; // below it
    };
    static std::optional<int> SecondsIn(std::initializer_list<Place> places);

    Two two;

private:
    static std::string Text(const Sight& sight);
    bool IsSame(const Sight& own, const std::string& others) const;

    Tour& tour_;
};
