/*
 * Answers what a ray, a moved ball or box, or a resting shape meets among the colliders. Each
 * question goes to the collider table for candidates by their bounds, drops those that the layers
 * and triggers rule out, and only then tests the real shapes. Rays do this by themselves; the rest
 * goes through Cast, whose way must be set before Nearest or All and stays zero for Overlapping.
 * Lists of hits come back with the nearest first.
 */
#include "engine/physics/Physics.h"

#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rays.h"

namespace engine {

namespace {

bool IsAsked(const PlacedShape& shape, int layers, Triggers triggers) {
    // `layers` has one bit for each layer: 6 lets through the bits 2 and 4.
    return layers & shape.LayerBit() && (triggers == Triggers::Hit || !shape.collider.IsTrigger());
}

const ColliderTable& Colliders() {
    // Called for each question, so that colliders changed since the last one are found where they
    // are now.
    PhysicsWorld::Get().colliders.Follow();
    return PhysicsWorld::Get().colliders;
}

// Long rays are cut to where anything is, since precision goes with their length.
btVector3 WayOf(const ColliderTable& colliders, Vector3 from, Vector3 direction, float length) {
    // Takes the farther side of the bounds on each axis, so nothing can lie beyond. From (0,0,0),
    // with bounds from 0 to 10 on each axis, that is 17.3, and with 1 to spare a ray of a million
    // becomes 18.3 long. The direction's own length doesn't matter.
    auto [low, high] = colliders.Bounds();
    btVector3 start = ToBullet(from);
    btVector3 far = (start - low).absolute();
    far.setMax((high - start).absolute());
    return ToBullet(direction.Normalised()) * std::min(length, far.length() + 1);
}

PhysicsHit HitOf(PlacedShape& shape, const btVector3& point, const btVector3& normal,
                 float distance) {
    return {&shape.collider, FromBullet(point), FromBullet(normal), distance};
}

void Sort(std::vector<PhysicsHit>& hits) {
    std::sort(hits.begin(), hits.end(),
              [](const auto& a, const auto& b) { return a.distance < b.distance; });
}

// -- Shapes that are moved ------------------------------------------------------------------------------

struct Cast {
    // Only a reference: the shape has to outlive the cast.
    const btConvexShape& shape;
    btTransform from;
    btVector3 way{0, 0, 0};
    int layers;
    Triggers triggers;

    Cast(const btConvexShape& shape, Vector3 centre, Quaternion rotation, int layers,
         Triggers triggers)
        : shape(shape), from(ToBullet(rotation), ToBullet(centre)), layers(layers),
          triggers(triggers) {}

    template <class Visit>
    void Each(const Visit& visit) const {
        // The box around the whole move: each side is pushed out only where the way leads. A box
        // from 0 to 1 on each axis, moved by (3,-2,0), covers 0 to 4, -2 to 1 and 0 to 1.
        btVector3 low, high, none(0, 0, 0), back = way, forth = way;
        shape.getAabb(from, low, high);
        back.setMin(none);
        forth.setMax(none);
        Surroundings around;
        Colliders().EachIn(low + back, high + forth, [&](PlacedShape& other) {
            if (!IsAsked(other, layers, triggers))
                return;
            // Holds one collider at a time, so whatever is hit surely belongs to `other`.
            around.Clear();
            around.Add(other, low + back, high + forth);
            visit(other, around);
        });
    }

    std::optional<PhysicsHit> Nearest() const {
        std::optional<PhysicsHit> nearest;
        Each([&](PlacedShape& other, const Surroundings& around) {
            auto hit = around.Sweep(shape, from, way);
            float distance = hit.part * way.length();
            // What the shape overlaps at the start isn't a hit here, unlike in All. That test
            // comes last, so only a collider that would be the nearest has to take it.
            if (hit && (!nearest || distance < nearest->distance) && !around.Overlaps(shape, from))
                nearest = HitOf(other, hit.point, hit.normal, distance);
        });
        return nearest;
    }

    std::vector<PhysicsHit> All() const {
        std::vector<PhysicsHit> hits;
        Each([&](PlacedShape& other, const Surroundings& around) {
            // An overlap at the start has no point of impact, so it gets the shape's centre, a
            // normal against the way and a distance of 0, which puts it first.
            if (around.Overlaps(shape, from))
                hits.push_back(HitOf(other, from.getOrigin(), -way.normalized(), 0));
            else if (auto hit = around.Sweep(shape, from, way))
                hits.push_back(HitOf(other, hit.point, hit.normal, hit.part * way.length()));
        });
        Sort(hits);
        return hits;
    }

