/*
 * Measures how far a convex shape is from another one or from a triangle. The general way asks
 * Bullet, first for the distance between the shapes without their margins, then, if those overlap,
 * for the depth. Balls and capsules against triangles are worked out directly as a point or line
 * with a radius around it, and go the general way only when that line touches the triangle.
 * IsOutOfReach is a cheaper test, by the triangle's plane alone, that can spare the caller the
 * measuring.
 */
#include "engine/physics/Gap.h"

#include <BulletCollision/CollisionShapes/btTriangleShape.h>
#include <BulletCollision/NarrowPhaseCollision/btGjkEpa2.h>

namespace engine {

bool FindGap(const btConvexShape& shape, const btTransform& place, const btConvexShape& other,
             const btTransform& otherPlace, Gap& gap) {
    // Near the origin the numbers are finest.
    btTransform here = place, there = otherPlace;
    // Both are moved by the same amount, so distance and normal stay as they are and only the
    // point has to be moved back.
    btVector3 middle = otherPlace.getOrigin();
    here.getOrigin() -= middle;
    there.getOrigin().setZero();

    btGjkEpaSolver2::sResults result;
    // The search needs a direction to start from, and two shapes with the same centre give none,
    // so any will do.
    btVector3 guess = here.getOrigin().fuzzyZero() ? btVector3(0, 1, 0) : here.getOrigin();
    // Without their margins, which are all the roundness of balls and capsules.
    if (btGjkEpaSolver2::Distance(&shape, here, &other, there, guess, result) &&
        result.distance > 1e-5f) {
        // The library gives the normal in the first shape's own frame, hence the turn into the
        // world.
        gap.normal = here.getBasis() * result.normal;
        // A ball's margin is its radius: with its centre 0.4 from a triangle without margin and a
        // radius of 0.5 the gap is -0.1. So slight overlaps are still answered here, without the
        // costlier search below.
        gap.distance = result.distance - shape.getMargin() - other.getMargin();
        gap.point = result.witnesses[1] + gap.normal * other.getMargin() + middle;
        return true;
    }
    // Here the margins are part of the shapes and the distance comes back below 0, so nothing is
    // taken off.
    if (!btGjkEpaSolver2::Penetration(&shape, here, &other, there, guess, result))
        return false;
    gap.normal = here.getBasis() * result.normal;
    gap.distance = result.distance;
    gap.point = result.witnesses[1] + middle;
    return true;
}

// -- Balls and capsules on triangles, of which characters meet thousands ---------------------------------

namespace {

// What is left of a round shape without its radius: a line, or a point when both ends are one.
struct RoundCore {
    btVector3 from, to;
    float radius;
};

struct NearestPoints {
    btVector3 onLine, onTriangle;
};

// Empty for any shape other than a ball or a capsule, which sends the callers the general way.
std::optional<RoundCore> CoreOf(const btConvexShape& shape, const btTransform& place) {
    if (shape.getShapeType() == SPHERE_SHAPE_PROXYTYPE)
        return RoundCore{place.getOrigin(), place.getOrigin(), shape.getMargin()};
    if (shape.getShapeType() != CAPSULE_SHAPE_PROXYTYPE)
        return {};
    const auto& capsule = static_cast<const btCapsuleShape&>(shape);
    // The half height leaves out the round caps: with a half height of 1 and a radius of 0.5 the
    // line runs 1 to either side of the centre, and the capsule 1.5.
    btVector3 half = place.getBasis().getColumn(capsule.getUpAxis()) * capsule.getHalfHeight();
    return RoundCore{place.getOrigin() - half, place.getOrigin() + half, capsule.getRadius()};
}

// By the side, edge or corner that the point lies over.
btVector3 NearestOnTriangle(const btVector3& p, const btVector3& a, const btVector3& b,
                            const btVector3& c) {
    // The dot products tell which part the point lies over; the corners and sides are ruled out in
    // turn before the inside is left. For a (0,0,0), b (1,0,0), c (0,1,0) and p (0.5,-1,0), d1 is
    // 0.5, d3 is -0.5 and vc is -1, so the answer lies on the side ab, half way along: (0.5,0,0).
    btVector3 ab = b - a, ac = c - a, ap = p - a;
    float d1 = ab.dot(ap), d2 = ac.dot(ap);
    if (d1 <= 0 && d2 <= 0)
        return a;
    btVector3 bp = p - b;
    float d3 = ab.dot(bp), d4 = ac.dot(bp);
    if (d3 >= 0 && d4 <= d3)
        return b;
    float vc = d1 * d4 - d3 * d2;
    if (vc <= 0 && d1 >= 0 && d3 <= 0)
        return a + ab * (d1 / (d1 - d3));
    btVector3 cp = p - c;
    float d5 = ab.dot(cp), d6 = ac.dot(cp);
    if (d6 >= 0 && d5 <= d6)
        return c;
    float vb = d5 * d2 - d1 * d6;
    if (vb <= 0 && d2 >= 0 && d6 <= 0)
        return a + ac * (d2 / (d2 - d6));
    float va = d3 * d6 - d5 * d4;
    if (va <= 0 && d4 >= d3 && d5 >= d6)
        return b + (c - b) * ((d4 - d3) / (d4 - d3 + d5 - d6));
    // The three weights add up to the squared length of the normal. A triangle without area has
    // none, and gets its first corner instead of a division by 0.
    float whole = va + vb + vc;
    return whole > 0 ? a + ab * (vb / whole) + ac * (vc / whole) : a;
}

// The nearest points of two lines with ends, s and t being how far along each they lie, from 0 to
// 1.
NearestPoints NearestOfLines(const btVector3& p, const btVector3& q, const btVector3& a,
                             const btVector3& b) {
    btVector3 one = q - p, other = b - a, between = p - a;
    // Kept above 0 because both are divided by, and a line may have no length.
    float oo = std::max(one.length2(), 1e-12f), tt = std::max(other.length2(), 1e-12f);
    float ot = one.dot(other), ob = one.dot(between), tb = other.dot(between);
    float spread = oo * tt - ot * ot;
    // Lines in parallel have no single nearest pair; then the start of the first serves, and t is
    // found to match.
    float s = spread > 1e-12f ? std::clamp((ot * tb - ob * tt) / spread, 0.0f, 1.0f) : 0;
    float t = (ot * s + tb) / tt;
    // Once t is cut to its line, s no longer fits and is found again. For (0,0,0) to (4,0,0) and
    // (1,1,0) to (2,2,0), s is 0 and t is -1; t becomes 0 and s then 0.25, which gives (1,0,0) and
    // (1,1,0).
    if (t < 0 || t > 1) {
        t = std::clamp(t, 0.0f, 1.0f);
        s = std::clamp((ot * t - ob) / oo, 0.0f, 1.0f);
    }
    return {p + one * s, a + other * t};
}

// None when the line passes through the triangle.
std::optional<NearestPoints> FindNearest(const RoundCore& line, const Triangle& corners) {
    // Unless the line goes through, the least distance is at one of its ends or at a side of the
    // triangle, so trying two ends and three sides is enough.
    const auto& [a, b, c] = corners;
    NearestPoints nearest{line.from, NearestOnTriangle(line.from, a, b, c)};
    float least = nearest.onLine.distance2(nearest.onTriangle);
    btVector3 way = line.to - line.from;
    // A ball's two ends are one point, so the first answer is the whole answer.
    if (way.length2() < 1e-10f)
        return nearest;

    auto consider = [&](const NearestPoints& points) {
        if (float distance = points.onLine.distance2(points.onTriangle); distance < least) {
            least = distance;
            nearest = points;
        }
    };
    consider({line.to, NearestOnTriangle(line.to, a, b, c)});
    btVector3 normal = (b - a).cross(c - a);
    // Different signs mean that the ends lie on either side of the plane. With -1 and 3 the line
    // crosses it a quarter of the way along; if that point lies in the triangle the distance is 0
    // and gives no direction for a normal.
    float under = normal.dot(line.from - a), over = normal.dot(line.to - a);
    if (under * over < 0) {
        btVector3 point = line.from + way * (under / (under - over));
        if (point.distance2(NearestOnTriangle(point, a, b, c)) < 1e-10f)
            return {};
    }
    for (int i = 0; i < 3; ++i)
        consider(NearestOfLines(line.from, line.to, corners[i], corners[(i + 1) % 3]));
    return nearest;
}

} // namespace

// False only means that it can't tell: the plane reaches beyond the triangle, so something near
// the plane may still be far from the triangle.
bool IsOutOfReach(const btConvexShape& shape, const btTransform& place, const Triangle& triangle,
                  const btVector3& way, float gap) {
    auto core = CoreOf(shape, place);
    if (!core)
        return false;
    btVector3 normal = (triangle[1] - triangle[0]).cross(triangle[2] - triangle[0]);
    // The normal isn't brought to length 1, so all the distances here are multiplied by its
    // length, and the radius and gap must be too. With a normal of length 1, ends 3 and 5 above
    // the plane, a move of 1 towards it, a radius of 0.5 and a gap of 0.1, 3 is more than 1.6 and
    // the answer is true.
    float from = normal.dot(core->from - triangle[0]), to = normal.dot(core->to - triangle[0]);
    float left = from * to > 0 ? std::min(std::abs(from), std::abs(to)) : 0;
    float nearer = from > 0 ? -normal.dot(way) : normal.dot(way);
    return left > nearer + (core->radius + gap) * normal.length();
}

bool FindGap(const btConvexShape& shape, const btTransform& place, const Triangle& triangle,
             Gap& gap) {
    auto core = CoreOf(shape, place);
    if (auto points = core ? FindNearest(*core, triangle) : std::nullopt) {
        btVector3 way = points->onLine - points->onTriangle;
        // Below this the difference is too short to give a normal one can rely on.
        if (float distance = way.length(); distance > 1e-4f) {
            gap = {distance - core->radius, way / distance, points->onTriangle};
            return true;
        }
    }
    btTriangleShape other(triangle[0], triangle[1], triangle[2]);
    // The triangle is to have no thickness, as in the direct way above, so that both give the same
    // distance.
    other.setMargin(0);
    return FindGap(shape, place, other, btTransform::getIdentity(), gap);
}

} // namespace engine
