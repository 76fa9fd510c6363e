// RigidBody: makes its node move as a thing with weight, in the shape of the colliders on it and
// below it. Made kinematic, it only goes where it is told and pushes others away.
//
//   auto body = ball->Add<RigidBody>();
//   body->AddForce(Vector3::Up * 3, ForceMode::Impulse);
#pragma once

#include "engine/base/Enum.h"
#include "engine/scene/Behaviour.h"

namespace engine {

struct SimulatedBody;

// Force and Acceleration act for one step; Impulse and VelocityChange at once. The weight counts for
// Force and Impulse.
ENUM(ForceMode, Force, Acceleration, Impulse, VelocityChange)

class RigidBody final : public Behaviour {
    DESCRIBED(RigidBody)
    RigidBody();
    ~RigidBody() override;

    float mass = 1;
    float drag = 0, angularDrag = 0.05f; // the part of its speed that it loses in a second
    bool usesGravity = true;
    int freezes = 0;           // any of the following together
    float mostSpin = 50;       // radians a second
    bool interpolates = false; // between two steps its node moves on, half a step late

    // Positions along the axes of the world, turns about those of its node.
    enum Freeze : int {
        FreezeX = 2,
        FreezeY = 4,
        FreezeZ = 8,
        FreezeTurnX = 16,
        FreezeTurnY = 32,
        FreezeTurnZ = 64,
        FreezePosition = FreezeX | FreezeY | FreezeZ,
        FreezeTurns = FreezeTurnX | FreezeTurnY | FreezeTurnZ
    };

    bool IsKinematic() const { return isKinematic_; }
    void SetKinematic(bool isKinematic); // a kinematic body has no speed of its own

    // From the node. The middle of its colliders unless set.
    Vector3 CentreOfMass() const;
    void SetCentreOfMass(Vector3 centre);

    // Where it is; its node may be shown a little behind.
    Vector3 Position() const;
    Quaternion Rotation() const;

    // Go there in the next step. Whatever is solid stops a body that isn't kinematic, which also
    // keeps its speed and goes on by that. Where its node is put afterwards counts instead.
    void MoveTo(Vector3 position);
    void TurnTo(Quaternion rotation);
    // By what it stands on: at once, also between two steps.
    void Carry(Vector3 way);

    Vector3 Velocity() const; // units a second
    void SetVelocity(Vector3 velocity);
    Vector3 Spin() const; // radians a second about each axis of the world
    void SetSpin(Vector3 spin);
    Vector3 VelocityAt(Vector3 point) const;

    void AddForce(Vector3 force, ForceMode mode = ForceMode::Force);
    void AddForceAt(Vector3 force, Vector3 point, ForceMode mode = ForceMode::Force);
    void AddTorque(Vector3 torque, ForceMode mode = ForceMode::Force);

protected:
    void Enabled() override;
    void Disabled() override;

private:
    friend class Simulation;
    friend struct SimulatedBody;
    friend class Joint;
    bool IsShownBehind() const;

    std::unique_ptr<SimulatedBody> simulated_; // while it is running
    bool isKinematic_ = false;
    bool hasCentreOfMass_ = false;
    Vector3 centreOfMass_;
};

} // namespace engine
