// BoatController: a motor at the stern drives and steers, one at the bow pushes back. A ripple goes along on the water.
// Not in use yet: UnderWater.
#pragma once

#include "vehicles/water/FloatController.h"

namespace Float {

class BoatController : public FloatController {
    DESCRIBED(BoatController)

    bool UnderWater() const { return m_UnderWater; }

protected:
    void FirstRun() override;
    void FixedStep() override;
    void PerFrame() override;

    float m_MaxMotor = 5000, m_SteerSpeed = 350; // for each unit of mass
    Ref<Node> m_MotorPos, m_FrontMotorPos;
    Ref<Node> m_BowenPos; // the ripple

private:
    void BrakeJupde();
    void MotorInput();
    void SteerInput();
    void UpdateBowenPos();
    bool IsKeelInWater() const;
    void SlideIntoWater(); // from a bank
    // Nowhere if the driver wants to go the other way; none without water near by.
    std::optional<Vector3> WayIntoWater() const;
    bool IsWaterAt(Vector3 place) const;

    Vector3 m_BowenOffset;
    bool isTold_ = false; // the driver has read that there is no water, since they last pressed
};

} // namespace Float
