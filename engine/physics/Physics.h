// Physics: asks what stands where, and holds what all bodies share.
//
//   if (auto ground = Physics::CastRay(feet + Vector3::Up, Vector3::Down, 2, ~player))
//       step = ground->point;
//
// Shapes stand where their nodes are at the moment of asking.
#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Ray.h"
#include "engine/physics/Collider.h"

namespace engine {

struct PhysicsHit {
    Ref<Collider> collider;
    Vector3 point, normal;
    float distance = 0;

    Ref<RigidBody> Body() const { return collider->Body(); }
};

enum class Triggers { Hit, Skip };

class Physics {
public:
    static constexpr float Endless = 1e5f;
    static constexpr int AllLayers = -1;
    static constexpr int RayLayers = ~4; // all but NoRays

    // -- The nearest hit ---------------------------------------------------------------------------
    // What it starts in is not hit, nor a mesh from behind. `passing` lets it through.
    static std::optional<PhysicsHit> CastRay(Vector3 from, Vector3 direction,
                                             float length = Endless, int layers = RayLayers,
                                             Triggers triggers = Triggers::Hit,
                                             const RigidBody* passing = nullptr);
    static std::optional<PhysicsHit> CastRay(const Ray& ray, float length = Endless,
                                             int layers = RayLayers,
                                             Triggers triggers = Triggers::Hit) {
        return CastRay(ray.origin, ray.direction, length, layers, triggers);
    }
    static std::optional<PhysicsHit> CastSphere(Vector3 centre, float radius, Vector3 direction,
                                                float length = Endless, int layers = RayLayers,
                                                Triggers triggers = Triggers::Hit);
    static std::optional<PhysicsHit> CastBox(Vector3 centre, Vector3 half, Quaternion rotation,
                                             Vector3 direction, float length = Endless,
                                             int layers = RayLayers,
                                             Triggers triggers = Triggers::Hit);

    // -- Everything in the way, the nearest first ----------------------------------------------------
    static std::vector<PhysicsHit> CastRayAll(Vector3 from, Vector3 direction,
                                              float length = Endless, int layers = RayLayers,
                                              Triggers triggers = Triggers::Hit);
    // Balls and boxes also hit what they start in, at distance 0.
    static std::vector<PhysicsHit> CastSphereAll(Vector3 centre, float radius, Vector3 direction,
                                                 float length = Endless, int layers = RayLayers,
                                                 Triggers triggers = Triggers::Hit);
    static std::vector<PhysicsHit> CastBoxAll(Vector3 centre, Vector3 half, Quaternion rotation,
                                              Vector3 direction, float length = Endless,
                                              int layers = RayLayers,
                                              Triggers triggers = Triggers::Hit);

    // -- What is there ---------------------------------------------------------------------------------
    using Colliders = std::vector<Ref<Collider>>;
    static Colliders FindInSphere(Vector3 centre, float radius, int layers = AllLayers,
                                  Triggers triggers = Triggers::Hit);
    static Colliders FindInBox(Vector3 centre, Vector3 half, Quaternion rotation = {},
                               int layers = AllLayers, Triggers triggers = Triggers::Hit);
    // A capsule, by the centres of its two round ends.
    static Colliders FindInCapsule(Vector3 from, Vector3 to, float radius, int layers = AllLayers,
                                   Triggers triggers = Triggers::Hit);

    // -- For all bodies ----------------------------------------------------------------------------------
    static Vector3 Gravity();
    // Layers bump into each other and notice each other's triggers unless told not to.
    static void SetLayersMeet(int a, int b, bool meet);
};

} // namespace engine
