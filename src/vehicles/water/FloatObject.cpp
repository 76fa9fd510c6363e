/*
 * OnAwake fetches the body and balances it on its points, and each OnFixedUpdate lifts it, reports
 * a change and then runs the loop for the current state. Without points or a body a step does
 * nothing.
 */
#include "vehicles/water/FloatObject.h"

#include "engine/physics/RigidBody.h"

namespace Float {

#define FLOATING_FIELDS                                                                            \
    FIELDS(m_WaterHeight, flotpoints, m_FloatThreshold, m_WaterDensity, m_DownForce,               \
           UnderWaterDrag, UnderWaterAngularDrag, AirDrag, AirAngularDrag)
DESCRIBE(FloatObject, HGObject, FLOATING_FIELDS)
DESCRIBE(FloatGObject, ManagerBase, FLOATING_FIELDS)

template <class Base>
void Floating<Base>::OnAwake() {
    Base::OnAwake();
    m_RigidBody = Base::template Get<engine::RigidBody>();
    if (m_RigidBody)
        BalanceOn(*m_RigidBody, flotpoints);
}

template <class Base>
void Floating<Base>::OnFixedUpdate() {
    if (!canfloat() || !m_RigidBody)
        return;
    bool isUnder = UpdateFloat(*m_RigidBody, flotpoints, m_WaterHeight) == int(flotpoints.size());
    // The new state is stored before the callback runs. As it starts out false, a thing that
    // begins above the water gets no OnAboveWater.
    if (std::exchange(m_UnderWater, isUnder) != isUnder)
        isUnder ? OnUnderWater() : OnAboveWater();
    isUnder ? UnderWaterLoop() : AboveWaterLoop();
}

// The members are defined in this source file, so each base in use has to be instantiated here, or
// linking fails.
template class Floating<HGObject>;
template class Floating<ManagerBase>;

} // namespace Float
