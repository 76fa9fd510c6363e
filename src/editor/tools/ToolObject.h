// ToolObject: carries a thing under the finger; or, without one, tells what the finger points at.
// Not in use yet: GetToolObject.
#pragma once

#include "core/module/ManagerBase.h"
#include "proto/records/ItemData.h"

class BuildObject;

class ToolItemData final : public ItemData {
    DESCRIBED(ToolItemData)
    explicit ToolItemData(int number = 1) { id = number; }
};

class ToolObject : public ManagerBase {
    DESCRIBED(ToolObject)

    void Init(const Ref<BuildObject>& item);
    void Init(const Shared<ToolItemData>& data); // it points
    const Ref<BuildObject>& GetToolObject() const { return itemobject; }
    void CreateItem(); // it stays where it is
    void PlayerBuildRayHit(float range);
    bool cancheckray = false;
    Vector2 finger; // where the one is that carries it; others may be down

protected:
    void OnUpdate() override;
    void OnClear() override;

    virtual void OnCreateItem() {}
    virtual void OnTooLRayEnter(const Ref<BuildObject>&, Vector3) {}
    virtual void OnToolRayTrigger(const Ref<BuildObject>&, Vector3) {} // in each frame
    virtual void OnToolRayExit() {}

private:
    Shared<ToolItemData> mdata;
    Ref<BuildObject> itemobject;
    Ref<BuildObject> getobj; // what it points at
};
