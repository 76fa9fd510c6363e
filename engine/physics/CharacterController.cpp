/*
 * Moves an upright capsule by sweeping it through the shapes around it. Move brings the collider
 * table up to date and lets a Walker push the capsule out of overlaps, then go up, level and down
 * in turn; the way covered then moves the node. Level ways slide along walls and may be tried
 * again from a step higher, while downward ways end on ground that carries. IsGrounded uses a
 * Walker for one short sweep down. Walkers share one static store of surroundings, so one must be
 * done before the next is made.
 */
#include "engine/physics/CharacterController.h"

#include "engine/base/Type.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/physics/Rays.h"
#include "engine/scene/Clock.h"

namespace engine {

DESCRIBE(CharacterController, Collider,
         FIELDS(radius_, height_, slopeLimit, stepOffset, skinWidth, minMoveDistance))

void CharacterController::SetSize(float radius, float height) {
    radius_ = radius;
    height_ = height;
    ShapeChanged();
}

std::unique_ptr<btCollisionShape> CharacterController::MakeShape(Vector3 scale) const {
    btVector3 size = ToBullet(scale).absolute();
    // A capsule is round, so the wider of the two scales counts: radius 0.5 and height 2 at scale
    // (2, 1, 3) give radius 1.5 and no straight part.
    float radius = radius_ * std::max(size.x(), size.z());
    return std::make_unique<btCapsuleShape>(radius,
                                            std::max(height_ * size.y() - 2 * radius, 0.0f));
}

namespace {

// The capsule on its way, among what is around it.
class Walker {
public:
    Walker(const CharacterController& mover, const PlacedShape& placed, float reach);

    void Move(btVector3 way);
    bool StandsOn(float depth); // ground that near below it
    btVector3 Moved() const { return at_.getOrigin() - placed_.place.getOrigin(); }
    std::vector<PhysicsHit> hits;

private:
    using Hit = Surroundings::Hit;
    Hit Sweep(const btVector3& way) {
        return found_.around.Sweep(*placed_.Convex(), at_, way, skin_);
    }
    void Note(const Hit& hit);
    struct Surface {
        btVector3 up; // the way up from it
        float height;
    };
    Surface SurfaceAt(const Hit& hit) const;
    bool CanStand(const Hit& hit) const { return SurfaceAt(hit).up.y() >= upright_; }
    bool Carries(const Hit& hit) const;
    float Feet() const { return at_.getOrigin().y() - (placed_.high.y() - placed_.low.y()) / 2; }
    void Slide(btVector3 way);
    void Walk(const btVector3& way);
    void Fall(btVector3 way);

    const PlacedShape& placed_;
    float skin_, step_, upright_; // the least height of a normal that it can stand on
    btTransform at_;

