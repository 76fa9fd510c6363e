// PlayerByTaps: somebody who plays a game of talks and votes by taps, for walks of the tour. AtTheFire and AboardShip know what
// each game asks.
#pragma once

#include <functional>
#include <set>
#include <string>

class Tour;

class PlayerByTaps {
public:
    // Answers what the page asks, one tap after the other. Each kind of event has its picture, once. Fails when nothing has
    // happened in the game for so many seconds.
    void PlayUntil(const std::function<bool()>& done, double seconds, const std::string& what);
    void Leave(); // in the middle of it

protected:
    // `page` is where the game's view stands, with a slash at its end.
    PlayerByTaps(Tour& tour, std::function<void(double)> live, std::string page)
        : tour_(tour), live_(std::move(live)), page_(std::move(page)) {}
    ~PlayerByTaps() = default;

    struct Event {
        const void* record = nullptr; // none before the game
        std::string topic;
    };
    virtual Event Newest() const = 0;
    virtual void Answer() = 0;

    static Ref<Node> There(std::string_view path); // none: nobody can see it
    static bool TapIf(std::string_view path);      // it is there
    void PictureOnce(const std::string& name);

    Tour& tour_;
    const std::function<void(double)> live_;

private:
    bool Look(); // whether something has happened

    const std::string page_;
    std::set<std::string> seen_;
    double since_ = 0; // the newest event
    const void* newest_ = nullptr;
};
