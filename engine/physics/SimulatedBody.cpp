/*
 * Carries the shapes, weight and place of a RigidBody over into its Bullet object. TakeParts comes
 * first after a change of shapes, since it finds the centre that TakePlace needs and the inertia
 * that TakeMass needs, and resets what those two compare against. The other two return early when
 * nothing differs. The object's origin is the centre of mass, not the node, so each passage
 * between them goes through `centre`.
 */
#include "engine/physics/SimulatedBody.h"

namespace engine {

SimulatedBody::SimulatedBody(RigidBody& owner)
    : owner(owner), object(btRigidBody::btRigidBodyConstructionInfo(1, nullptr, &nothing)) {
    object.setUserPointer(this);
    object.setFlags(BT_DISABLE_WORLD_GRAVITY); // and no gyroscopic forces, which frozen turns break
    object.setSleepingThresholds(0.05f, 0.1f);
}

btTransform SimulatedBody::PlaceOfNode() const {
    return btTransform(ToBullet(ThisNode().Rotation()), ToBullet(ThisNode().Position()));
}

SimulatedBody::Pose SimulatedBody::PoseNow() const {
    const btTransform& place = object.getWorldTransform();
    // Steps back from the centre of mass to the node: unturned, with centre (0, 1, 0) and the
    // object at height 5, the node is at 4.
    return {FromBullet(place * -centre), FromBullet(place.getRotation())};
}

// Takes the upright box around the shape, so a ball of radius 1 counts as 8. The lower limit keeps
// flat shapes from causing a division by zero.
static float VolumeOf(const btCollisionShape& shape) {
    btVector3 low, high;
    shape.getAabb(btTransform::getIdentity(), low, high);
    btVector3 size = high - low;
    return std::max(size.x() * size.y() * size.z(), 1e-9f);
}

void SimulatedBody::TakeParts() {
    isChanged = false;
    // The parts hold bare pointers, so they must be emptied before `held` lets go of the shapes.
    while (parts.getNumChildShapes() > 0)
        parts.removeChildShapeByIndex(parts.getNumChildShapes() - 1);
    solids.clear();
    held.clear();
    if (MovesByItself())
        for (PlacedShape* shape : shapes)
            if (shape->IsSolid()) {
                solids.push_back(shape);
                held.push_back(shape->shape);
            }

    btTransform toNode = PlaceOfNode().inverse();
    float volume = 0;
    btVector3 middle(0, 0, 0);
    for (PlacedShape* shape : solids) {
        volume += VolumeOf(*shape->shape);
        // Weighs each origin by volume: volumes 1 and 3 at 0 and 4 put the middle at 12 / 4 = 3.
        middle += (toNode * shape->place.getOrigin()) * VolumeOf(*shape->shape);
    }
    if (owner.hasCentreOfMass_)
        centre = toNode * ToBullet(ThisNode().PointToWorld(owner.centreOfMass_));
    else
        centre = volume > 0 ? middle / volume : btVector3(0, 0, 0);

    // Summed for a whole mass of 1, which TakeMass multiplies by the real one, so a new mass needs
    // no new parts.
    inertia_.setZero();
    for (PlacedShape* shape : solids) {
        btTransform place = toNode * shape->place;
        place.getOrigin() -= centre;
        parts.addChildShape(place, shape->shape.get());

        float share = VolumeOf(*shape->shape) / volume;
        btVector3 own, way = place.getOrigin();
        shape->shape->calculateLocalInertia(share, own);
        btMatrix3x3 turned = place.getBasis().scaled(own) * place.getBasis().transpose();
        // Adds the part's own inertia, turned into the node's axes, and that of its distance:
        // share 0.5 at (2, 0, 0) adds 0, 2 and 2. Only the diagonal is kept.
        for (int axis = 0; axis < 3; ++axis)
            inertia_[axis] += turned[axis][axis] + share * (way.length2() - way[axis] * way[axis]);
    }
    if (solids.empty())
        inertia_.setValue(0.1f, 0.1f, 0.1f); // of a ball as wide as 1
    btVector3 low, high;
    parts.getAabb(btTransform::getIdentity(), low, high);
    thickness = solids.empty() ? 0 : (high - low)[(high - low).minAxis()];
    object.setCollisionShape(solids.empty() ? static_cast<btCollisionShape*>(&nothing) : &parts);
    // The object must get the new inertia even if mass and freezes are the same.
    taken_ = {};
    placeVersion = 0; // the place of the new centre
}

void SimulatedBody::TakeMass() {
    Weights wanted{std::max(owner.mass, 1e-4f), owner.freezes, owner.IsKinematic()};
    if (taken_ == wanted)
        return;
    taken_ = wanted;
    auto isFree = [&](int freeze) { return float(!(wanted.freezes & freeze)); };
    int flags = object.getCollisionFlags() & ~btCollisionObject::CF_KINEMATIC_OBJECT;
    if (wanted.isKinematic) {
        object.setMassProps(0, {0, 0, 0});
        object.setCollisionFlags(flags | btCollisionObject::CF_KINEMATIC_OBJECT);
    } else {
        object.setCollisionFlags(flags);
        object.setMassProps(wanted.mass, inertia_ * wanted.mass);
        object.setLinearFactor(
            {isFree(RigidBody::FreezeX), isFree(RigidBody::FreezeY), isFree(RigidBody::FreezeZ)});
        // A zero here stops turning about that axis of the node. It has to follow setMassProps,
        // which works out the inverse inertia afresh.
        object.setInvInertiaDiagLocal(object.getInvInertiaDiagLocal() *
                                      btVector3(isFree(RigidBody::FreezeTurnX),
                                                isFree(RigidBody::FreezeTurnY),
                                                isFree(RigidBody::FreezeTurnZ)));
    }
    object.updateInertiaTensor();
}

void SimulatedBody::TakePlace() {
    // While the versions agree, the object leads and the node holds nothing new.
    if (ThisNode().PlaceVersion() == placeVersion)
        return;
    placeVersion = ThisNode().PlaceVersion();
    if (ThisNode().Position() != toldAt) // put elsewhere since
        goTo.reset();
    if (ThisNode().Rotation() != turnedAt)
        turnTo.reset();
    btTransform place = PlaceOfNode();
    place.setOrigin(place * centre);
    object.setWorldTransform(place);
    if (!isTold) // told to move, a kinematic body gets its speed from the difference
        object.setInterpolationWorldTransform(place);
    object.updateInertiaTensor();
    // Equal poses make a jump show at once instead of gliding across the gap.
    now = before = PoseNow();
    Wake();
}

} // namespace engine
