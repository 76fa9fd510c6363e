// Things: the fixture of the physics tests, with what they are made of.
#pragma once

#include "engine/physics/BoxCollider.h"
#include "engine/physics/MeshCollider.h"
#include "engine/physics/RigidBody.h"
#include "engine/physics/SphereCollider.h"
#include "tests/World.h"

// Whatever makes a thing hands back its component rather than its node, so a test gets at the node
// through ThisNode().
class Things : public World {
protected:
    using Box = engine::BoxCollider;
    using RigidBody = engine::RigidBody;

    // The place is the middle of the box, not its foot: a block 1 high at height -0.5 reaches from
    // -1 to 0. It gets no RigidBody here; Crate adds one.
    static Ref<Box> Block(const std::string& name, Vector3 centre, Vector3 size) {
        auto node = Create<Node>(name);
        node->SetPosition(centre);
        auto box = node->Add<Box>();
        box->SetSize(size);
        return box;
    }
    // Its top lies at height 0.
    static Ref<Box> Floor() { return Block("floor", {0, -0.5f, 0}, {1000, 1, 1000}); }

    // Level ground of triangles, two for each metre.
    static Ref<engine::MeshCollider> Meadow(int size = 10) {
        std::vector<Vector3> points;
        std::vector<std::uint32_t> triangles;
        // Points in a row, one more than its squares, so a + row is the neighbour of a one metre
        // further along z. With size 10 that is 11 in a row and 121 in all.
        auto row = std::uint32_t(size + 1);
        for (int z = 0; z <= size; ++z)
            for (int x = 0; x <= size; ++x) {
                // Taken before the point is added, so it is the index that this point gets.
                auto a = std::uint32_t(points.size());
                points.emplace_back(float(x) - float(size) / 2, 0, float(z) - float(size) / 2);
                // The last row and column start no square, as a + row + 1 would lie beyond the
                // points. Elsewhere the indices may run ahead of the points, which are complete
                // before the mesh gets them. Both triangles go round so that their normal points
                // up.
                if (x < size && z < size)
                    triangles.insert(triangles.end(),
                                     {a, a + row, a + row + 1, a, a + row + 1, a + 1});
            }
        auto mesh = Create<engine::Mesh>("meadow");
        mesh->SetPoints(std::move(points));
        mesh->SetTriangles(0, std::move(triangles));
        auto collider = Create<Node>("meadow")->Add<engine::MeshCollider>();
        collider->SetMesh(mesh);
        return collider;
    }

    static Ref<RigidBody> Crate(Vector3 centre, float size = 1) {
        return Block("crate", centre, {size, size, size})->ThisNode().Add<RigidBody>();
    }
    static Ref<RigidBody> Ball(Vector3 centre, float radius = 0.25f) {
        auto node = Create<Node>("ball");
        node->SetPosition(centre);
        node->Add<engine::SphereCollider>()->SetRadius(radius);
        return node->Add<RigidBody>();
    }

    // The room is a limit on the straight distance, not on each axis.
    static void ExpectAt(const Ref<Node>& node, Vector3 place, float room = 0.003f) {
        Vector3 is = node->Position();
        EXPECT_LT(Vector3::Distance(is, place), room)
            << node->Name() << " is at " << is.x << ", " << is.y << ", " << is.z;
    }
    static void ExpectAt(const Ref<RigidBody>& body, Vector3 place, float room = 0.003f) {
        ExpectAt(Ref<Node>(&body->ThisNode()), place, room);
    }
};
