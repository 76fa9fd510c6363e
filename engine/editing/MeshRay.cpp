/*
 * Finds the nearest triangle of a mesh that a ray meets from its front. CastRay takes the ray into
 * the mesh's space, gives up early if it misses the bounds, and then tries the triangles of each
 * part, keeping the one with the smallest distance. Meets tests the box and Meet a single
 * triangle.
 */
#include "engine/editing/MeshRay.h"

namespace engine {

// How far along the way from `origin` the triangle lies, in parts of `way`.
static std::optional<float> Meet(Vector3 origin, Vector3 way, Vector3 a, Vector3 b, Vector3 c) {
    Vector3 ab = b - a, ac = c - a, across = Vector3::Cross(way, ac);
    float facing = Vector3::Dot(ab, across);
    // The way runs along the triangle's plane, or the triangle has next to no area.
    if (std::abs(facing) < 1e-12f)
        return {};
    Vector3 from = origin - a, around = Vector3::Cross(from, ab);
    // u and v are the shares of ab and ac at the meeting point; inside, neither is negative and
    // together they stay within 1.
    float u = Vector3::Dot(from, across) / facing, v = Vector3::Dot(way, around) / facing;
    float t = Vector3::Dot(ac, around) / facing;
    return u >= 0 && v >= 0 && u + v <= 1 && t > 0 ? std::optional(t) : std::nullopt;
}

static bool Meets(Vector3 origin, Vector3 way, const Box& box) {
    // Starting at 0 rules out boxes that lie behind the origin.
    float nearest = 0, farthest = Box::Far;
    for (float Vector3::* axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
        float step = way.*axis == 0 ? 1e-12f : way.*axis;
        float low = (box.low.*axis - origin.*axis) / step,
              high = (box.high.*axis - origin.*axis) / step;
        nearest = std::max(nearest, std::min(low, high));
        farthest = std::min(farthest, std::max(low, high));
    }
    return nearest <= farthest;
}

std::optional<MeshHit> CastRay(const Ray& ray, const Mesh& mesh, const Matrix4& toWorld) {
    const Matrix4 toMesh = toWorld.Inverse();
    // Not made 1 long there, so that distances stay those of the world.
    Vector3 origin = toMesh.Point(ray.origin), way = toMesh.Direction(ray.direction);
    std::optional<MeshHit> nearest;
    // Grown a little, so that rounding doesn't lose a ray that meets a flat mesh, whose box has no
    // thickness.
    if (mesh.Bounds().IsEmpty() || !Meets(origin, way, mesh.Bounds().Grown(1e-4f)))
        return nearest;
    if (!mesh.Mistake().empty())
        return nearest;
    const auto& points = mesh.Points();
    for (int part = 0; part < mesh.SubMeshCount(); ++part) {
        const auto& corners = mesh.Triangles(part);
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3) {
            Vector3 a = points[corners[i]], b = points[corners[i + 1]], c = points[corners[i + 2]];
            // Clockwise from the front, which looks back at who points there.
            if (Vector3::Dot(Vector3::Cross(b - a, c - a), way) >= 0)
                continue;
            auto t = Meet(origin, way, a, b, c);
            // The triangle's number counts from 0 within its part: corners 6 to 8 make number 2.
            if (t && (!nearest || *t < nearest->distance))
                nearest = MeshHit{*t, part, int(i / 3)};
        }
    }
    return nearest;
}

} // namespace engine
