// AtTheFire: somebody who plays werewolves by taps, for walks of the tour:
//
//   AtTheFire fire(tour, [&](double seconds) { tour.Wait(seconds); });
//   fire.SitDown(5, eLRSIdentity::Witch_nvwu);
//   fire.PlayUntil([] { return ...; }, 200, "the night has no end");
#pragma once

#include "games/werewolf/LRSTypes.h"

#include <functional>
#include <set>
#include <string>

class LRSUser;
class Tour;

class AtTheFire {
public:
    AtTheFire(Tour& tour, std::function<void(double)> live) : tour_(tour), live_(std::move(live)) {}

    void SitDown(int seat, eLRSIdentity card); // with that card when the game begins
    // Answers what the page asks, one tap after the other. Each kind of event has its picture, once.
    void PlayUntil(const std::function<bool()>& done, double seconds, const std::string& what);
    void Leave();                                   // in the middle of it
    bool Has(eLRSEvent topic, int round = 1) const; // happened

    std::function<bool(const LRSUser&)> prefers = [](const LRSUser&) { return false; };
    bool poisons = false; // the witch, before she saves anybody

private:
    void Answer();
    bool TapIf(std::string_view node); // it is there
    bool Choose();
    void TakePicture();

    Tour& tour_;
    std::function<void(double)> live_;
    std::set<std::string> seen_;
    double since_ = 0; // the newest event
    const void* newest_ = nullptr;
};
