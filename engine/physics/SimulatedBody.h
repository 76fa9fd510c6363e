// SimulatedBody: a running RigidBody as the physics library has it.
#pragma once

#include "engine/physics/PlacedShape.h"
#include "engine/physics/RigidBody.h"

namespace engine {

struct SimulatedBody {
    explicit SimulatedBody(RigidBody& owner);

    RigidBody& owner;
    btCompoundShape parts{false};
    btEmptyShape nothing;      // when it has no parts
    btRigidBody object;        // its origin is the centre of mass, its axes those of the node
    btVector3 centre{0, 0, 0}; // of mass, from the node along these axes
    float thickness = 0;       // of its parts, where they are thinnest

    std::vector<PlacedShape*> shapes; // all its colliders
    std::vector<PlacedShape*> solids; // those in `parts`, in their order
    std::vector<std::shared_ptr<btCollisionShape>> held;
    std::vector<const SimulatedBody*> joined; // which it passes through
    bool isChanged = true;                    // its parts or its kind; settled by the next step

    btVector3 waitingTurn{0, 0, 0}; // until its parts tell how hard it turns

    unsigned placeVersion = 0; // of the node, when both agreed
    std::optional<Vector3> goTo;
    Vector3 toldAt; // where the node was then
    std::optional<Quaternion> turnTo;
    Quaternion turnedAt; // the same for its rotation
    bool isTold = false; // a kinematic one moves by request in this step

    // The node's place after the last two steps.
    struct Pose {
        Vector3 position;
        Quaternion rotation;
    } before, now;

    Node& ThisNode() const { return owner.ThisNode(); }
    bool Passes(const SimulatedBody* other) const {
        return other == this || std::find(joined.begin(), joined.end(), other) != joined.end();
    }
    bool MovesByItself() const { return !owner.IsKinematic(); }

    void TakeParts();
    void TakeMass();                 // also its freezes
    void TakePlace();                // from the node, if that was moved
    btTransform PlaceOfNode() const; // without scale
    Pose PoseNow() const;
    void Wake() { object.activate(true); }

private:
    struct Weights {
        float mass = 0;
        int freezes = -1;
        bool isKinematic = false;
        bool operator==(const Weights&) const = default;
    } taken_;
    btVector3 inertia_{0, 0, 0}; // of a mass of 1
};

} // namespace engine
