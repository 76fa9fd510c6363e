/*
 * Keeps the bodies and fits changed colliders into the Bullet world. A solid collider under a body
 * that moves by itself becomes a part of that body's compound shape; any other solid one gets an
 * object of its own. TakeShape decides between the two and only marks the body as changed, so that
 * many changed colliders cost one Settle in the step. When a body leaves, its colliders are marked
 * as changed and find their new place with the next step.
 */
#include "engine/physics/Simulation.h"

#include "engine/physics/Joint.h"

namespace engine {

// With every bit set, each layer bumps into all layers until told otherwise.
Simulation::Simulation(ColliderTable& colliders) : colliders_(colliders) { layers.fill(-1); }

void Simulation::Add(SimulatedBody& body) {
    bodies_.push_back(&body);
    byNode_[&body.ThisNode()] = &body;
    // The body enters the world only in Settle. Any collider may stand at or below its node, so
    // the next step has to look at all of them.
    hasNewBodies_ = true;
}

void Simulation::Remove(SimulatedBody& body) {
    for (Joint* joint : joints)
        if (joint->own_ == &body || joint->held_ == &body)
            joint->LetGo();
    std::erase(bodies_, &body);
    std::erase_if(byNode_, [&](const auto& known) { return known.second == &body; });
    for (PlacedShape* shape : body.shapes) {
        shape->body = nullptr;
        colliders_.Changed(*shape);
    }
    world_.removeRigidBody(&body.object);
}

void Simulation::Rebuild(SimulatedBody& body) {
    body.isChanged = true;
    for (PlacedShape* shape : body.shapes)
        colliders_.Changed(*shape);
}

void Simulation::Remove(PlacedShape& shape) {
    LeaveAlone(shape);
    if (!shape.body)
        return;
    std::erase(shape.body->shapes, &shape);
    // Settled at once, so that the compound doesn't go on with a part that is leaving. What wasn't
    // among the solids needs no rebuild.
    if (std::erase(shape.body->solids, &shape) > 0)
        Settle(*shape.body);
}

SimulatedBody* Simulation::FindBody(const Node& node) const {
    if (byNode_.empty())
        return nullptr;
    for (Ref<Node> above(const_cast<Node*>(&node)); above; above = above->Parent())
        if (auto found = byNode_.find(above.Get()); found != byNode_.end())
            return found->second;
    return nullptr;
}

// -- What changed since the last step --------------------------------------------------------------------

void Simulation::TakeShape(PlacedShape& shape) {
    // The layer comes first: TakeLayer drops the object of its own, and TakeAlone makes it again
    // with the new layer.
    if (hasNewLayers_ || shape.collider.ThisNode().Layer() != shape.layer)
        TakeLayer(shape);
    SimulatedBody* body = shape.isCharacter ? nullptr : FindBody(shape.collider.ThisNode());
    if (body != shape.body) {
        if (shape.body) {
            std::erase(shape.body->shapes, &shape);
            shape.body->isChanged = true;
        }
        if ((shape.body = body)) {
            body->shapes.push_back(&shape);
            body->isChanged = true;
        }
    }
    if (!body || !body->MovesByItself()) {
        TakeAlone(shape, body || shape.isCharacter);
        return;
    }
    LeaveAlone(shape);
    if (shape.shape && !shape.Convex())
        colliders_.Reshape(shape.collider); // on a body that moves, a mesh becomes its hull
    // One index serves `solids`, `held` and the children of `parts`. For a shape that isn't found
    // it lies past the end, and the conditions below stop before using it.
    auto part = std::find(body->solids.begin(), body->solids.end(), &shape);
    int index = int(part - body->solids.begin());
    if (shape.IsSolid() != (part != body->solids.end()) ||
        (shape.IsSolid() && body->held[index] != shape.shape)) {
        body->isChanged = true;
    } else if (shape.IsSolid()) {
        // Its node may have moved against that of the body.
        btTransform place = body->PlaceOfNode().inverse() * shape.place;
        place.getOrigin() -= body->centre;
        const btTransform& known = body->parts.getChildTransform(index);
        // Rounding must not cost a rebuild: only a shift of more than 0.001, whose square is 1e-6,
        // or a turn of more than 0.001 radians counts.
        body->isChanged |= place.getOrigin().distance2(known.getOrigin()) > 1e-6f ||
                           place.getRotation().angleShortestPath(known.getRotation()) > 1e-3f;
    }
}

// As an object of its own, which nothing moves but its node.
void Simulation::TakeAlone(PlacedShape& shape, bool isKinematic) {
    bool wasKinematic = shape.object && shape.object->isKinematicObject();
    if (shape.object &&
        (!shape.IsSolid() || shape.used != shape.shape || wasKinematic != isKinematic))
        LeaveAlone(shape);
    if (!shape.IsSolid())
        return;
    if (!shape.object) {
        // Keeps the shape alive that the object points to, even when the collider gets another
        // one; LeaveAlone therefore lets go of the object first.
        shape.used = shape.shape;
        btRigidBody::btRigidBodyConstructionInfo info(0, nullptr, shape.shape.get());
        info.m_startWorldTransform = shape.place;
        shape.object = std::make_unique<btRigidBody>(info);
        BodyWorld::SetShape(*shape.object, shape);
        if (isKinematic)
            shape.object->setCollisionFlags(btCollisionObject::CF_KINEMATIC_OBJECT);
        world_.AddObject(*shape.object);
        return;
    }
    if (!isKinematic)
        world_.WakeAround(*shape.object);
    shape.object->setWorldTransform(shape.place);
    // Bullet takes the speed of a kinematic object from the difference between these two
    // transforms. A requested move keeps the old one and so pushes what it meets; any other move
    // is a jump.
    if (!shape.body || !shape.body->isTold)
        shape.object->setInterpolationWorldTransform(shape.place); // no speed
    world_.updateSingleAabb(shape.object.get());
    if (isKinematic)
        shape.object->activate(true);
    else
        world_.WakeAround(*shape.object);
}

void Simulation::LeaveAlone(PlacedShape& shape) {
    if (!shape.object)
        return;
    world_.WakeAround(*shape.object);
    world_.removeRigidBody(shape.object.get());
    shape.object = nullptr;
    shape.used = nullptr;
}

void Simulation::TakeLayer(PlacedShape& shape) {
    shape.layer = shape.collider.ThisNode().Layer();
    shape.movedIn = colliders_.Step(); // it may meet others without a move
    LeaveAlone(shape);
    if (shape.body)
        shape.body->isChanged = true;
}

void Simulation::Settle(SimulatedBody& body) {
    // Out of the world while its shape changes. The order matters: the mass needs the inertia of
    // the parts, the place needs their centre, and the waiting turn becomes spin only once the
    // inertia is known.
    world_.removeRigidBody(&body.object);
    body.TakeParts();
    body.TakeMass();
    body.TakePlace();
    body.object.applyTorqueImpulse(std::exchange(body.waitingTurn, {0, 0, 0}));
    world_.AddObject(body.object);
}

} // namespace engine
