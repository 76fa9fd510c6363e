/*
 * Works out which buttons show from two sets of bits: what each token holds and what the present
 * room lacks. Both are kept per world, and a change to either dispatches Changed, so that
 * listeners can ask Shows again.
 */
#include "ui/stack/RoomButtons.h"

#include "engine/base/Ending.h"
#include "engine/scene/Frame.h"

#include <algorithm>

namespace {
struct World {
    std::map<const RoomButtons*, int> holders;
    int lacking = 0;
};
PerWorld<World> world;
} // namespace

void RoomButtons::Hold(int which) {
    if (engine::IsEverythingEnding())
        return;
    auto& holders = world->holders;
    const auto found = holders.find(this);
    // A token without an entry counts as holding 0. So when `which` is 0 further down, `found` is
    // a real entry and may be erased.
    if ((found == holders.end() ? 0 : found->second) == which)
        return;
    if (which)
        holders[this] = which;
    else
        holders.erase(found);
    engine::Guarded("the room's buttons",
                    [] { Watcher::Dispatch(Changed); }); // guarded: the holder may be ending
}

// One holder is enough to hide a button: after Hold(Moves), which is 2 | 4 = 6, Wheel (4) is
// hidden while Bag (1) still shows.
bool RoomButtons::Shows(Which one) {
    return !(world->lacking & one) && std::ranges::none_of(world->holders, [=](const auto& holder) {
        return holder.second & one;
    });
}

void RoomButtons::Lack(int which) {
    world->lacking = which;
    Watcher::Dispatch(Changed);
}
