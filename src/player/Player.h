// Player: the user's own avatar in a room.
#pragma once

class Player final : public Behaviour {
    DESCRIBED(Player)
};
