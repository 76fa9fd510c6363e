/*
 * Finds where a ray first meets one shape, as a part of its way from 0 to 1. MeetsRay picks the
 * test by the kind of shape: boxes and scaled meshes are worked out in the shape's own axes, the
 * rest are swept in the world. The tests share one RayMeeting, whose part is the limit going in
 * and changes only on a hit, so passing the same one from shape to shape leaves the nearest.
 */
#include "engine/physics/Rays.h"

#include "engine/physics/Surroundings.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <BulletCollision/NarrowPhaseCollision/btRaycastCallback.h>

namespace engine {

// Cuts the ray with both planes of each axis, keeping the latest entry and the earliest exit. With
// half 1, from -3 and way 4 it enters at 2/4 = 0.5 and leaves at 4/4 = 1.
static bool MeetsBox(const btBoxShape& box, const btVector3& from, const btVector3& way,
                     RayMeeting& nearest) {
    btVector3 half = box.getHalfExtentsWithMargin();
    float in = -1, out = nearest.part;
    int side = -1;
    for (int axis = 0; axis < 3; ++axis) {
        if (std::abs(way[axis]) < 1e-12f) {
            if (std::abs(from[axis]) > half[axis])
                return false;
            continue;
        }
        float sign = way[axis] > 0 ? 1 : -1;
        float enter = (-half[axis] * sign - from[axis]) / way[axis];
        if (enter > in) {
            in = enter;
            side = axis;
        }
        out = std::min(out, (half[axis] * sign - from[axis]) / way[axis]);
    }
    // With a negative entry the ray starts inside the box or already past it.
    if (side < 0 || in < 0 || in > out)
        return false;
    nearest.part = in;
    nearest.normal.setZero();
    nearest.normal[side] = way[side] > 0 ? -1 : 1;
    return true;
}

static bool MeetsMesh(const btScaledBvhTriangleMeshShape& mesh, const btVector3& from,
                      const btVector3& way, RayMeeting& nearest) {
    struct Nearest : btTriangleRaycastCallback {
        RayMeeting& nearest;
        bool met = false;
        Nearest(const btVector3& from, const btVector3& to, unsigned flags, RayMeeting& nearest)
            : btTriangleRaycastCallback(from, to, flags), nearest(nearest) {
            m_hitFraction = nearest.part;
        }
        btScalar reportHit(const btVector3& normal, btScalar part, int, int) override {
            met = true;
            nearest.normal = normal;
            return nearest.part = part;
        }
    };
    // The child mesh is unscaled, so the ray is divided by the scale instead; the part of the way
    // stays the same.
    btVector3 scale = mesh.getLocalScaling();
    btVector3 start = from / scale, end = (from + way) / scale;
    bool isMirrored = scale.x() * scale.y() * scale.z() < 0;
    Nearest found(start, end, isMirrored ? 0 : btTriangleRaycastCallback::kF_FilterBackfaces,
                  nearest);
    const_cast<btBvhTriangleMeshShape*>(mesh.getChildShape())->performRaycast(&found, start, end);
    // Normals scale inversely to points, or they would tilt on a stretched surface.
    if (found.met)
        nearest.normal = (nearest.normal / scale).normalized();
    return found.met;
}

// Sweeps a ball of radius 0 along the whole way and compares with the nearest part only
// afterwards. The shape must be convex.
static bool MeetsConvex(const PlacedShape& shape, const btVector3& from, const btVector3& way,
                        RayMeeting& nearest) {
    btSphereShape point(0);
    btTransform place(btMatrix3x3::getIdentity(), from);
    Gap gap;
    if (FindGap(point, place, *shape.Convex(), shape.place, gap) && gap.distance <= 0)
        return false; // starts inside
    Surroundings around;
    around.Add(const_cast<PlacedShape&>(shape), shape.low, shape.high);
    auto hit = around.Sweep(point, place, way);
    if (!hit || hit.part >= nearest.part)
        return false;
    nearest = {hit.part, hit.normal};
    return true;
}

bool MeetsRay(const PlacedShape& shape, const btVector3& from, const btVector3& way,
              RayMeeting& nearest) {
    int kind = shape.shape->getShapeType();
    if (kind != BOX_SHAPE_PROXYTYPE && kind != SCALED_TRIANGLE_MESH_SHAPE_PROXYTYPE)
        return MeetsConvex(shape, from, way, nearest);
    // A vector on the left of the basis is turned back by its transpose; a direction must not take
    // the origin.
    btVector3 localFrom = shape.place.invXform(from), localWay = way * shape.place.getBasis();
    bool met = kind == BOX_SHAPE_PROXYTYPE
                   ? MeetsBox(static_cast<btBoxShape&>(*shape.shape), localFrom, localWay, nearest)
                   : MeetsMesh(static_cast<btScaledBvhTriangleMeshShape&>(*shape.shape), localFrom,
                               localWay, nearest);
    if (met)
        nearest.normal = shape.place.getBasis() * nearest.normal;
    return met;
}

} // namespace engine
