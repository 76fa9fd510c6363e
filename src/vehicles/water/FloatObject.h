// FloatObject: a thing in water that is no vehicle. Subclasses hear when it is wholly in the water and when no longer;
// whoever moves it calls OnFixedUpdate in each fixed step. FloatGObject is the same for managers of mini games.
#pragma once

#include "building/HGObject.h"
#include "core/module/ManagerBase.h"
#include "vehicles/water/Buoyancy.h"

namespace Float {

template <class Base>
class Floating : public Base, public Buoyancy {
public:
    Floating() {
        m_FloatThreshold = 2;
        m_DownForce = 4;
        UnderWaterAngularDrag = 1;
    }

    void OnFixedUpdate();
    bool canfloat() const { return !flotpoints.empty(); }

    float m_WaterHeight = 3; // in the world
    List<Ref<Node>> flotpoints;

protected:
    void OnAwake() override;
    virtual void OnUnderWater() {}
    virtual void OnAboveWater() {}
    virtual void UnderWaterLoop() {} // in each step
    virtual void AboveWaterLoop() {}

    Ref<engine::RigidBody> m_RigidBody;
    bool m_UnderWater = false;
};

class FloatObject : public Floating<HGObject> {
    DESCRIBED(FloatObject)
};
class FloatGObject : public Floating<ManagerBase> {
    DESCRIBED(FloatGObject)
};

} // namespace Float
