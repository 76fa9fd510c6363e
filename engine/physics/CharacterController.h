// CharacterController: an upright capsule that code moves: it slides along walls, climbs slopes and
// steps, and never passes through anything solid. Others meet it like any collider.
//
//   mover->Move((walk + fall) * Clock::FrameTime());
#pragma once

#include "engine/physics/Physics.h"

namespace engine {

class CharacterController final : public Collider {
    DESCRIBED(CharacterController)
    CharacterController() { SetCentre({0, 0, 0}); }

    float Radius() const { return radius_; }
    float Height() const { return height_; } // with its round ends
    void SetSize(float radius, float height);

    float slopeLimit = 45;     // degrees; steeper ground is a wall
    float stepOffset = 0.3f;   // it climbs what is no higher
    float skinWidth = 0.01f;   // it stays this far from everything
    float minMoveDistance = 0; // shorter moves are left out

    void Move(Vector3 way);
    bool IsGrounded() const; // something that it can stand on is just below
    // What the last move ran into, in that order.
    const std::vector<PhysicsHit>& Hits() const { return hits_; }
    Vector3 Velocity() const { return velocity_; } // of the last move

    bool IsCharacter() const override { return true; }

protected:
    std::unique_ptr<btCollisionShape> MakeShape(Vector3 scale) const override;

private:
    float radius_ = 0.5f, height_ = 2;
    std::vector<PhysicsHit> hits_;
    Vector3 velocity_;
};

} // namespace engine
