/*
 * Makes Bullet shapes from meshes, as triangles or as a hull. The costly part, the search tree or
 * the corners of the hull, is made without scale and kept in a table by the mesh's id and version,
 * so colliders of different scales draw on the same entry. The scale is put on for each shape.
 * Both ways give nothing for a mesh or scale without size.
 */
#include "engine/physics/MeshShapes.h"

#include "engine/base/PerWorld.h"
#include "engine/draw/Mesh.h"
#include "engine/physics/Bullet.h"

#include <BulletCollision/CollisionShapes/btScaledBvhTriangleMeshShape.h>
#include <LinearMath/btConvexHullComputer.h>

#include <unordered_map>

namespace engine {

namespace {

// The triangles of a mesh, with the tree that finds them.
struct Triangles {
    // The order of these members matters: arrays points into points and corners, and shape into
    // arrays, so each must exist before the next. For the same reason a Triangles must stay where
    // it was made.
    std::vector<Vector3> points;
    std::vector<std::uint32_t> corners;
    btTriangleIndexVertexArray arrays;
    btBvhTriangleMeshShape shape;

    // Three corners make a triangle: 6 corners are 2 triangles, whose starts lie 12 bytes apart.
    explicit Triangles(const Mesh& mesh)
        : points(mesh.Points()), corners(CornersOf(mesh)),
          arrays(int(corners.size() / 3), reinterpret_cast<int*>(corners.data()),
                 3 * sizeof(std::uint32_t), int(points.size()), &points.data()->x, sizeof(Vector3)),
          shape(&arrays, true) {
        shape.setMargin(0);
    }
    // Joins the parts of the mesh into one list. The numbers are taken as they are, since they all
    // count in the same list of points.
    static std::vector<std::uint32_t> CornersOf(const Mesh& mesh) {
        std::vector<std::uint32_t> corners;
        for (int i = 0; i < mesh.SubMeshCount(); ++i)
            corners.insert(corners.end(), mesh.Triangles(i).begin(), mesh.Triangles(i).end());
        return corners;
    }
};

struct SharedMeshShape : btScaledBvhTriangleMeshShape {
    // Bullet's scaled shape only points to the tree, so this keeps it alive as long as any shape
    // uses it, even after the table has replaced its entry.
    std::shared_ptr<Triangles> triangles;
    SharedMeshShape(std::shared_ptr<Triangles> triangles, const btVector3& scale)
        : btScaledBvhTriangleMeshShape(&triangles->shape, scale), triangles(triangles) {
        setMargin(0);
    }
};

template <class T>
struct Known {
    // The mesh's version when the value was made.
    unsigned version;
    T value;
};
// What was made from a mesh, as long as the mesh stays as it was.
template <class T, class Make>
T& Find(std::unordered_map<ObjectId, Known<T>>& known, const Mesh& mesh, const Make& make) {
    // A changed mesh has another version, so its old entry doesn't count and is written over
    // below.
    auto found = known.find(mesh.Id());
    if (found != known.end() && found->second.version == mesh.Version())
        return found->second.value;
    // Entries of dead meshes are swept out only when something is made anyway, which keeps the
    // common case to a single look. The reference returned holds until its entry is replaced or
    // swept.
    std::erase_if(known, [](const auto& one) { return !Object::IsAlive(one.first); });
    return known.insert_or_assign(mesh.Id(), Known<T>{mesh.Version(), make()}).first->second.value;
}

bool HasSize(const Mesh& mesh, Vector3 scale) {
    // A mirrored scale passes, as only its size counts; one that flattens any axis doesn't.
    float least = std::min({std::abs(scale.x), std::abs(scale.y), std::abs(scale.z)});
    return least > 1e-5f && !mesh.Points().empty() && mesh.Mistake().empty();
}

// The corners of the hull, at most about a hundred of them.
std::vector<Vector3> HullOf(const Mesh& mesh) {
    btConvexHullComputer hull;
    hull.compute(&mesh.Points().data()->x, sizeof(Vector3), int(mesh.Points().size()), 0, 0);
    std::vector<Vector3> corners;
    for (int i = 0; i < hull.vertices.size(); ++i)
        corners.push_back(FromBullet(hull.vertices[i]));
    constexpr int most = 100;
    // A hull this small is kept whole; a larger one loses corners, so it may lie slightly inside
    // the mesh.
    if (corners.size() <= most)
        return corners;
    std::set<std::size_t> far; // the farthest in directions all around
    for (int i = 0; i < most; ++i) {
        // Spreads the directions evenly over a ball: the height falls in equal steps of 0.02, from
        // 0.99 to -0.99, while each direction is turned further round than the last.
        float y = 1 - 2 * (float(i) + 0.5f) / most, around = float(i) * 2.399963f;
        float level = std::sqrt(1 - y * y);
        Vector3 way{level * std::cos(around), y, level * std::sin(around)};
        // Many directions can end at the same corner. The set keeps it once, so fewer than 100 may
        // remain.
        far.insert(std::size_t(std::max_element(corners.begin(), corners.end(),
                                                [&](Vector3 a, Vector3 b) {
                                                    return Vector3::Dot(a, way) <
                                                           Vector3::Dot(b, way);
                                                }) -
                               corners.begin()));
    }
    std::vector<Vector3> chosen;
    for (std::size_t corner : far)
        chosen.push_back(corners[corner]);
    return chosen;
}

} // namespace

std::unique_ptr<btCollisionShape> MakeMeshShape(const Mesh& mesh, Vector3 scale) {
    static PerWorld<std::unordered_map<ObjectId, Known<std::shared_ptr<Triangles>>>> known;
    // A mesh can have points and yet no triangles, and a tree can't be built from none.
    if (!HasSize(mesh, scale) || Triangles::CornersOf(mesh).empty())
        return nullptr;
    const auto& triangles = Find(*known, mesh, [&] { return std::make_shared<Triangles>(mesh); });
    return std::make_unique<SharedMeshShape>(triangles, ToBullet(scale));
}

std::unique_ptr<btCollisionShape> MakeHullShape(const Mesh& mesh, Vector3 scale) {
    static PerWorld<std::unordered_map<ObjectId, Known<std::vector<Vector3>>>> known;
    if (!HasSize(mesh, scale))
        return nullptr;
    auto hull = std::make_unique<btConvexHullShape>();
    // The corners are scaled here and not in the table. The false puts off working out the bounds,
    // which would otherwise be done again for each corner, so the call after the loop is needed.
    for (Vector3 corner : Find(*known, mesh, [&] { return HullOf(mesh); }))
        hull->addPoint(ToBullet(corner * scale), false);
    hull->recalcLocalAabb();
    hull->setMargin(0.005f); // lies around it
    return hull;
}

} // namespace engine
