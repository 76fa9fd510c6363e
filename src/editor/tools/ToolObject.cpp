/*
 * Works in one of two ways, chosen by the Init that is called. Given a thing, each update drags it
 * to the finger and checks its place, until CreateItem puts it down. Given data alone, it allows
 * the ray, and PlayerBuildRayHit tells the objects it meets.
 */
#include "editor/tools/ToolObject.h"

#include "building/BuildObject.h"
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "scene/ColliderMain.h"

DESCRIBE(ToolItemData, ItemData)
DESCRIBE(ToolObject, ManagerBase)

void ToolObject::Init(const Ref<BuildObject>& item) {
    itemobject = item;
    mdata = item->mitemdata().As<ToolItemData>();
    cancheckray = false;
    item->GetEditor();
    ManagerBase::Init();
}

void ToolObject::Init(const Shared<ToolItemData>& data) {
    mdata = data;
    cancheckray = true;
    ManagerBase::Init();
}

// It stands on what is under the finger; over the sky it keeps its distance.
void ToolObject::OnUpdate() {
    if (!itemobject)
        return;
    itemobject->DragMoveBuild(finger);
    itemobject->PlaceCheck(finger);
}

void ToolObject::CreateItem() {
    // The field is emptied before placing, so a second call places nothing and later updates leave
    // the thing alone.
    if (auto item = std::exchange(itemobject, nullptr)) {
        item->PlaceBuild();
        OnCreateItem();
    }
}

void ToolObject::OnClear() {
    ManagerBase::OnClear();
    itemobject = nullptr;
    Destroy(this);
}

void ToolObject::PlayerBuildRayHit(float range) {
    auto camera = engine::Camera::Main();
    auto hit = camera ? engine::Physics::CastRay(camera->ScreenToRay(engine::Pointers::Position()),
                                                 range, engine::Layers::Mask({"build"}))
                      : std::nullopt;
    if (!hit)
        return;
    auto found = ColliderMain::GetMGobj(hit->collider).As<BuildObject>();
    // Going from one object to another runs exit on the old one, then enter and trigger on the new
    // one, in a single call. Staying on it runs trigger alone.
    if (getobj && getobj != found) {
        getobj->ToolRayExit();
        OnToolRayExit();
    }
    if (found && found != getobj) {
        found->ToolRayEnter(this, hit->point);
        OnTooLRayEnter(found, hit->point);
    }
    if (found) {
        found->ToolRayTrigger(this, hit->point);
        OnToolRayTrigger(found, hit->point);
    }
    getobj = found;
}
