// PlacedShape: a running collider as the physics library has it: its shape where its node stands.
#pragma once

#include "engine/physics/Bullet.h"
#include "engine/physics/Collider.h"

struct btDbvtNode;

namespace engine {

struct SimulatedBody;

struct PlacedShape {
    PlacedShape(Collider& collider, std::uint32_t number)
        : collider(collider), number(number), isCharacter(collider.IsCharacter()) {}

    Collider& collider;
    const std::uint32_t number; // rises with each that starts
    const bool isCharacter;
    std::shared_ptr<btCollisionShape> shape; // none when there is nothing to touch
    Vector3 scale;
    btTransform place = btTransform::getIdentity();
    btVector3 low{0, 0, 0}, high{0, 0, 0}; // the upright box around it
    btDbvtNode* leaf = nullptr;            // in the tree of the ColliderTable
    int index = -1;                        // in its list
    long movedIn = 0;                      // the last step that saw it move
    unsigned changes = 0;                  // of its place or shape

    // In the simulation.
    SimulatedBody* body = nullptr;          // that of its RigidBody
    std::unique_ptr<btRigidBody> object;    // unless its body moves by itself, or it is a trigger
    std::shared_ptr<btCollisionShape> used; // by that object
    int layer = 0;
    bool isListed = false; // among those that the next step looks at

    // A body or a character; two others never begin to touch.
    bool CanMove() const { return body || isCharacter; }
    int LayerBit() const { return int(1u << collider.ThisNode().Layer()); }
    bool IsSolid() const { return shape && !collider.IsTrigger(); }
    const btConvexShape* Convex() const {
        return shape && shape->isConvex() ? static_cast<const btConvexShape*>(shape.get())
                                          : nullptr;
    }
    bool Overlaps(const btVector3& from, const btVector3& to) const {
        return TestAabbAgainstAabb2(low, high, from, to);
    }
};

} // namespace engine
