// FireGuests: eleven others at the wolves' fire, for walks of the tour. They answer at once and as they are told, so a game is
// short, and the same each time:
//
//   FireGuests guests(5); // leaves that seat to the user
//   guests.prey = {12, 9};
//   guests.Sit();
//   guests.Play(); // again and again
//
// Wolves sit first, then the witch, the seer, the idiot and four plain villagers.
#pragma once

#include "games/werewolf/LRSTypes.h"

namespace Network {
enum class Opcode;
}
class Guest;

class FireGuests {
public:
    explicit FireGuests(int freeSeat);
    ~FireGuests(); // they leave the fire

    void Sit();
    void Play(); // answers what they were asked since

    List<int> prey;     // seats: the wolves' of each night,
    int poisoned = 0;   // the witch's of the first one,
    std::string exiled; // and whom all send away by day

private:
    struct One {
        Ref<Guest> guest;
        int seat;
        eLRSIdentity card;
    };
    void Hear(const One& one, Network::Opcode id, const std::string& body);
    std::string At(int seat) const;

    std::vector<One> all_;
};
