/*
 * Gives a node's body its speed, place and forces by way of a SimulatedBody, which exists only
 * between Enabled and Disabled. Outside that time speeds read as zero and moves and forces are
 * dropped, while settings are kept in the fields. Place has two sources, the node and the
 * simulated object, and placeVersion tells whether they still agree. Orders such as MoveTo are
 * only noted here, whereas speeds and most pushes reach the object at once.
 */
#include "engine/physics/RigidBody.h"

#include "engine/base/Type.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Clock.h"

namespace engine {

DESCRIBE(RigidBody, Behaviour,
         FIELDS(mass, drag, angularDrag, usesGravity, freezes, mostSpin, interpolates, isKinematic_,
                hasCentreOfMass_, centreOfMass_))

RigidBody::RigidBody() = default;
// Defined here because the header only declares SimulatedBody, and unique_ptr needs the whole type
// to delete it.
RigidBody::~RigidBody() = default;

void RigidBody::Enabled() {
    simulated_ = std::make_unique<SimulatedBody>(*this);
    PhysicsWorld::Get().simulation.Add(*simulated_);
}

void RigidBody::Disabled() {
    // It has to leave the simulation before it is destroyed.
    PhysicsWorld::Get().simulation.Remove(*simulated_);
    simulated_ = nullptr;
}

void RigidBody::SetKinematic(bool isKinematic) {
    // The exchange stores the new value even when the body isn't running; the rest is only for a
    // running body that really changes.
    if (std::exchange(isKinematic_, isKinematic) == isKinematic || !simulated_)
        return;
    SetVelocity({});
    SetSpin({});
    PhysicsWorld::Get().simulation.Rebuild(*simulated_);
}

Vector3 RigidBody::CentreOfMass() const {
    if (hasCentreOfMass_ || !simulated_)
        return centreOfMass_;
    // The computed centre is in the node's turned axes but without its scale, so it goes through
    // the world to become a local point.
    return ThisNode().PointToLocal(FromBullet(simulated_->PlaceOfNode() * simulated_->centre));
}

void RigidBody::SetCentreOfMass(Vector3 centre) {
    // Without the flag, setting a centre of zero the first time would pass for no change.
    if (hasCentreOfMass_ && centre == centreOfMass_)
        return;
    hasCentreOfMass_ = true;
    centreOfMass_ = centre;
    if (simulated_)
        PhysicsWorld::Get().simulation.Rebuild(*simulated_);
}

// -- Place -----------------------------------------------------------------------------------------------

// Its node is shown a little behind it, unless somebody has put the node elsewhere since the last step.
bool RigidBody::IsShownBehind() const {
    return simulated_ && interpolates && !isKinematic_ &&
           simulated_->placeVersion == ThisNode().PlaceVersion();
}

Vector3 RigidBody::Position() const {
    return IsShownBehind() ? simulated_->now.position : ThisNode().Position();
}

Quaternion RigidBody::Rotation() const {
    return IsShownBehind() ? simulated_->now.rotation : ThisNode().Rotation();
}

void RigidBody::MoveTo(Vector3 position) {
    if (!simulated_)
        return;
    simulated_->goTo = position;
    // TakePlace compares this with the node's position and drops the order if the node was put
    // elsewhere in between.
    simulated_->toldAt = ThisNode().Position();
}

void RigidBody::TurnTo(Quaternion rotation) {
    if (!simulated_)
        return;
    simulated_->turnTo = rotation;
    simulated_->turnedAt = ThisNode().Rotation();
}

void RigidBody::Carry(Vector3 way) {
    Node& node = ThisNode();
    // Must be asked before SetPosition, which changes the version.
    bool isInPlace = simulated_ && simulated_->placeVersion == node.PlaceVersion();
    node.SetPosition(node.Position() + way);
    if (!isInPlace) // the next step takes it from the node
        return;
    simulated_->object.getWorldTransform().getOrigin() += ToBullet(way);
    // Both poses shift alike, so showing between steps goes on smoothly: 0 and 1 carried by 2
    // become 2 and 3. Noting the new version keeps TakePlace from treating this as a jump and
    // making both poses equal.
    simulated_->before.position += way;
    simulated_->now.position += way;
    simulated_->placeVersion = node.PlaceVersion();
}

// -- Speed -----------------------------------------------------------------------------------------------

Vector3 RigidBody::Velocity() const {
    return simulated_ ? FromBullet(simulated_->object.getLinearVelocity()) : Vector3();
}

void RigidBody::SetVelocity(Vector3 velocity) {
    if (!simulated_)
        return;
    simulated_->object.setLinearVelocity(ToBullet(velocity));
    simulated_->Wake();
}

Vector3 RigidBody::Spin() const {
    return simulated_ ? FromBullet(simulated_->object.getAngularVelocity()) : Vector3();
}

void RigidBody::SetSpin(Vector3 spin) {
    if (!simulated_)
        return;
    simulated_->object.setAngularVelocity(ToBullet(spin));
    simulated_->Wake();
}

Vector3 RigidBody::VelocityAt(Vector3 point) const {
    if (!simulated_)
        return {};
    // The speed at a point is that of the centre plus spin cross arm: spin (0, 2, 0) with arm (3,
    // 0, 0) adds (0, 0, -6).
    btVector3 arm = ToBullet(point) - simulated_->object.getCenterOfMassPosition();
    return FromBullet(simulated_->object.getVelocityInLocalPoint(arm));
}

// -- Forces ----------------------------------------------------------------------------------------------

static bool IsAtOnce(ForceMode mode) {
    return mode == ForceMode::Impulse || mode == ForceMode::VelocityChange;
}
static bool CountsMass(ForceMode mode) {
    return mode == ForceMode::Force || mode == ForceMode::Impulse;
}

void RigidBody::AddForce(Vector3 force, ForceMode mode) {
    if (!simulated_ || isKinematic_)
        return;
    // Every mode becomes an impulse. Modes that ignore the weight are multiplied by the mass,
    // which the object divides out again: with mass 2, a VelocityChange of 3 is an impulse of 6
    // and a speed of 3.
    btVector3 impulse = ToBullet(force) * (CountsMass(mode) ? 1 : std::max(mass, 1e-4f));
    if (!IsAtOnce(mode))
        impulse *= Clock::FixedStep;
    // The object may still have an older mass than the field, and the division would then not
    // match.
    simulated_->TakeMass();
    simulated_->Wake();
    simulated_->object.applyCentralImpulse(impulse);
}

void RigidBody::AddForceAt(Vector3 force, Vector3 point, ForceMode mode) {
    if (!simulated_ || isKinematic_)
        return;
    simulated_->TakePlace(); // it may have been put elsewhere since the last step
    AddForce(force, mode);
    btVector3 arm = ToBullet(point) - simulated_->object.getCenterOfMassPosition();
    btVector3 torque = arm.cross(ToBullet(force) * (CountsMass(mode) ? 1 : std::max(mass, 1e-4f)));
    // The mass is already in the torque, so only modes that count it may be passed on. Arm (0, 1,
    // 0) and force (3, 0, 0) give (0, 0, -3).
    AddTorque(FromBullet(torque), IsAtOnce(mode) ? ForceMode::Impulse : ForceMode::Force);
}

void RigidBody::AddTorque(Vector3 torque, ForceMode mode) {
    if (!simulated_ || isKinematic_)
        return;
    simulated_->Wake();
    btRigidBody& object = simulated_->object;
    btVector3 turn = ToBullet(torque) * (IsAtOnce(mode) ? 1 : Clock::FixedStep);
    if (!CountsMass(mode))
        object.setAngularVelocity(object.getAngularVelocity() + turn);
    else if (simulated_->isChanged)
        simulated_->waitingTurn += turn;
    else
        object.applyTorqueImpulse(turn);
}

} // namespace engine
