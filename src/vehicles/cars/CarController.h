// CarController: drives on four wheels, of which the front ones are steered and the back ones driven.
#pragma once

#include "vehicles/VehicleBase.h"

namespace engine {
class Wheel;
}

struct VehicleLandWheel {
    Ref<engine::Wheel> mWheelCollider;
    Ref<Node> mWheelTransform; // what one sees of it
};

namespace Car {

class CarController : public Vehicle::VehicleBase {
    DESCRIBED(CarController)

    void InitDataConfig(const std::string& modelId) override;
    float Speed() const; // km/h

protected:
    void FirstRun() override;
    void FixedStep() override;
    void PerFrame() override;

    void InitWheel();
    virtual void HandleMotor(); // steers, drives and brakes
    Quaternion UpdateSingleWheel(const VehicleLandWheel& wheel) const;
    void UpdateSingleWheel(const VehicleLandWheel& wheel, Quaternion rotation) const;

    float motorForce = 4000, breakForce = 10000;
    float maxSteerAngle = 25;     // degrees
    float maxSpeed = 180;         // km/h
    bool hasTurningWheels = true; // one sees the front ones steer
    std::vector<VehicleLandWheel> mSteeringWheel, mPowerWheel;
    List<Ref<Node>> mCarAllWheel;
    Ref<Node> mCarFangXiangPan; // the wheel in the driver's hands

private:
    void Move();
    bool LiesOnItsBelly() const;
    void Roll(float way);
    void CarFangXiangPanMove();

    Vector3 seenAt_;
    float turned_ = 0; // the wheels, while somebody else drives
};

} // namespace Car
