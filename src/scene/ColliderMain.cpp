/*
 * Traces a collider back to the placed object it belongs to. Set enters all colliders of an
 * object, and the lookups treat an unknown collider as normal: no object, and not to be passed
 * through.
 */
#include "scene/ColliderMain.h"

#include "building/HGObject.h"
#include "util/UtilTool.h"

using engine::Collider;

void ColliderMain::Set(const Ref<HGObject>& gobj, bool withComponents) {
    int build = engine::Layers::Number("build");
    int component = engine::Layers::Number("buildcomponent");
    for (const auto& collider : UtilTool::HGetColliders(gobj)) {
        Node& node = collider->ThisNode();
        // The layer is set only when a collider is first seen; a later Set changes its owner
        // alone. A component's collider enters the map even if its layer stays.
        if (!gobjdic->contains(collider) && (withComponents || node.Layer() != component))
            node.SetLayer(build);
        (*gobjdic)[collider] = gobj;
    }
}

void ColliderMain::RemoveGobj(const Ref<HGObject>& gobj) {
    gobjdic->erase(UtilTool::GetCollider(gobj));
}

Ref<HGObject> ColliderMain::GetMGobj(const Ref<Collider>& collider) {
    auto found = gobjdic->find(collider);
    return found == gobjdic->end() ? Ref<HGObject>() : found->second;
}

void ColliderMain::SetThrough(const Ref<Collider>& collider, bool through) {
    (*throughdic)[collider] = through;
}
bool ColliderMain::GetMThrough(const Ref<Collider>& collider) {
    auto found = throughdic->find(collider);
    return found != throughdic->end() && found->second;
}
