// BallRig: the balls of somebody who plays basketball. They belong to the avatar and move as its clips do.
#pragma once

class RoleBase;
namespace engine {
class Animator;
}

struct BallRig {
    Ref<engine::Animator> animator; // moves the one in the hands
    Ref<Node> held, floor; // the second lies there while the first would be below the ground

    // Made when it has none yet; empty without an animator.
    static BallRig Of(const RoleBase& avatar);
    void Play(const char* state, float from = 0) const;
};
