// TWVController: drives on two wheels: the front one is steered, the rear one driven. The chassis leans into bends, and
// with it those who ride. A model may have sounds called Hum, Gear, Skid and Crash, and particles called WheelSlip.
#pragma once

#include "engine/physics/ContactHandler.h"
#include "vehicles/VehicleBase.h"

namespace engine {
class Particles;
class SoundSource;
class Wheel;
} // namespace engine

namespace TwoWheelVehicle {

class TWVController : public Vehicle::VehicleBase, public engine::ContactHandler {
    DESCRIBED(TWVController)

    float Speed() const; // km/h
    bool brakingNow = false;

    void OnContactEnter(const engine::Contact& contact) override;

protected:
    void FirstRun() override;
    void FixedStep() override;
    void PerFrame() override;

    void FindParts();    // called first, to find the model's parts
    void LeanTogether(); // once the seats are known
    template <class R>
    void Take(const R& row) {
        using Vehicle::Number;
        EngineTorque = Number(row.EngineTorque, EngineTorque);
        SteerAngle = Number(row.SteerAngle, SteerAngle);
        Brake = Number(row.Brake, Brake);
        maxSpeed = Number(row.maxSpeed, maxSpeed);
        chassisVerticalLean = Number(row.chassisVerticalLean, chassisVerticalLean);
        chassisHorizontalLean = Number(row.chassisHorizontalLean, chassisHorizontalLean);
    }
    // In each step with power, or in which it is seen to drive.
    virtual void Inputs_Horizontal(float /*motorInput*/) {}

    struct Part {
        Ref<engine::Wheel> wheel;
        Ref<Node> seen;
        float turned = 0; // degrees
        bool slips = false;
        Ref<engine::Particles> dust; // meanwhile; or none
    };
    Part front_, rear_;

    float EngineTorque = 1500, SteerAngle = 40, Brake = 7500;
    float maxSpeed = 180;                                      // km/h
    float chassisVerticalLean = 5, chassisHorizontalLean = 10; // for each unit of spin

private:
    void Engine();
    void Braking();
    void Watch();
    void WheelAlign(Part& part);
    void Lean();

    // -- Gears and sounds ---------------------------------------------------------------------------------------
    void FindSounds();
    void ShiftGears();
    Routine ChangeGear(int gear);
    void Hum();
    void Skid();
    void ShowDust();

    Ref<Node> chassis, Fender, SteeringHandlebar;
    // Some models have none.
    Ref<engine::SoundSource> engineAudio, skidAudio, gearShiftingSound, crashAudio;
    float EngineRPM = 0;
    int currentGear = 0;
    bool changingGear = false;

    // As it is seen to move, also while somebody else drives and its body has no speed.
    Vector3 seenAt_, seenSpin_; // radians a second, from itself
    Quaternion seenTurned_;
    float seenSpeed_ = 0; // ahead
    float horizontalLean = 0, verticalLean = 0;
};

} // namespace TwoWheelVehicle
