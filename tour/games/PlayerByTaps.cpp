/*
 * Plays by turns of half a second: let time pass, look for a new event, let the derived class
 * answer by taps. PlayUntil repeats this until its condition holds, and gives up when the game has
 * been quiet for too long.
 */
#include "tour/games/PlayerByTaps.h"

#include "engine/input/Touch.h"
#include "tour/Tour.h"

void PlayerByTaps::PlayUntil(const std::function<bool()>& done, double seconds,
                             const std::string& what) {
    constexpr double longest = 1200; // otherwise one game follows the other for ever
    double quiet = 0;
    for (double passed = 0; !done(); passed += 0.5) {
        if (quiet > seconds || passed > longest)
            throw Error(what);
        live_(0.5);
        // With 200 seconds allowed, the 401st quiet look in a row makes it fail.
        quiet = Look() ? 0 : quiet + 0.5;
        Answer();
    }
}

bool PlayerByTaps::Look() {
    const Event event = Newest();
    // Only the address is compared, so a new event needs a record of its own.
    const bool isNew = event.record != newest_;
    if (isNew) {
        newest_ = event.record;
        since_ = Clock::SinceStart();
    }
    // An event replaced sooner than this gets no picture, and its topic may still have one later.
    constexpr double staged = 1.5;
    if (event.record && Clock::SinceStart() > since_ + staged)
        PictureOnce(event.topic);
    return isNew;
}

void PlayerByTaps::PictureOnce(const std::string& name) {
    if (seen_.insert(name).second)
        tour_.Snap(name);
}

void PlayerByTaps::Leave() {
    tour_.Tap(page_ + "backBtn");
    live_(0.5);
    tour_.Snap("leaves");
    tour_.Tap("UGUI/UILayerPop/LeaveGame/Box/Buttons/Leave");
    tour_.Arrive("UIHome11");
}

Ref<Node> PlayerByTaps::There(std::string_view path) {
    auto node = Node::FindInWorld(path);
    return node && node->IsActive() ? node : nullptr;
}

bool PlayerByTaps::TapIf(std::string_view path) {
    auto node = There(path);
    return node && engine::Touch::Tap(node).has_value();
}
