// TWVWheelSkidmarks: on a wheel that slips it leaves marks.
#pragma once

namespace engine {
class RigidBody;
}

namespace TwoWheelVehicle {

class TWVSkidmarks;

class TWVWheelSkidmarks final : public Behaviour {
    DESCRIBED(TWVWheelSkidmarks)

    Ref<engine::RigidBody> vehicleRigid;
    Ref<TWVSkidmarks> skidmarks;  // the other wheels' too
    float startSlipValue = 0.25f; // aside

protected:
    void FixedStep() override;

private:
    int lastSkidmark = -1;
};

} // namespace TwoWheelVehicle
