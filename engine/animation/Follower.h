// Follower: goes after another node as if it hung from it by a spring.
//
//   /Weight: {Follower: {target: ../Hook, damping: 0.1}}
#pragma once

#include "engine/base/Callback.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class Follower final : public Behaviour {
    DESCRIBED(Follower)

    Ref<Node> target;
    float pace = 1.6f;    // swings a second
    float damping = 0.1f; // 0 swings for ever, 1 comes straight to rest
    void Reset();         // is where it should be, at rest

    Listeners<Vector3> moved; // its place in its parent

protected:
    void LateFrame() override;

private:
    Vector3 speed_;
};

} // namespace engine
