/*
 * Hides the renderers that a box cast hits and remembers them in collideredObjects, so that the
 * next update or the end of this behaviour can show them again.
 */
#include "player/CollisionHanding.h"

#include "engine/draw/Renderer.h"
#include "engine/physics/Physics.h"

DESCRIBE(CollisionHanding, Behaviour)

void CollisionHanding::SetMaterialsColor(const Ref<engine::Renderer>& r, bool isClear) {
    if (r)
        r->SetEnabled(!isClear);
}

void CollisionHanding::update(Vector3 orign, Vector3 dir, Quaternion quaternion, float maxdis) {
    // Shows the things hidden last time before looking again; without this, what no longer stands
    // in the way would stay hidden.
    Destroyed();
    for (const auto& hit : engine::Physics::CastBoxAll(orign, {1, 0.3f, 0.3f}, quaternion, dir,
                                                       maxdis, engine::Layers::Mask({"cameraobs"})))
        if (auto renderer = hit.collider->Get<engine::Renderer>()) {
            SetMaterialsColor(renderer, true);
            collideredObjects.push_back(renderer);
        }
}

void CollisionHanding::Destroyed() {
    for (const auto& renderer : std::exchange(collideredObjects, {}))
        SetMaterialsColor(renderer, false);
}
