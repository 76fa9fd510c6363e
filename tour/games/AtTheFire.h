// AtTheFire: somebody who plays werewolves by taps, for walks of the tour:
//
//   AtTheFire fire(tour, [&](double seconds) { tour.Wait(seconds); });
//   fire.SitDown(5, eLRSIdentity::Witch_nvwu);
//   fire.PlayUntil([] { return ...; }, 200, "the night has no end");
#pragma once

#include "games/werewolf/LRSTypes.h"
#include "tour/games/PlayerByTaps.h"

class LRSUser;

class AtTheFire final : public PlayerByTaps {
public:
    AtTheFire(Tour& tour, std::function<void(double)> live);

    void SitDown(int seat, eLRSIdentity card);      // with that card when the game begins
    bool Has(eLRSEvent topic, int round = 1) const; // happened

    std::function<bool(const LRSUser&)> prefers = [](const LRSUser&) { return false; };
    bool poisons = false; // the witch, before she saves anybody

private:
    Event Newest() const override;
    void Answer() override;
    bool Choose();
};
