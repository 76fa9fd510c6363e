/*
 * Feels for editable objects in each frame and reports entering, staying and leaving to the object
 * that ColliderMain knows for the collider. The collider touched last is remembered between
 * frames, and a change of it sets off the leave and enter calls.
 */
#include "components/framework/GObjRayCheck.h"

#include "building/HGObject.h"
#include "engine/physics/Physics.h"
#include "scene/ColliderMain.h"

DESCRIBE(GObjRayCheck, Behaviour)

using engine::Physics;

void GObjRayCheck::PerFrame() {
    int build = engine::Layers::Mask({"build"});
    Vector3 place = ThisNode().Position();
    auto hit = Physics::CastRay(place + Vector3(0, 0.15f, 0), ThisNode().Forward(), 0.25f, build);
    // Starts 10 above the node, so it also finds what lies over it.
    if (!hit)
        hit = Physics::CastRay(place + Vector3(0, 10, 0), Vector3::Down, 100, build);
    if (!hit)
        return LetGo();
    auto object = ColliderMain::GetMGobj(hit->collider);
    if (!object)
        return;
    if (hit->collider != curtriggercollider) {
        LetGo();
        curtriggercollider = hit->collider;
        object->TriggerGObj(Ref<Node>(&ThisNode()), hit->collider);
    }
    object->LoopTriggerGObj(Get<HGObject>(), hit->collider);
}

void GObjRayCheck::LetGo() {
    // Emptied before the call, so a repeated LetGo tells nobody twice.
    auto left = std::exchange(curtriggercollider, nullptr);
    if (auto object = left ? ColliderMain::GetMGobj(left) : nullptr)
        object->OutTriggerGObj(Get<HGObject>(), left);
}