    Physics::Colliders Overlapping() const {
        Physics::Colliders found;
        Each([&](PlacedShape& other, const Surroundings& around) {
            if (around.Overlaps(shape, from))
                found.emplace_back(&other.collider);
        });
        return found;
    }
};

btBoxShape BoxOf(Vector3 half) {
    btBoxShape box(ToBullet(half));
    // The margin rounds a box within its size, so it must stay small beside the thinnest side:
    // 0.01 for a half of 1, but 0.005 for a half of 0.05.
    box.setMargin(std::min(0.01f, std::min({half.x, half.y, half.z}) / 10));
    return box;
}

} // namespace

// -- Rays ------------------------------------------------------------------------------------------------

std::optional<PhysicsHit> Physics::CastRay(Vector3 from, Vector3 direction, float length,
                                           int layers, Triggers triggers,
                                           const RigidBody* passing) {
    // Within these methods Colliders alone would mean the type Physics::Colliders, hence the
    // namespace.
    const ColliderTable& colliders = engine::Colliders();
    btVector3 start = ToBullet(from), way = WayOf(colliders, from, direction, length);
    // Without a length or a direction there is nothing to follow.
    if (way.fuzzyZero())
        return {};
    RayMeeting nearest;
    PlacedShape* met = nullptr;
    // `met` is replaced at each success without comparing. This relies on MeetsRay getting the
    // nearest meeting so far and agreeing only to a nearer one.
    colliders.EachAlong(start, way, nearest.part, [&](PlacedShape& shape) {
        if (IsAsked(shape, layers, triggers) &&
            !(passing && shape.body && &shape.body->owner == passing) &&
            MeetsRay(shape, start, way, nearest))
            met = &shape;
    });
    if (!met)
        return {};
    // The part is a share of the way: 0.25 of a way of 8 is a distance of 2.
    return HitOf(*met, start + way * nearest.part, nearest.normal, nearest.part * way.length());
}

std::vector<PhysicsHit> Physics::CastRayAll(Vector3 from, Vector3 direction, float length,
                                            int layers, Triggers triggers) {
    const ColliderTable& colliders = engine::Colliders();
    btVector3 start = ToBullet(from), way = WayOf(colliders, from, direction, length);
    std::vector<PhysicsHit> hits;
    if (way.fuzzyZero())
        return hits;
    colliders.EachAlong(start, way, 1, [&](PlacedShape& shape) {
        // A new one for each collider, so that a near hit doesn't hide those behind it.
        RayMeeting meeting;
        if (IsAsked(shape, layers, triggers) && MeetsRay(shape, start, way, meeting))
            hits.push_back(HitOf(shape, start + way * meeting.part, meeting.normal,
                                 meeting.part * way.length()));
    });
    Sort(hits);
    return hits;
}

// -- Balls and boxes -------------------------------------------------------------------------------------

std::optional<PhysicsHit> Physics::CastSphere(Vector3 centre, float radius, Vector3 direction,
                                              float length, int layers, Triggers triggers) {
    btSphereShape ball(radius);
    Cast cast(ball, centre, {}, layers, triggers);
    // Cut by the distance from the centre, as for a ray.
    cast.way = WayOf(engine::Colliders(), centre, direction, length);
    return cast.Nearest();
}

std::optional<PhysicsHit> Physics::CastBox(Vector3 centre, Vector3 half, Quaternion rotation,
                                           Vector3 direction, float length, int layers,
                                           Triggers triggers) {
    btBoxShape box = BoxOf(half);
    Cast cast(box, centre, rotation, layers, triggers);
    cast.way = WayOf(engine::Colliders(), centre, direction, length);
    return cast.Nearest();
}

// Also lists what the ball overlaps at the start, which CastSphere leaves out.
std::vector<PhysicsHit> Physics::CastSphereAll(Vector3 centre, float radius, Vector3 direction,
                                               float length, int layers, Triggers triggers) {
    btSphereShape ball(radius);
    Cast cast(ball, centre, {}, layers, triggers);
    cast.way = WayOf(engine::Colliders(), centre, direction, length);
    return cast.All();
}

std::vector<PhysicsHit> Physics::CastBoxAll(Vector3 centre, Vector3 half, Quaternion rotation,
                                            Vector3 direction, float length, int layers,
                                            Triggers triggers) {
    btBoxShape box = BoxOf(half);
    Cast cast(box, centre, rotation, layers, triggers);
    cast.way = WayOf(engine::Colliders(), centre, direction, length);
    return cast.All();
}

Physics::Colliders Physics::FindInSphere(Vector3 centre, float radius, int layers,
                                         Triggers triggers) {
    btSphereShape ball(radius);
    // The way stays zero, so only the ball's own bounds are searched.
    return Cast(ball, centre, {}, layers, triggers).Overlapping();
}

Physics::Colliders Physics::FindInBox(Vector3 centre, Vector3 half, Quaternion rotation, int layers,
                                      Triggers triggers) {
    btBoxShape box = BoxOf(half);
    return Cast(box, centre, rotation, layers, triggers).Overlapping();
}

Physics::Colliders Physics::FindInCapsule(Vector3 from, Vector3 to, float radius, int layers,
                                          Triggers triggers) {
    // Bullet wants the height between the centres of the two caps. From (0,0,0) to (0,2,0) with a
    // radius of 0.5 it is 2, and the capsule reaches from -0.5 to 2.5.
    btCapsuleShape capsule(radius, (to - from).Length());
    // Bullet's capsule stands upright around its middle, so it is turned from up to the line
    // between the ends.
    return Cast(capsule, (from + to) / 2, Quaternion::FromTo(Vector3::Up, to - from), layers,
                triggers)
        .Overlapping();
}

// -- For all bodies --------------------------------------------------------------------------------------

Vector3 Physics::Gravity() { return PhysicsWorld::Get().simulation.gravity; }

void Physics::SetLayersMeet(int a, int b, bool meet) {
    auto& layers = PhysicsWorld::Get().simulation.layers;
    auto set = [&](int from, int to) {
        // Layers must lie from 0 to 31; the unsigned 1 lets 31 be shifted too. For the layers 1
        // and 3, layers[1] changes its bit 8 and layers[3] its bit 2, so the table reads the same
        // from either side.
        int bit = int(1u << to);
        layers[from] = meet ? layers[from] | bit : layers[from] & ~bit;
    };
    set(a, b);
    set(b, a);
    // Told once, after both entries are set, so that the simulation never sees them disagree.
    PhysicsWorld::Get().simulation.LayersChanged();
}

} // namespace engine
