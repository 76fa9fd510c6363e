// Trail: for walks that go deep and come back. It notes what is open before each step; then the way back in sight, or the
// phone's key, must lead through the same places.
//
//   trail.Go([&] { tour.Tap("Author"); });
//   trail.GoBack(Trail::Key);
#pragma once

#include "tour/Tour.h"

class Trail {
public:
    explicit Trail(Tour& tour) : tour_(tour) {}

    void Go(const std::function<void()>& step); // waits until something else is open
    enum Way { Button, Key };
    void GoBack(Way way, std::size_t steps = 100); // all the way

private:
    Tour& tour_;
    std::vector<std::string> left_;
};
