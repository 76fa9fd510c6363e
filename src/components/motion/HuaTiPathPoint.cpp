/*
 * Starts a ride when the user's own avatar touches a marker near the top of a slide, and finds the
 * marker of another slide that overlaps this one, by which HuaTi joins slides.
 */
#include "components/motion/HuaTiPathPoint.h"

#include "components/motion/HuaTi.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "player/PlayerController.h"

DESCRIBE(HuaTiPathPoint, Behaviour)

void HuaTiPathPoint::OnTriggerEnter(const Ref<engine::Collider>& other) {
    auto player = OwnPlayer();
    auto slide = ThisNode().Parent() ? ThisNode().Parent()->Get<HuaTi>() : nullptr;
    // `player` is tested by itself: without it, a collider with no Player would match a missing
    // avatar, null against null.
    if (slide && CanStart() && player && other->Get<Player>() == player)
        slide->Ride(this);
}

Ref<HuaTiPathPoint> HuaTiPathPoint::FindNext() const {
    auto box = Get<engine::BoxCollider>();
    if (!box)
        return {};
    const Node& node = ThisNode();
    // Searches the marker's own box in world space, with its size scaled and halved. Markers under
    // the same parent, this one among them, are passed over.
    for (const auto& other : engine::Physics::FindInBox(
             node.PointToWorld(box->Centre()), node.Scale() * box->Size() / 2, node.Rotation()))
        if (auto marker = other->Get<HuaTiPathPoint>();
            marker && marker->ThisNode().Parent() != node.Parent())
            return marker;
    return {};
}
