// Footing: knows where the user's avatar last stood, and brings it back there when it falls out of the world. Games
// that do so themselves are sooner.
#pragma once

#include <deque>

namespace engine {
class RigidBody;
} // namespace engine
namespace Protos {
struct SyncUserPosition;
}

class Footing final : public Behaviour {
    DESCRIBED(Footing)

    // No ground, no water, nor anything else that would notice who falls into it. `passing` doesn't count.
    static bool IsNothingBelow(Vector3 place, const engine::RigidBody* passing = nullptr);
    // Neither into a table nor into the water beside the pier.
    static bool CanStepTo(Vector3 place, Vector3 from);
    // Puts whoever is in a leap where they come down, as far as it is near: on the ground, or up to their shoulders
    // in the water.
    static void Land(const Node& avatar, Protos::SyncUserPosition& record);

protected:
    void PerFrame() override;

private:
    std::deque<Vector3> stood_; // the last one last
    float sinceNoted_ = 0;
};
