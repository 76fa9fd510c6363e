// ContactShadow: soft shadows where a person touches the ground or a seat, by day and by night; without
// them people seem to hover. It stands on the node of the body:
//
//   body->Add<ContactShadow>();
#pragma once

#include "engine/animation/Figure.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/Physics.h"

namespace engine {

class ContactShadow final : public Behaviour {
    DESCRIBED(ContactShadow)
    int groundLayers = Physics::RayLayers;

protected:
    void Created() override;
    void Enabled() override;
    void LateFrame() override;
    void Disabled() override;

private:
    // Below one bone. The higher that is, the fainter.
    struct Spot {
        Ref<Node> bone;
        Ref<MeshRenderer> shown;
        float radius, reach, strength;
        Vector3 place{}, lies{}; // of the bone and the shadow, when that was put there

        // The ground, as somebody saw it when the bone was there. It goes on for some steps around.
        Vector3 seenFrom{};
        float height = 0; // of the body
        std::optional<PhysicsHit> ground{};
        int age = 0; // frames; 0: nobody has looked yet
    };
    void Follow(Spot& spot) const;
    bool Knows(const Spot& spot, Vector3 bone) const;

    std::vector<Spot> spots_;
};

} // namespace engine
