// AboardShip: somebody who plays on the starship by taps, for walks of the tour:
//
//   AboardShip ship(tour, [&](double seconds) { tour.Wait(seconds); });
//   ship.GetReady(eSKIdentity::Gooder);
//   ship.PlayUntil([&] { return ship.Has(eSKEvent::EventRoundStart); }, 120, "the ship stays empty");
#pragma once

#include "games/spacewolf/SKTypes.h"

#include <functional>
#include <set>
#include <string>

class Tour;

class AboardShip {
public:
    AboardShip(Tour& tour, std::function<void(double)> live)
        : tour_(tour), live_(std::move(live)) {}

    void GetReady(eSKIdentity role); // which they get when the game begins
    // Answers what the page asks, one tap after the other. Each kind of event has its picture, once.
    void PlayUntil(const std::function<bool()>& done, double seconds, const std::string& what);
    void Leave();                                  // in the middle of it
    bool Has(eSKEvent topic, int round = 0) const; // happened, then or later
    bool IsOver() const;                           // all look at the result
    bool IsOut() const;

    void DoTask();      // one step of it; the last one is to tell the girl
    int TaskId() const; // 0 without one

    void Write(std::string_view text); // to all, before a game or in a meeting
    std::string suspect;               // in votes; "" for nobody

private:
    void Answer();
    bool Vote();
    bool Teach();
    bool TapIf(std::string_view path); // it is there
    void TakePicture();

    Tour& tour_;
    std::function<void(double)> live_;
    std::set<std::string> seen_;
    double since_ = 0; // the newest event
    const void* newest_ = nullptr;
};
