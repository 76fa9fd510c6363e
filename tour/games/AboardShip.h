// AboardShip: somebody who plays on the starship by taps, for walks of the tour:
//
//   AboardShip ship(tour, [&](double seconds) { tour.Wait(seconds); });
//   ship.GetReady(eSKIdentity::Gooder);
//   ship.PlayUntil([&] { return ship.Has(eSKEvent::EventRoundStart); }, 120, "the ship stays empty");
#pragma once

#include "games/spacewolf/SKTypes.h"
#include "tour/games/PlayerByTaps.h"

class AboardShip final : public PlayerByTaps {
public:
    AboardShip(Tour& tour, std::function<void(double)> live);

    void GetReady(eSKIdentity role);               // which they get when the game begins
    bool Has(eSKEvent topic, int round = 0) const; // happened, then or later
    bool IsOver() const;                           // all look at the result
    bool IsOut() const;

    void DoTask();      // one step of it; the last one is to tell the girl
    int TaskId() const; // 0 without one

    void Write(std::string_view text); // to all, before a game or in a meeting
    std::string suspect;               // in votes; "" for nobody

private:
    Event Newest() const override;
    void Answer() override;
    bool Vote();
    bool Teach();
};
