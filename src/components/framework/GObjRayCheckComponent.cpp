/*
 * Feels around the avatar with rays or with a capsule and passes what it finds to the components
 * that ComponentColliderMain has for the colliders. CheckCollider runs one of the two styles and
 * then looks whether the avatar falls out of the world. Enter and leave calls come from comparing
 * the new contacts with those kept from the check before, so the remembered colliders must change
 * together with the calls that report them.
 */
#include "components/framework/GObjRayCheckComponent.h"

#include "components/framework/ComponentColliderMain.h"
#include "components/framework/GameObjComponent.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "player/FreeView.h"

#include <algorithm>

using engine::Physics;

constexpr float Reach = 0.35f; // to the front

static int Layers() { return engine::Layers::Mask({"buildcomponent"}) | 1; }

void GObjRayCheckComponent::CheckCollider(Vector3 position) {
    if (!life)
        return;
    curcheckpos = position;
    checkstyle == Capsule ? CheckCapsule() : CheckRays();
    WatchFall();
}

GObjRayCheckComponent::Hit GObjRayCheckComponent::Feel(float height, Vector3 way, float length,
                                                       engine::Triggers triggers) const {
    return Physics::CastRay(curcheckpos + Vector3(0, height, 0), way, length, Layers(), triggers);
}

Physics::Colliders GObjRayCheckComponent::Around() const {
    return Physics::FindInCapsule(curcheckpos, curcheckpos + Vector3(0, 2, 0), 0.25f, Layers());
}

// Tries low in front, then high in front, then the floor, and the first hit is the only one
// touched. A wall in front therefore hides the floor: the floor's component is told that it was
// left.
void GObjRayCheckComponent::CheckRays() {
    Vector3 forward = caller->Forward();
    auto hit = Feel(0.15f, forward, Reach);
    if (!hit)
        hit = Feel(1.55f, forward, Reach);
    if (!hit)
        hit = Feel(0.5f, Vector3::Down, 0.6f);
    Touch(hit);
    for (const auto& collider : Around())
        if (auto component = ComponentColliderMain::GetMGobj(collider))
            component->OnInSideLoopTrigger(caller, collider);
}

void GObjRayCheckComponent::CheckCapsule() {
    // From here `before` holds the contacts of the last check. The loop below strikes out those
    // that are still there, and what remains has been left. With A and B before and B and C now, C
    // is entered, A is left, and B and C get the loop calls.
    auto before = std::exchange(oldtriggercapcolliders, Around());
    auto now = oldtriggercapcolliders; // a copy, as a component may switch the style
    for (const auto& collider : now)
        if (auto component = ComponentColliderMain::GetMGobj(collider);
            std::erase(before, collider) == 0 && component)
            component->OnInSideTrigger(caller, collider);
    for (const auto& collider : before)
        if (auto component = ComponentColliderMain::GetMGobj(collider))
            component->OnInSideTriggerOut(caller, collider);
    for (const auto& collider : now)
        if (auto component = ComponentColliderMain::GetMGobj(collider)) {
            component->OnInSideLoopTrigger(caller, collider);
            component->OnLoopTriggerGObj(caller, collider, collider->ThisNode().Position());
        }
    Touch(Feel(0.5f, Vector3::Down, 0.6f));
    Lean();
}

// On something solid, such as a door: it keeps the capsule away.
void GObjRayCheckComponent::Lean() {
    auto hit = Feel(0.15f, caller->Forward(), Reach, engine::Triggers::Skip);
    const Ref<engine::Collider> now = hit ? hit->collider : nullptr;
    // Touch has already run in this check, so curtriggercollider is up to date. A collider that is
    // no longer leaned on but is still touched by the downward ray isn't told that it was left.
    if (auto before = std::exchange(leansOn_, now); before != now && before != curtriggercollider)
        TellLeft(before);
    if (auto component = hit ? ComponentColliderMain::GetMGobj(hit->collider) : nullptr)
        component->OnLoopTriggerGObj(caller, hit->collider, hit->point);
}

// A hit on a collider without a component counts as no hit, and whatever was touched before is
// left.
void GObjRayCheckComponent::Touch(const Hit& hit) {
    auto component = hit ? ComponentColliderMain::GetMGobj(hit->collider) : nullptr;
    if (!component)
        return TellLeft(std::exchange(curtriggercollider, nullptr));
    if (hit->collider != curtriggercollider) {
        TellLeft(std::exchange(curtriggercollider, nullptr));
        component->OnTriggerGObj(caller, hit->collider);
        // Stored only after the enter call: if that throws, the field stays empty and the next
        // check enters the component again.
        curtriggercollider = hit->collider;
    }
    component->OnLoopTriggerGObj(caller, hit->collider, hit->point);
}

void GObjRayCheckComponent::LetGo() {
    Touch({});
    TellLeft(std::exchange(leansOn_, nullptr));
}
// Tells the components around the avatar only that it is being led through. No contact is entered
// or left here, and the remembered colliders stay as they were.
void GObjRayCheckComponent::FeelWhileLed() {
    curcheckpos = caller->Position();
    for (const auto& collider : Around())
        if (auto component = ComponentColliderMain::GetMGobj(collider))
            component->UserIsLedThrough();
}
void GObjRayCheckComponent::TellLeft(const Ref<engine::Collider>& left) {
    if (auto component = left ? ComponentColliderMain::GetMGobj(left) : nullptr)
        component->OnOutTriggerGObj(caller, left);
}

void GObjRayCheckComponent::WatchFall() {
    // The ray begins above the avatar, so that a floor it has sunk into counts.
    bool falls =
        curcheckpos.y < -1 && !Physics::CastRay(curcheckpos + Vector3(0, 2, 0), Vector3::Down, 1000,
                                                Surroundings(), engine::Triggers::Skip);
    // Sent only when the state changes, once with true as the fall begins and once with false as
    // it ends.
    if (std::exchange(keepland, falls) != falls)
        Watcher::Dispatch(MoxEventType::RayComponentLand, falls);
}
