// SpringBones: lets hair, skirts and tails swing: chains of bones that lag behind the figure and swing
// back to the pose that the animation gives them.
//
//   SpringBones: {roots: [Hair_01], elasticity: 0.1, colliders: [Head, Spine_03]}
#pragma once

#include "engine/base/List.h"
#include "engine/scene/Behaviour.h"

namespace engine {

// What springs don't go through: a ball, or with a height a capsule along its node's y.
class SpringCollider final : public Behaviour {
    DESCRIBED(SpringCollider)
    Vector3 centre;
    float radius = 0.1f, height = 0;

    Vector3 PushOut(Vector3 place, float placeRadius) const;
};

class SpringBones final : public Behaviour {
    DESCRIBED(SpringBones)

    // Each with all below it. The first bone of a chain only turns.
    List<Ref<Node>> roots;
    List<Ref<SpringCollider>> colliders;

    // In each sixtieth of a second:
    float damping = 0.1f;    // the share of its speed that is lost
    float elasticity = 0.1f; // the share of the way back to its pose that it goes
    Vector3 gravity;         // how much faster it gets, in metres
    float stiffness = 0.1f;  // 0: may leave its pose by any angle, 1: not at all
    float inertia = 0;       // how much of the figure's own moves it shares at once
    float radius = 0;
    float tip = 0.5f; // how far the last bone reaches beyond itself, in lengths of the one before

    void Settle(); // hangs still in its pose, as after a jump to another place

protected:
    void Enabled() override;
    void Disabled() override;
    void FieldsChanged() override { links_.clear(); }

private:
    struct Link {
        Ref<Node> node;  // none for the tip of a chain
        int parent = -1; // none for a root
        int children = 0;
        Vector3 offset;             // from its parent, in the parent's space
        Quaternion rest, written{}; // its pose, and what this last made of it
        Vector3 place, before;
        Vector3 posed; // where the animation has it
    };
    void Find();
    void AddLink(const Ref<Node>& node, int parent);
    void ReadPose();
    void Swing(float steps);
    void Hold(Link& link, float length) const;
    void Show();
    void Solve();

    std::vector<Link> links_;
    Vector3 stood_; // this node, in the last frame
    float lastSteps_ = 1;
};

} // namespace engine
