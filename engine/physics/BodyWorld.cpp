/*
 * A Bullet world with its own rules for which shapes meet and how they rub and bounce. An object's
 * user pointer leads to its shape or body, and the user index says which. Layers are tested twice:
 * AddObject gives each object masks for the filter on pairs, and Combine sorts out single
 * contacts. solveConstraints runs Combine just before Bullet's solver, so its results count in the
 * same step.
 */
#include "engine/physics/BodyWorld.h"

namespace engine {

// An object's number tells whether a single shape or a whole body stands behind it.
static constexpr int IsSingle = 1;

BodyWorld::BodyWorld(const std::array<int, 32>& layers)
    : btDiscreteDynamicsWorld(&dispatcher, &broadphase, &solver, &configuration), layers_(layers) {
    setGravity({0, 0, 0}); // each body gets its own
    // Bullet then renews only the boxes of active objects, so a resting or static one that is
    // moved by hand needs its box updated separately.
    setForceUpdateAllAabbs(false);
    getPairCache()->setOverlapFilterCallback(&filter_);
    btContactSolverInfo& info = getSolverInfo();
    info.m_splitImpulsePenetrationThreshold = 0; // what overlaps is moved apart, not thrown
    info.m_restitutionVelocityThreshold = 0.5f;  // more than gravity gives in a step
}

// The result may be null for a single shape, which Combine allows for.
SimulatedBody* BodyWorld::BodyOf(const btCollisionObject& object) {
    return object.getUserIndex() == IsSingle
               ? static_cast<PlacedShape*>(object.getUserPointer())->body
               : static_cast<SimulatedBody*>(object.getUserPointer());
}

PlacedShape& BodyWorld::ShapeAt(const btCollisionObject& object, int index) {
    if (object.getUserIndex() == IsSingle)
        return *static_cast<PlacedShape*>(object.getUserPointer());
    // A contact's index is used directly, so `solids` has to be in the order of the child shapes.
    return *static_cast<SimulatedBody*>(object.getUserPointer())->solids[index];
}

void BodyWorld::AddObject(btRigidBody& object) {
    int own = 0;
    if (object.getUserIndex() == IsSingle)
        own = int(1u << ShapeAt(object, 0).layer);
    else
        for (const PlacedShape* shape : BodyOf(object)->solids)
            own |= int(1u << shape->layer);
    int others = 0;
    // A body takes the layers of all its shapes together: with shapes in layers 0 and 3, `own` is
    // 1 | 8 = 9, and it may meet what either of them may. That lets through too much for a single
    // shape, which Combine puts right.
    for (int layer = 0; layer < 32; ++layer)
        if (own & int(1u << layer))
            others |= layers_[layer];
    // This also gives a moving body the world's gravity, here 0, unless its flags forbid it, so
    // its own has to be set afterwards.
    addRigidBody(&object, own, others);
}

bool BodyWorld::Filter::needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const {
    auto moves = [](const btBroadphaseProxy* proxy) {
        return !static_cast<btCollisionObject*>(proxy->m_clientObject)->isStaticOrKinematicObject();
    };
    // Both sides must accept each other, and two objects that are static or kinematic never make a
    // pair.
    return (a->m_collisionFilterGroup & b->m_collisionFilterMask) &&
           (b->m_collisionFilterGroup & a->m_collisionFilterMask) && (moves(a) || moves(b));
}

// Has to come before AddObject, which finds the layer through these two values.
void BodyWorld::SetShape(btRigidBody& object, PlacedShape& shape) {
    object.setUserPointer(&shape);
    object.setUserIndex(IsSingle);
}

void BodyWorld::WakeAround(const btRigidBody& object) {
    struct Waker : btBroadphaseAabbCallback {
        bool process(const btBroadphaseProxy* proxy) override {
            auto* object = static_cast<btCollisionObject*>(proxy->m_clientObject);
            if (!object->isStaticOrKinematicObject())
                object->activate(true);
            return true;
        }
    } waker;
    // Neighbours that merely rest against the object may lie just outside its box, so the box is
    // widened a little on all sides.
    btVector3 low, high, room(0.05f, 0.05f, 0.05f);
    object.getAabb(low, high);
    broadphase.aabbTest(low - room, high + room, waker);
}

void BodyWorld::solveConstraints(btContactSolverInfo& info) {
    meetings_.clear();
    for (int i = 0; i < dispatcher.getNumManifolds(); ++i) {
        btPersistentManifold& contacts = *dispatcher.getManifoldByIndexInternal(i);
        if (contacts.getNumContacts() == 0)
            continue;
        Combine(contacts);
        auto velocity = [](const btCollisionObject* object) {
            return static_cast<const btRigidBody*>(object)->getLinearVelocity();
        };
        // Velocities are taken before the solver changes them, so they tell how fast the two met.
        // The pointer belongs to the dispatcher and holds only until contacts are next renewed.
        meetings_.push_back(
            {&contacts, velocity(contacts.getBody0()) - velocity(contacts.getBody1())});
    }
    btDiscreteDynamicsWorld::solveConstraints(info);
}

// For 0.4 and 0.8, Average gives 0.6, Multiply 0.32, Minimum 0.4 and Maximum 0.8.
static float Combined(float a, float b, engine::Combine how) {
    switch (how) {
    case Combine::Average: return (a + b) / 2;
    case Combine::Multiply: return a * b;
    case Combine::Minimum: return std::min(a, b);
    case Combine::Maximum: return std::max(a, b);
    }
    return a;
}

static bool IsSliding(const btManifoldPoint& point, const btCollisionObject& a,
                      const btCollisionObject& b) {
    auto velocity = [&](const btCollisionObject& object) {
        const auto& body = static_cast<const btRigidBody&>(object);
        return body.getVelocityInLocalPoint(point.m_positionWorldOnB -
                                            body.getCenterOfMassPosition());
    };
    btVector3 way = velocity(a) - velocity(b);
    // Only motion along the surface counts, so the part along the normal is taken off. The limit
    // is the square of 0.05: a speed of 0.06 slides, 0.04 doesn't.
    return (way - point.m_normalWorldOnB * way.dot(point.m_normalWorldOnB)).length2() > 0.0025f;
}

// The shapes in one body may differ in layer and material, and a material may change while two touch.
void BodyWorld::Combine(btPersistentManifold& contacts) const {
    static const PhysicMaterial ordinary;
    auto materialOf = [](const PlacedShape& shape) -> const PhysicMaterial& {
        return shape.collider.Material() ? *shape.collider.Material() : ordinary;
    };
    const btCollisionObject &first = *contacts.getBody0(), &second = *contacts.getBody1();
    if (SimulatedBody* body = BodyOf(first); body && body->Passes(BodyOf(second)))
        return contacts.clearManifold();
    // Runs backwards because removing a contact moves the last one into its place, and that one
    // has been dealt with by then.
    for (int i = contacts.getNumContacts(); i-- > 0;) {
        btManifoldPoint& point = contacts.getContactPoint(i);
        const PlacedShape& a = ShapeAt(first, point.m_index0);
        const PlacedShape& b = ShapeAt(second, point.m_index1);
        if (!(layers_[a.layer] & int(1u << b.layer))) {
            contacts.removeContactPoint(i);
            continue;
        }
        const PhysicMaterial &one = materialOf(a), &other = materialOf(b);
        // When the two materials disagree, the way with the greater enum value wins, so the order
        // of that enum matters.
        engine::Combine friction = std::max(one.frictionCombine, other.frictionCombine);
        engine::Combine bounce = std::max(one.bounceCombine, other.bounceCombine);
        point.m_combinedFriction =
            IsSliding(point, first, second)
                ? Combined(one.dynamicFriction, other.dynamicFriction, friction)
                : Combined(one.staticFriction, other.staticFriction, friction);
        point.m_combinedRestitution = Combined(one.bounciness, other.bounciness, bounce);
    }
}

} // namespace engine
