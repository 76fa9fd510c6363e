/*
 * Collects the convex shapes and mesh triangles of a region as items and tries a convex shape
 * against them: how far it can go, which way leads out, whether it overlaps. The answers come from
 * FindGap, item by item, after cheaper box tests. Triangles and boxes are stored as placed in the
 * world, while a convex item reads its owner's place when asked, so a collection holds only until
 * its shapes move or go.
 */
#include "engine/physics/Surroundings.h"

#include "engine/physics/SimulatedBody.h"

namespace engine {

bool Surroundings::Item::FindGap(const btConvexShape& other, const btTransform& place,
                                 Gap& gap) const {
    return shape ? engine::FindGap(other, place, *shape, owner->place, gap)
                 : engine::FindGap(other, place, triangle, gap);
}

void Surroundings::Add(PlacedShape& shape, const btVector3& low, const btVector3& high) {
    if (!shape.shape)
        return;
    if (const btConvexShape* convex = shape.Convex()) {
        items_.push_back({&shape, convex, {}, shape.low, shape.high});
        return;
    }
    struct Collector : btTriangleCallback {
        Surroundings& self;
        PlacedShape& shape;
        const btVector3 &low, &high;
        Collector(Surroundings& self, PlacedShape& shape, const btVector3& low,
                  const btVector3& high)
            : self(self), shape(shape), low(low), high(high) {}
        void processTriangle(btVector3* corners, int, int) override {
            Item item{&shape, nullptr, {}, {}, {}};
            for (int i = 0; i < 3; ++i)
                item.triangle[i] = shape.place * corners[i];
            item.low = item.high = item.triangle[0];
            for (const btVector3& corner : item.triangle) {
                item.low.setMin(corner);
                item.high.setMax(corner);
            }
            // The mesh is asked with a box around the region as seen from its own axes. When the
            // mesh is turned, that box is larger than the region, so triangles outside still
            // arrive here.
            if (TestAabbAgainstAabb2(item.low, item.high, low, high))
                self.items_.push_back(item);
        }
    } collector(*this, shape, low, high);
    btVector3 localLow, localHigh;
    btTransformAabb((high - low) * 0.5f, 0,
                    shape.place.inverse() *
                        btTransform(btMatrix3x3::getIdentity(), (high + low) * 0.5f),
                    localLow, localHigh);
    static_cast<const btConcaveShape&>(*shape.shape)
        .processAllTriangles(&collector, localLow, localHigh);
}

Surroundings::Hit Surroundings::Sweep(const btConvexShape& shape, const btTransform& from,
                                      const btVector3& way, float gap, int layers) const {
    Hit first;
    btVector3 low, high;
    shape.getAabb(from, low, high);
    btVector3 room(gap, gap, gap), none(0, 0, 0);
    // The box has to span the whole way: for (3, -2, 0) it grows by 2 towards -y and by 3 towards
    // +x.
    btVector3 back = way, forth = way;
    back.setMin(none);
    forth.setMax(none);
    low += back - room;
    high += forth + room;
    for (const Item& item : items_)
        if (layers & item.owner->LayerBit() &&
            TestAabbAgainstAabb2(item.low, item.high, low, high) &&
            (item.shape || !IsOutOfReach(shape, from, item.triangle, way, gap)))
            Approach(item, shape, from, way, gap, first);
    return first;
}

// Goes on by as much as is surely free, until it has arrived.
bool Surroundings::Approach(const Item& item, const btConvexShape& shape, btTransform place,
                            const btVector3& way, float gap, Hit& first) const {
    // Each turn goes as far as the distance along the normal allows, since the shapes can't meet
    // sooner. With a wall 4 away, a way of 10 straight at it and a gap of 1, the first turn goes 3
    // / 10 = 0.3 of the way and the second finds nothing left to go.
    constexpr float near = 1e-4f, along = 0.01f;
    btVector3 start = place.getOrigin();
    float length = way.length(), part = 0;
    Gap found;
    for (int tries = 0; tries < 40; ++tries) {
        if (!item.FindGap(shape, place, found))
            return false;
        float speed = -found.normal.dot(way);
        // Less than a hundredth of the way's length towards the surface counts as going along it.
        // A way of zero ends here too.
        if (speed <= along * length)
            return false;
        // Negative when the shape starts nearer than the gap; the hit is then at part 0.
        float left = found.distance - gap;
        if (left <= near)
            break;
        part += left / speed;
        // `first.part` starts at 1, so this also ends a search that would go beyond the way.
        if (part >= first.part)
            return false;
        place.setOrigin(start + way * part);
    }
    // Also reached when the tries run out: the part covered so far then counts as the hit.
    first = {item.owner, part, found.normal, found.point};
    return true;
}

static bool MovesByItself(const PlacedShape& shape) {
    return shape.isCharacter || (shape.body && shape.body->MovesByItself());
}

btVector3 Surroundings::WayOut(const btConvexShape& shape, const btTransform& place,
                               float gap) const {
    btTransform at = place;
    constexpr float near = 1e-4f;
    // Leaving one thing may lead into another, hence more rounds. After the fourth the place
    // reached counts, even if it isn't free.
    for (int tries = 0; tries < 4; ++tries) {
        btVector3 low, high, room(gap, gap, gap);
        shape.getAabb(at, low, high);
        bool isFree = true;
        for (const Item& item : items_) {
            Gap found;
            if (!TestAabbAgainstAabb2(item.low, item.high, low - room, high + room) ||
                (!item.shape && IsOutOfReach(shape, at, item.triangle, {0, 0, 0}, gap)) ||
                !item.FindGap(shape, at, found) || found.distance >= gap - near)
                continue;
            // A normal with a y of 0.5 leans 60 degrees from upright; those that lean further
            // don't push.
            if (MovesByItself(*item.owner) && found.normal.y() < 0.5f)
                continue; // who walks through somebody would carry them along
            // With a gap of 0.1 and a distance of -0.05 the move is 0.15. The items after this one
            // are measured from the new place.
            at.getOrigin() += found.normal * (gap - found.distance);
            isFree = false;
        }
        if (isFree)
            break;
    }
    return at.getOrigin() - place.getOrigin();
}

bool Surroundings::Overlaps(const btConvexShape& shape, const btTransform& place) const {
    btVector3 low, high;
    shape.getAabb(place, low, high);
    return std::any_of(items_.begin(), items_.end(), [&](const Item& item) {
        Gap gap;
        // Touching, at a distance of 0, counts as overlapping.
        return TestAabbAgainstAabb2(item.low, item.high, low, high) &&
               item.FindGap(shape, place, gap) && gap.distance <= 0;
    });
}

bool Overlap(const PlacedShape& a, const PlacedShape& b) {
    // The one that is tried must be convex, so two meshes give false.
    const PlacedShape& moving = a.Convex() ? a : b;
    const PlacedShape& other = a.Convex() ? b : a;
    if (!moving.Convex() || !other.shape || !a.Overlaps(b.low, b.high))
        return false;
    Surroundings around;
    around.Add(const_cast<PlacedShape&>(other), moving.low, moving.high);
    return around.Overlaps(*moving.Convex(), moving.place);
}

} // namespace engine
