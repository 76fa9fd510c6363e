// BeforeOthers: what two friends do in a game before people of the server's own may, such as to come in and to choose a chair.
// The game's time stands still meanwhile, however slow one of them is:
//
//   BeforeOthers(two, "sit", "rate=2", [&] { // from then on it goes twice as fast
//       GoTo(tour, "spy-library");
//       ...
//   });
#pragma once

#include "tour/MakeTrouble.h"
#include "tour/Two.h"

inline void BeforeOthers(Two& two, const std::string& step, const std::string& pace,
                         const std::function<void()>& act) {
    if (two.isFirst) // with the pace: whoever comes in is told how long everything takes
        MakeTrouble("games", "break=1&" + pace);
    two.Meet("before they " + step);
    act();
    two.Meet("they " + step);
    if (two.isFirst)
        MakeTrouble("games", pace);
}
