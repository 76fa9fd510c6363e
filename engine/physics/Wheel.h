// Wheel: carries the body above its node on a spring, and drives, steers and brakes it through the grip
// of its tyre. It rolls along the forward direction of its node and has no collider of its own.
//
//   wheel->steerAngle = 20;
//   wheel->motorTorque = 400;
//   if (auto ground = wheel->Ground(); ground && std::abs(ground->sidewaysSlip) > 0.25f) Squeal();
#pragma once

#include "engine/physics/Collider.h"

namespace engine {

struct SimulatedBody;

class Wheel final : public Behaviour {
    DESCRIBED(Wheel)

    Vector3 centre; // from its node: where the wheel is when the spring is wholly pressed
    float radius = 0.5f;
    float suspension = 0.3f; // how far it can sink from there
    float spring = 35000, damper = 4500;
    float mass = 20;
    float forwardGrip = 1, sidewaysGrip = 1; // what it holds, for each unit of weight on it

    // What the driver does.
    float motorTorque = 0, brakeTorque = 0;
    float steerAngle = 0; // degrees to the right

    // What it touched in the last step. Slip is the part of its speed by which the tyre slides: 0
    // while it rolls, about 1 while it is locked or spins on the spot.
    struct Touch {
        Vector3 point, normal;
        Ref<Collider> collider;
        float force;
        float forwardSlip; // above 0 when the wheel turns too fast
        float sidewaysSlip;
    };
    const std::optional<Touch>& Ground() const { return ground_; }

    float TurnsPerMinute() const;

    // Where the wheel is seen: sunk, steered and turned.
    Vector3 WheelPosition() const;
    Quaternion WheelRotation() const;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    friend class Simulation;
    // The parts of a step.
    void Look();  // for the ground
    void Carry(); // the body
    void Roll();
    void Grip();
    void TurnFreely();
    bool IsAtWork() const;
    float Inertia() const { return 0.5f * mass * radius * radius; }

    std::optional<Touch> ground_;
    SimulatedBody* body_ = nullptr; // in this step
    float depth_ = 0;               // how far it hangs below its centre
    float speed_ = 0;               // radians a second
    float turned_ = 0;              // degrees
};

} // namespace engine
