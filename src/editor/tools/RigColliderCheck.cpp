/*
 * Tests each frame whether the edited thing's box cuts into another placed thing, and calls
 * TriggerCb only when the answer changes. Created keeps the size without its scale, so that
 * Overlaps can follow later scaling.
 */
#include "editor/tools/RigColliderCheck.h"

#include "building/BuildObject.h"
#include "engine/physics/Physics.h"
#include "proto/records/ItemData.h"
#include "scene/ColliderMain.h"
#include "scene/document/ElementData.h"

DESCRIBE(RigColliderCheck, Behaviour)

void RigColliderCheck::Created() {
    // Only x is used, so the scale is taken as equal on all axes. A size of 2 at scale 2 is kept
    // as 1; at scale 3 the half is 1.5, less the slack 1.44.
    size_ = Get<BuildObject>()->OwnSize() / ThisNode().LocalScale().x;
}

// Its own colliders are off while it is edited. What only leans on it isn't in it.
bool RigColliderCheck::Overlaps() const {
    constexpr float slack = 0.06f;
    const auto build = Get<BuildObject>();
    Vector3 half = size_ * (ThisNode().LocalScale().x / 2) - Vector3::One * slack;
    // A thing 0.1 thick would come to 0.05 - 0.06, below zero.
    half = {std::max(half.x, 0.01f), std::max(half.y, 0.01f), std::max(half.z, 0.01f)};
    for (const auto& collider :
         engine::Physics::FindInBox(build->GetCenterBound().Centre(), half, ThisNode().Rotation(),
                                    engine::Layers::Mask({"build"}), engine::Triggers::Skip)) {
        auto other = ColliderMain::GetMGobj(collider).As<BuildObject>();
        auto entry = other && other->mbuildata ? other->mbuildata->elementData : nullptr;
        // Floors don't count, and flat things are only compared with flat ones.
        if (entry && !entry->isfloor() && &other->ThisNode() != &ThisNode() &&
            other->IsFlat() == build->IsFlat())
            return true;
    }
    return false;
}

void RigColliderCheck::LateFrame() {
    bool overlaps = Overlaps();
    if (overlaps != std::exchange(triggerenter, overlaps))
        TriggerCb(overlaps);
}
