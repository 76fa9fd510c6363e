// GObjRayCheckComponent: feels what stands before, below and around the user's avatar, and tells the components
// of placed objects that they are touched. PlayerGameComponentManager has it do so in each frame.
#pragma once

#include "engine/physics/Physics.h"

class GObjRayCheckComponent final : public Record {
public:
    enum Style { Rays, Capsule }; // a capsule also feels what is behind

    explicit GObjRayCheckComponent(const Ref<Node>& caller) : caller(caller) {}
    void SetCheckStyle(int style) { checkstyle = style; }
    void Loop() { CheckCollider(caller->Position()); }
    void CheckCollider(Vector3 position);
    void LetGo();        // of what it touches
    void FeelWhileLed(); // by somebody's hand, say

    bool life = true;

private:
    using Hit = std::optional<engine::PhysicsHit>;

    Hit Feel(float height, Vector3 way, float length,
             engine::Triggers triggers = engine::Triggers::Hit) const;
    engine::Physics::Colliders Around() const;
    void CheckRays();
    void CheckCapsule();
    void Lean();
    void Touch(const Hit& hit);
    void TellLeft(const Ref<engine::Collider>& left);
    void WatchFall();

    Ref<Node> caller;
    int checkstyle = Rays;
    Vector3 curcheckpos;
    Ref<engine::Collider> curtriggercollider; // what it touches
    Ref<engine::Collider> leansOn_;           // something solid in front, such as a door
    engine::Physics::Colliders oldtriggercapcolliders;
    bool keepland = false; // it falls out of the world
};
