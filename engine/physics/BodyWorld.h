// BodyWorld: the physics library's world, with our layers and materials.
#pragma once

#include "engine/physics/SimulatedBody.h"

namespace engine {

struct BodyWorldParts {
    btDefaultCollisionConfiguration configuration;
    btCollisionDispatcher dispatcher{&configuration};
    btDbvtBroadphase broadphase;
    btSequentialImpulseConstraintSolver solver;
};

class BodyWorld : private BodyWorldParts, public btDiscreteDynamicsWorld {
public:
    explicit BodyWorld(const std::array<int, 32>& layers); // which layers each bumps into

    static void SetShape(btRigidBody& object, PlacedShape& shape); // of one that stands alone
    void AddObject(btRigidBody& object);
    void WakeAround(const btRigidBody& object);

    // What an object is made of at a point of contact, of which `index` comes from the library.
    static PlacedShape& ShapeAt(const btCollisionObject& object, int index);
    // None for what has no body of its own.
    static SimulatedBody* BodyOf(const btCollisionObject& object);

    // How fast two objects met, before the step changed that.
    struct Meeting {
        const btPersistentManifold* contacts;
        btVector3 velocity; // of the first, seen from the second
    };
    const std::vector<Meeting>& Meetings() const { return meetings_; }

private:
    void solveConstraints(btContactSolverInfo& info) override;
    void Combine(btPersistentManifold& contacts) const;

    struct Filter : btOverlapFilterCallback {
        bool needBroadphaseCollision(btBroadphaseProxy* a, btBroadphaseProxy* b) const override;
    } filter_;
    const std::array<int, 32>& layers_;
    std::vector<Meeting> meetings_;
};

} // namespace engine
