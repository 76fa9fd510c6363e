// HGObject: the base of the objects that users place and point at. It owns what they are, finds or makes their
// colliders, hides and turns them. Subclasses hear of rays, tools and touches by the hooks below.
// Not in use yet: ObjActive, SetObjActive, RotToSprite, RotLoop, TriggerEnterGobj, RayTriggerObject, RayExitObject,
// RayDrag, RayClickUp.
#pragma once

#include "engine/draw/Renderer.h"
#include "engine/physics/Collider.h"

class HGobjData;
class ToolObject;

class HGObject : public Behaviour {
    DESCRIBED(HGObject)
    using Collider = engine::Collider;

    void Init(const Shared<HGobjData>& data); // none: it keeps what it has
    void InitBuild(); // finds its parts; without any collider, each gets one
    void Clear();     // removes it, with its node

    void HideModel(bool hide);
    bool hide() const { return hide_; }
    bool ObjActive() const { return ThisNode().IsSwitchedOn(); }
    void SetObjActive(bool active);
    const Shared<HGobjData>& getdata() const { return mgobjdata; }
    Vector3 modelpos() const { return ThisNode().Position(); }

    void RotTo(Vector3 direction); // upright
    void RotToSprite(const Ref<Node>& target);
    void RotLoop(Vector3 next); // a quarter of the way to where its back is to the next place

    // -- For subclasses: a life ----------------------------------------------------------------------------------
    virtual void OnAwake() {}
    virtual void OnStart() {}
    virtual void OnInit() {}      // after each Init; a new thing has another one as it is placed
    virtual void OnFirstInit() {} // after the first Init only
    virtual void OnClear() {}
    virtual void OnHide(bool) {}
    virtual void OnActive() {}
    virtual void OnDisActive() {}

    // -- For subclasses: a tool, a ray or somebody meets it, at a place in the world --------------------------------
    virtual void TriggerEnterGobj(const Ref<Collider>&) {}
    virtual void TriggerExitGobj(const Ref<Collider>&) {}
    virtual void ToolRayTrigger(const Ref<ToolObject>&, Vector3) {}
    virtual void ToolRayEnter(const Ref<ToolObject>&, Vector3) {}
    virtual void ToolRayExit() {}
    virtual void RayTriggerObject(Vector3) {}
    virtual void RayExitObject() {}
    virtual void RayClickDown() {}
    virtual void RayDrag() {}
    virtual void RayClickUp() {}
    virtual void TriggerGObj(const Ref<HGObject>&, const Ref<Collider>&) {}
    virtual void TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {}
    virtual void OutTriggerGObj(const Ref<HGObject>&, const Ref<Collider>&) {}
    virtual void LoopTriggerGObj(const Ref<HGObject>&, const Ref<Collider>&) {}

protected:
    void Created() override { OnAwake(); }
    void FirstRun() override { OnStart(); }

    Shared<HGobjData> mgobjdata;
    std::vector<Ref<engine::Renderer>> mrenders;
    std::vector<Ref<Collider>> mcolliders;

private:
    bool clear = false;
    bool hadInit_ = false;
    bool hide_ = false;
};