    // What the last one found. A character that moves again in the same frame is still among it.
    struct Found {
        Surroundings around;
        std::uint32_t mover = 0;
        unsigned changes = 0;
        long frame = -1;
        btVector3 low, high;
    };
    static Found found_;
};
Walker::Found Walker::found_;

// Keeps what the last walker gathered if mover, frame and the others' changes are the same and the
// region still fits into the stored one; otherwise it gathers the solid shapes anew. The slope
// limit becomes a cosine, about 0.707 for 45 degrees, and is held below 90 so that an upright wall
// doesn't count as ground.
Walker::Walker(const CharacterController& mover, const PlacedShape& placed, float reach)
    : placed_(placed), skin_(mover.skinWidth), step_(mover.stepOffset),
      upright_(std::cos(std::clamp(mover.slopeLimit, 0.0f, 89.9f) * DegreesToRadians)),
      at_(btMatrix3x3::getIdentity(), placed.place.getOrigin()) {
    const Simulation& simulation = PhysicsWorld::Get().simulation;
    btVector3 low, high, room(reach, reach + step_, reach);
    room += btVector3(1, 1, 1) * (skin_ + 0.05f);
    placed.shape->getAabb(at_, low, high);
    low -= room;
    high += room;
    // Leaves out the mover's own changes, or its second move in a frame would gather everything
    // again.
    unsigned changes = simulation.Colliders().ChangesOfOthers(placed);
    btVector3 spare = low - found_.low;
    spare.setMin(found_.high - high);
    if (found_.mover == placed.number && found_.changes == changes &&
        found_.frame == Clock::FrameCount() && spare[spare.minAxis()] >= 0)
        return;

    btVector3 more(0.1f, 0.1f, 0.1f);
    found_ = {std::move(found_.around), placed.number, changes,
              Clock::FrameCount(),      low - more,    high + more};
    found_.around.Clear();
    int layers = simulation.layers[mover.ThisNode().Layer()];
    simulation.Colliders().EachIn(found_.low, found_.high, [&](PlacedShape& shape) {
        if (&shape != &placed && shape.IsSolid() && layers & shape.LayerBit())
            found_.around.Add(shape, found_.low, found_.high);
    });
}

// The push out of overlaps comes first, as the sweeps start from there. Down comes last, so that
// the capsule settles after it has gone sideways or up a step.
void Walker::Move(btVector3 way) {
    at_.getOrigin() += found_.around.WayOut(*placed_.Convex(), at_, skin_);
    btVector3 level(way.x(), 0, way.z());
    if (way.y() > 0)
        Slide({0, way.y(), 0});
    if (!level.fuzzyZero())
        Walk(level);
    if (way.y() < 0)
        Fall({0, way.y(), 0});
}

void Walker::Note(const Hit& hit) {
    hits.push_back({&hit.shape->collider, FromBullet(hit.point), FromBullet(hit.normal), 0});
}

// Where the round end of the capsule touches an edge, the way up is not the normal of the hit.
Walker::Surface Walker::SurfaceAt(const Hit& hit) const {
    const Surface plain{hit.normal, hit.point.y()};
    if (hit.normal.y() <= 0.01f)
        return plain;
    btVector3 inwards(-hit.normal.x(), 0, -hit.normal.z());
    // The ray starts 0.05 above the hit and 0.01 further in, and ends 0.05 below it, to find the
    // surface behind an edge.
    btVector3 above = hit.point + inwards.safeNormalize() * 0.01f + btVector3(0, 0.05f, 0);
    const btVector3 down(0, -0.1f, 0);
    RayMeeting meeting;
    return MeetsRay(*hit.shape, above, down, meeting)
               ? Surface{meeting.normal, (above + down * meeting.part).y()}
               : plain;
}

// Along everything that it meets. Edges and what is too steep count as upright walls.
void Walker::Slide(btVector3 way) {
    btVector3 first = way, last(0, 0, 0);
    for (int turns = 0; turns < 4 && way.length2() > 1e-10f; ++turns) {
        Hit hit = Sweep(way);
        at_.getOrigin() += way * hit.part;
        if (!hit)
            return;
        Note(hit);
        btVector3 normal = hit.normal;
        btVector3 surface = SurfaceAt(hit).up;
        // A steep face or an edge must not lift a level move, so the normal loses its height.
        // Below 0.99 the surface and the hit differ by more than about 8 degrees.
        if (first.y() == 0 && (surface.y() < upright_ || surface.dot(normal) < 0.99f)) {
            normal.setY(0);
            if (normal.fuzzyZero())
                return;
            normal.normalize();
        }
        // The rest of the way loses its part into the wall: (1, 0, 0) stopped at 0.25 by normal
        // (-0.8, 0, 0.6) leaves 0.75, which turns into (0.27, 0, 0.36).
        way *= 1 - hit.part;
        way -= normal * normal.dot(way);
        if (last.dot(way) < -1e-6f) { // into the wall before: only along the corner of both
            btVector3 corner = normal.cross(last);
            if (corner.fuzzyZero())
                return;
            way = corner * (corner.dot(way) / corner.length2());
        }
        if (way.dot(first) <= 0)
            return;
        last = normal;
    }
}

// Where something stops it, it tries once more from a step higher.
void Walker::Walk(const btVector3& way) {
    btTransform start = at_;
    std::size_t known = hits.size();
    Slide(way);
    if (hits.size() == known || step_ <= 0)
        return;
    auto gained = [&] { return (at_.getOrigin() - start.getOrigin()).dot(way); };
    btTransform plain = at_;
    float plainly = gained();

    at_ = start;
    const float feet = Feet();
    btVector3 up(0, step_, 0);
    up *= Sweep(up).part;
    at_.getOrigin() += up;
    std::size_t plainHits = hits.size();
    Slide(way);
    // Hits of the second try are dropped, so the list tells what the plain slide met, even if the
    // step is taken.
    hits.resize(plainHits);
    btVector3 down = -up - btVector3(0, skin_, 0);
    Hit ground = Sweep(down);
    // The step counts if it ends on ground to stand on, no more than a step above the old feet,
    // and gets further than the plain slide did; otherwise that result comes back.
    if (!ground || !CanStand(ground) || ground.point.y() > feet + step_ ||
        gained() <= plainly + 1e-5f) {
        at_ = plain;
        return;
    }
    at_.getOrigin() += down * ground.part;
}

// Not an edge that is high at its side. It would hang there, as it can't climb it either.
bool Walker::Carries(const Hit& hit) const {
    // A normal this low leans about 66 degrees from upright: the capsule is touched at its side.
    // With feet at 0 and a step of 0.3, an edge at 0.4 doesn't carry either.
    constexpr float sideways = 0.4f;
    const Surface surface = SurfaceAt(hit);
    const bool isEdge = surface.up.dot(hit.normal) < 0.99f;
    return surface.up.y() >= upright_ && hit.normal.y() > sideways &&
           !(isEdge && surface.height > Feet() + step_);
}

// Down to the ground, and on along what is too steep to stand on.
void Walker::Fall(btVector3 way) {
    for (int turns = 0; turns < 3 && way.length2() > 1e-10f; ++turns) {
        Hit hit = Sweep(way);
        at_.getOrigin() += way * hit.part;
        if (!hit)
            return;
        Note(hit);
        // The rest of the fall is given up here, so that the capsule doesn't creep down a slope
        // that it can stand on.
        if (Carries(hit))
            return;
        way *= 1 - hit.part;
        way -= hit.normal * hit.normal.dot(way);
    }
}

bool Walker::StandsOn(float depth) {
    Hit hit = Sweep({0, -depth, 0});
    return hit && CanStand(hit);
}

} // namespace

void CharacterController::Move(Vector3 way) {
    hits_.clear();
    velocity_ = {};
    if (!IsRunning() || way.Length() < minMoveDistance)
        return;
    // The walker reads places from the table, so nodes that have moved since must be followed
    // first.
    PhysicsWorld::Get().colliders.Follow();
    Walker walker(*this, *Placed(), way.Length());
    walker.Move(ToBullet(way));
    hits_ = std::move(walker.hits);
    Vector3 moved = FromBullet(walker.Moved());
    ThisNode().SetPosition(ThisNode().Position() + moved);
    if (float time = Clock::FrameTime(); time > 0)
        velocity_ = moved / time;
}

bool CharacterController::IsGrounded() const {
    if (!IsRunning())
        return false;
    PhysicsWorld::Get().colliders.Follow();
    return Walker(*this, *Placed(), 0.05f).StandsOn(0.02f);
}

} // namespace engine
