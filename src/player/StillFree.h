// StillFree: whether the user is where they were when it was made, and has their hands free. Before a server answers,
// they may have left the room, sat down or driven off.
//
//   Ask(potion, [still = StillFree(), potion] {
//       if (still())
//           Drink(potion);
//   });
#pragma once

#include "player/PlayerController.h"

class StillFree {
public:
    bool operator()() const;

private:
    Ref<Player> player_ = OwnPlayer();
};
