// Joint: holds another body by the one on its own node, and turns it. What it joins doesn't bump into
// each other.
//
//   auto elbow = forearm->Add<Joint>();
//   elbow->other = upperArm->Get<RigidBody>();
//   elbow->leastTurn = {0, 0, 0};
//   elbow->mostTurn = {120, 0, 0};
#pragma once

#include "engine/physics/RigidBody.h"

class btGeneric6DofSpring2Constraint;
class btRigidBody;

namespace engine {

class Joint final : public Behaviour {
    DESCRIBED(Joint)
    Joint();
    ~Joint() override;

    Ref<RigidBody> other; // none: the world

    // The two stay together here, unless the joint is loose.
    bool isLoose = false;
    Vector3 anchor;          // from this node
    bool findsAnchor = true; // the other's from how the two stand when the joint starts
    Vector3 otherAnchor;     // from the other's node, or in the world

    // How the other one stands before it turns, seen from this one.
    bool findsRest = true; // from how the two stand when the joint starts
    Quaternion rest;

    // How far the other one turns from there about each axis of this node, in degrees. Where the
    // least lies above the most it turns freely.
    Vector3 leastTurn{1, 1, 1}, mostTurn{-1, -1, -1};

    // A spring that turns the other one to `target`, seen from this one and from its rest.
    Quaternion target;
    float spring = 0; // torque for each radian that is missing
    float damper = 0; // torque against each radian a second
    float mostTorque = 1e6f;

protected:
    void Enabled() override;
    void Disabled() override;

private:
    friend class Simulation;
    void Drive(); // before each step
    void Start(SimulatedBody& own, SimulatedBody* held);
    void LetGo();
    void Hold();
    void Turn() const;
    btRigidBody& OtherObject() const; // of the world, when it holds no body

    std::unique_ptr<btGeneric6DofSpring2Constraint> hold_;
    SimulatedBody* own_ = nullptr; // this and the next while it holds
    SimulatedBody* held_ = nullptr;
};

} // namespace engine
