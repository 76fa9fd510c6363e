// RoleHeadLookAt: turns an avatar's head and eyes to something, gently, and lets it pass the time with small
// moves. It stands beside the animator.
#pragma once

namespace engine {
class Animator;
}

class RoleHeadLookAt final : public Behaviour {
    DESCRIBED(RoleHeadLookAt)

    void SetTarget(const Ref<Node>& target); // none: straight on
    void StandOn(const Node& stage);         // where people look at the user
    void SetOffset(Vector3 offset);          // beside straight on; zero for that itself
    void SetCanChangeAni(bool on);           // the small moves, the first one at once
    void ChangeAnime();                      // another one, now

    float weight = 0; // how much it looks there; fades by itself
    float headWeight = 0.7f, eyeWeight = 1;
    float clampWeight = 0.6f; // 1 looks only straight ahead
    float interval = 5;       // seconds between two moves

protected:
    void Created() override;
    void PerFrame() override;
    void Disabled() override;

private:
    Vector3 Ahead() const;
    bool SeesTarget() const;
    void Solve(int layer);
    void LookAhead(); // with the eyes

    Ref<engine::Animator> animator;
    Ref<Node> target;
    Vector3 offset;
    bool isLooking = false, isOnStage = false;
    Vector3 localTarget; // follows the target
    bool canChangeAni = false;
    double curTime = 0; // since when the last move
    struct Eye {
        Ref<Node> bone;
        Quaternion ahead;
    };
    std::vector<Eye> turned_;
};
