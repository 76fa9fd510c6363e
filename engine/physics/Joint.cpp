/*
 * Holds two bodies together with a Bullet constraint and turns them with a spring of its own.
 * Drive runs before each step: it lets go when either simulated body is no longer the one that was
 * joined, starts again once those it needs are there, then brings frames and limits up to date and
 * applies the spring. Changed fields therefore count from the next step on, without a call.
 * Without another body the joint holds on to the fixed body that Bullet provides for the world.
 */
#include "engine/physics/Joint.h"

#include "engine/base/Type.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Clock.h"

namespace engine {

DESCRIBE(Joint, Behaviour,
         FIELDS(other, isLoose, anchor, findsAnchor, otherAnchor, findsRest, rest, leastTurn,
                mostTurn, target, spring, damper, mostTorque))

Joint::Joint() = default;
Joint::~Joint() = default;

// Only signs up; the constraint waits for Drive, which looks whether the bodies are simulated yet.
void Joint::Enabled() { PhysicsWorld::Get().simulation.joints.push_back(this); }

void Joint::Disabled() {
    std::erase(PhysicsWorld::Get().simulation.joints, this);
    LetGo();
}

btRigidBody& Joint::OtherObject() const {
    return held_ ? held_->object : btTypedConstraint::getFixedBody();
}

// Writes over rest and otherAnchor while their flags are set, at each new start. If this node is
// turned 30 degrees about an axis and the other 90 about the same one, rest becomes 60.
void Joint::Start(SimulatedBody& own, SimulatedBody* held) {
    own_ = &own;
    held_ = held;
    if (findsRest) {
        Quaternion rotation = held ? held->ThisNode().Rotation() : Quaternion::Identity;
        rest = ThisNode().Rotation().Inverse() * rotation;
    }
    if (findsAnchor) {
        Vector3 place = ThisNode().PointToWorld(anchor);
        otherAnchor = held ? held->ThisNode().PointToLocal(place) : place;
    }
    btTransform anywhere = btTransform::getIdentity();
    // The frames don't matter yet, since Drive calls Hold right after this.
    hold_ = std::make_unique<btGeneric6DofSpring2Constraint>(own.object, OtherObject(), anywhere,
                                                             anywhere);
    PhysicsWorld::Get().simulation.World().addConstraint(hold_.get());
    if (held) {
        // Each body lists the other once for each joint, so two joined twice stay joined when one
        // joint lets go.
        own.joined.push_back(held);
        held->joined.push_back(&own);
    }
}

void Joint::LetGo() {
    if (!hold_)
        return;
    // The world keeps only a pointer, so the constraint must leave it before it is destroyed.
    PhysicsWorld::Get().simulation.World().removeConstraint(hold_.get());
    hold_ = nullptr;
    auto part = [](SimulatedBody& body, const SimulatedBody* from) {
        // Takes out a single entry, which must be there: Start put it in when it made hold_. Both
        // bodies must still exist here.
        body.joined.erase(std::find(body.joined.begin(), body.joined.end(), from));
    };
    if (held_) {
        part(*own_, held_);
        part(*held_, own_);
    }
}

void Joint::Drive() {
    Ref<RigidBody> body = Get<RigidBody>();
    SimulatedBody* own = body ? body->simulated_.get() : nullptr;
    SimulatedBody* held = other ? other->simulated_.get() : nullptr;
    if (own != own_ || held != held_)
        LetGo();
    // An `other` that isn't simulated yet means waiting, not joining to the world.
    if (!own || (other && !held))
        return;
    if (!hold_)
        Start(*own, held);
    Hold();
    if (spring > 0 || damper > 0)
        Turn();
}

void Joint::Hold() {
    btTransform ownFrame = btTransform::getIdentity(), otherFrame = btTransform::getIdentity();
    // The anchors are given from the nodes but the library wants them from its objects, so they go
    // by way of the world.
    ownFrame.setOrigin(own_->object.getWorldTransform().inverse() *
                       ToBullet(ThisNode().PointToWorld(anchor)));
    Vector3 place = held_ ? held_->ThisNode().PointToWorld(otherAnchor) : otherAnchor;
    otherFrame.setOrigin(OtherObject().getWorldTransform().inverse() * ToBullet(place));
    // Undoes the rest, so that both frames are turned alike, and the angles are 0, when the other
    // one stands at its rest.
    otherFrame.setRotation(ToBullet(rest.Inverse()));
    hold_->setFrames(ownFrame, otherFrame);

    // Bullet leaves an axis free when its lower limit is above the upper, and locks it when they
    // are equal: 1 and -1 for a loose joint, 0 and 0 otherwise.
    float free = isLoose ? 1 : 0;
    hold_->setLinearLowerLimit({free, free, free});
    hold_->setLinearUpperLimit({-free, -free, -free});
    // The library asks how far this one turns, seen from the other.
    hold_->setAngularLowerLimit(ToBullet(mostTurn * -DegreesToRadians));
    // Turning the sign swaps the two ends: 0 to 120 degrees becomes -120 to 0. A least of 1 and a
    // most of -1 give 1 and -1, which is still free.
    hold_->setAngularUpperLimit(ToBullet(leastTurn * -DegreesToRadians));
}

// The torque is found for the speed that it leads to, so that no spring is too stiff for the step.
void Joint::Turn() const {
    constexpr float step = Clock::FixedStep;
    btRigidBody &own = own_->object, &turned = OtherObject();
    btQuaternion wanted = own.getWorldTransform().getRotation() * ToBullet(target * rest);
    btQuaternion missing = wanted * turned.getWorldTransform().getRotation().inverse();
    // A rotation and its negative are the same turn; this picks the shorter way, 90 degrees back
    // rather than 270 forth.
    if (missing.getW() < 0)
        missing = -missing;
    btVector3 way(missing.getX(), missing.getY(), missing.getZ());
    float half = way.length();
    // Makes it the axis times the angle in radians. For tiny turns, where the division would fail,
    // twice the vector part is the same.
    way *= half > 1e-6f ? 2 * std::atan2(half, missing.getW()) / half : 2;

    btVector3 spin = turned.getAngularVelocity() - own.getAngularVelocity();
    float stiffness = step * step * spring + step * damper;
    btMatrix3x3 ease = own.getInvInertiaTensorWorld() + turned.getInvInertiaTensorWorld();
    btMatrix3x3 answer = btMatrix3x3::getIdentity() + ease * stiffness;
    // Solves for the impulse that spring and damper would give at the end of the step. In one
    // dimension, with a step of 0.1, a spring of 100, no damper, an ease of 1 and 1 radian
    // missing, stiffness is 1 and the impulse 10 / 2 = 5. That speed covers 0.5 radians, and the
    // half still missing asks for 100 * 0.5 * 0.1 = 5 again.
    btVector3 torque = answer.inverse() * (way * (step * spring) - spin * stiffness);
    // The torque is by now an impulse over the whole step, so the limit is too.
    if (float most = mostTorque * step; torque.length() > most)
        torque *= most / torque.length();
    // Bodies that have arrived aren't woken, or they could never fall asleep.
    if (way.length() > 1e-3f) {
        own.activate();
        turned.activate();
    }
    own.applyTorqueImpulse(-torque);
    turned.applyTorqueImpulse(torque);
}

} // namespace engine
