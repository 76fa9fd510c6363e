/*
 * Keeps two tables for each world, both keyed by collider: one leads to the component that answers
 * for it, the other says whether it may be passed through. Components enter their colliders when
 * they are set up, and the ray checks look them up on contact. A collider without an entry gives
 * no component and counts as not passable.
 */
#include "components/framework/ComponentColliderMain.h"

#include "components/framework/GameObjComponent.h"
#include "engine/physics/Collider.h"

using engine::Collider;

void ComponentColliderMain::SetGobj(const Ref<GameObjComponent>& component,
                                    const Ref<Collider>& collider) {
    gobjdic->emplace(collider, component);
}

// Uses the collider of the component's own node, or else the first one among its direct children.
void ComponentColliderMain::RemoveGobj(const Ref<GameObjComponent>& component) {
    Node& node = component->ThisNode();
    auto collider = node.Get<Collider>();
    for (int i = 0; !collider && i < node.ChildCount(); ++i)
        collider = node.Child(i)->Get<Collider>();
    gobjdic->erase(collider);
}

Ref<GameObjComponent> ComponentColliderMain::GetMGobj(const Ref<Collider>& collider) {
    auto found = gobjdic->find(collider);
    return found == gobjdic->end() ? Ref<GameObjComponent>() : found->second;
}

void ComponentColliderMain::SetThrough(const Ref<Collider>& collider, bool through) {
    (*throughdic)[collider] = through;
}

bool ComponentColliderMain::GetMThrough(const Ref<Collider>& collider) {
    auto found = throughdic->find(collider);
    return found != throughdic->end() && found->second;
}

void ComponentColliderMain::ForgetGone() {
    auto isGone = [](const auto& item) { return !item.first; };
    std::erase_if(*gobjdic, isGone);
    std::erase_if(*throughdic, isGone);
}

void ComponentColliderMain::Clear() {
    gobjdic->clear();
    throughdic->clear();
}
