// Simulation: moves the bodies, one fixed step at a time.
#pragma once

#include "engine/physics/BodyWorld.h"
#include "engine/physics/Surroundings.h"

#include <unordered_map>

namespace engine {

class Joint;
class Wheel;

class Simulation {
public:
    explicit Simulation(ColliderTable& colliders);

    void Add(SimulatedBody& body);
    void Remove(SimulatedBody& body);
    void Remove(PlacedShape& shape);
    void Rebuild(SimulatedBody& body);               // with the next step
    SimulatedBody* FindBody(const Node& node) const; // on it or above

    void Step();
    // Puts interpolating bodies on their way from the step before to the last one; 1 is exactly there.
    void ShowBetween(float part);

    BodyWorld& World() { return world_; }
    const ColliderTable& Colliders() const { return colliders_; }
    const std::vector<SimulatedBody*>& Bodies() const { return bodies_; }

    Vector3 gravity{0, -9.81f, 0};
    std::vector<Wheel*> wheels;
    std::vector<Joint*> joints;

    // Which layers each layer bumps into.
    std::array<int, 32> layers;
    void LayersChanged() { hasNewLayers_ = true; }

private:
    void TakeShape(PlacedShape& shape);
    void TakeAlone(PlacedShape& shape, bool isKinematic);
    void TakeLayer(PlacedShape& shape);
    void LeaveAlone(PlacedShape& shape);
    void Settle(SimulatedBody& body);
    void MoveAsTold(SimulatedBody& body);
    void LookAround(const SimulatedBody& body, float reach);
    Surroundings::Hit FirstHit(const SimulatedBody& body, const btVector3& way, float gap) const;
    void Advance(SimulatedBody& body, btVector3 way);
    void CatchUp(SimulatedBody& body);
    void Push(SimulatedBody& body, const Surroundings::Hit& hit, const btVector3& way);
    void ApplyForces(SimulatedBody& body);
    void GivePlaces();

    ColliderTable& colliders_;
    std::vector<SimulatedBody*> bodies_;
    std::unordered_map<const Node*, SimulatedBody*> byNode_;
    BodyWorld world_{layers};
    Surroundings around_;
    std::vector<SimulatedBody*> moved_;
    bool hasNewBodies_ = false, hasNewLayers_ = false;
};

} // namespace engine
