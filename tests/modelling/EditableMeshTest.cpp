// Shapes, and meshes whose parts are pulled.
#include "engine/modelling/EditableMesh.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/modelling/Shapes.h"
#include "tests/World.h"

#include <set>

using namespace engine;

namespace {

// Checks basic shapes and the editing of meshes by their vertices, edges and faces. Most tests
// make a shape, wrap it with Make, change it through EditableMesh and then look at the resulting
// mesh. Measure is the common yardstick: a sound result has no open sides and the volume that
// geometry predicts. Save and Restore are used to go back and forth between states, and face
// numbers found before a pull are used again after it.
class EditableMeshTest : public World {
protected:
    // Own hands the mesh itself to the editing. Nothing here adds a MeshRenderer, yet tests can
    // fetch one from the node afterwards.
    static Ref<EditableMesh> Make(const Ref<Mesh>& mesh) {
        auto editable = Create<Node>("Model")->Add<EditableMesh>();
        editable->Own(mesh);
        return editable;
    }

    struct Solid {
        float volume = 0;  // negative: inside out
        int openSides = 0; // where nothing joins on
    };
    // Adds up the signed volumes of the tetrahedra between the origin and each triangle. For a
    // closed mesh the parts outside cancel, so it doesn't matter where the origin lies; triangles
    // wound the other way round make the sum negative.
    static Solid Measure(const Mesh& mesh) {
        Solid solid;
        std::map<std::array<int, 6>, int> sides;
        // Corners are compared by place, to a ten-thousandth, and not by index: points that are
        // doubled for their normals or uvs still count as joined.
        auto rounded = [](Vector3 p) {
            return std::array{int(std::lround(p.x * 1e4f)), int(std::lround(p.y * 1e4f)),
                              int(std::lround(p.z * 1e4f))};
        };
        for (int part = 0; part < mesh.SubMeshCount(); ++part) {
            const auto& corners = mesh.Triangles(part);
            for (std::size_t i = 0; i < corners.size(); i += 3) {
                // The remainder applies to k alone, so k = 3 is the first corner again and the
                // third side closes the triangle.
                auto at = [&](std::size_t k) { return mesh.Points()[corners[i + k % 3]]; };
                solid.volume += Vector3::Dot(at(0), Vector3::Cross(at(1), at(2))) / 6;
                for (std::size_t k = 0; k < 3; ++k) {
                    auto a = rounded(at(k)), b = rounded(at(k + 1));
                    // A side counts up in its own direction and down in the other. A neighbour
                    // runs along it the opposite way, which brings both entries back to 0. A side
                    // without a neighbour leaves +1 and -1, so it adds 2 to openSides.
                    ++sides[{a[0], a[1], a[2], b[0], b[1], b[2]}];
                    --sides[{b[0], b[1], b[2], a[0], a[1], a[2]}];
                }
            }
        }
        for (auto& [side, count] : sides)
            solid.openSides += count != 0;
        return solid;
    }

    // The comparison is exact, so a slanted or rounded top isn't found and gives -1.
    static int TopFace(const EditableMesh& mesh) {
        for (int face = 0; face < mesh.FaceCount(); ++face)
            if (mesh.FaceNormal(face) == Vector3::Up)
                return face;
        return -1;
    }
};

} // namespace

TEST_F(EditableMeshTest, ShapesAreClosedAndStandOnTheGround) {
    for (auto [number, name] : NamesOf(ShapeKind()).Values()) {
        auto mesh = MakeShape(ShapeKind(number));
        ASSERT_EQ(mesh->Mistake(), "") << name;
        EXPECT_EQ(mesh->Uvs().size(), mesh->Points().size()) << name;
        Solid solid = Measure(*mesh);
        EXPECT_EQ(solid.openSides, 0) << name;
        // A sprite is two flat faces back to back: closed, but without volume.
        if (ShapeKind(number) != ShapeKind::Sprite)
            EXPECT_GT(solid.volume, 0.02f) << name;
        const Box& box = mesh->Bounds();
        EXPECT_NEAR(box.low.y, 0, 1e-5f) << name;
        EXPECT_NEAR(std::max({box.Size().x, box.Size().y, box.Size().z}), 1, 0.15f) << name;
        EXPECT_NEAR(Vector3(box.Centre().x, 0, box.Centre().z).Length(), 0, 0.02f) << name;
        for (std::size_t i = 0; i < mesh->Triangles().size(); ++i) {
            // Rounds corner i down to the first of its triangle, 7 to 6 for example, so that each
            // corner's own normal is held against the triangle's front. Above 0.7 allows about 45
            // degrees, which smooth normals need.
            auto triangle = mesh->Triangles().begin() + std::ptrdiff_t(i / 3 * 3);
            auto at = [&](int k) { return mesh->Points()[triangle[k]]; };
            Vector3 front = Vector3::Cross(at(1) - at(0), at(2) - at(0)).Normalised();
            ASSERT_GT(Vector3::Dot(front, mesh->Normals()[mesh->Triangles()[i]]), 0.7f) << name;
        }
    }
}

TEST_F(EditableMeshTest, FlatNeighboursAreOneFace) {
    // The round shapes have 24 sides. A cylinder has 2 rings of 24 vertices, 3 x 24 edges and 24 +
    // 2 faces. A pipe has 4 rings, 6 x 24 edges and 2 x 24 + 2 faces, since each end is one face
    // with a hole.
    const std::tuple<ShapeKind, int, int, int> cases[] = {// vertices, edges, faces
                                                          {ShapeKind::Cube, 8, 12, 6},
                                                          {ShapeKind::Prism, 6, 9, 5},
                                                          {ShapeKind::Cylinder, 48, 72, 26},
                                                          {ShapeKind::Pipe, 96, 144, 50},
                                                          {ShapeKind::Sprite, 4, 4, 2}};
    for (auto [kind, vertices, edges, faces] : cases) {
        auto mesh = Make(MakeShape(kind));
        EXPECT_EQ(mesh->VertexCount(), vertices) << EnumName(kind);
        EXPECT_EQ(int(mesh->Edges().size()), edges) << EnumName(kind);
        EXPECT_EQ(mesh->FaceCount(), faces) << EnumName(kind);
        EXPECT_EQ(mesh->Edges()[0], (MeshEdge{0, 1})) << EnumName(kind);
    }
    auto pipe = Make(MakeShape(ShapeKind::Pipe));
    // The top of a pipe has two rings of 24 vertices, but only the outer one, at radius 0.5, is
    // given as its outline.
    auto outline = pipe->FaceVertices(TopFace(*pipe));
    ASSERT_EQ(outline.size(), 24u);
    for (int vertex : outline)
        EXPECT_NEAR(Vector2(pipe->Vertex(vertex).x, pipe->Vertex(vertex).z).Length(), 0.5f, 1e-4f);
}

TEST_F(EditableMeshTest, NeighboursComeAlongWhenAFaceIsPulled) {
    auto cube = Make(MakeShape(ShapeKind::Cube));
    auto before = cube->Save();
    int top = TopFace(*cube);
    cube->Move({.faces = {top}}, {0, 1, 0});
    EXPECT_EQ(cube->GetMesh()->Bounds().Size(), Vector3(1, 2, 1));
    EXPECT_EQ(Measure(*cube->GetMesh()).openSides, 0);
    EXPECT_EQ(cube->FaceCount(), 6);

    cube->Transform({.faces = {top}}, Matrix4::Place({}, {}, {0.5f, 1, 0.5f}));
    // A stump's volume is height x (bottom + top + root of their product) / 3. Here the height is
    // 2, the bottom 1 and the top 0.25, whose root is 0.5, which makes about 1.167.
    EXPECT_NEAR(Measure(*cube->GetMesh()).volume, 2 * (1 + 0.5f + 0.25f) / 3, 1e-4f) << "a stump";
    for (int face = 0; face < 6; ++face) // light follows
        for (std::size_t i = 0; i < cube->GetMesh()->Points().size(); ++i)
            if (Vector3::Dot(cube->GetMesh()->Normals()[i], cube->FaceNormal(face)) > 0.99f)
                EXPECT_EQ(cube->GetMesh()->Normals()[i], cube->FaceNormal(face));

    // The saved states work in both directions, as undoing and redoing need: `before` is still
    // good after later changes, and so is `after` once `before` has been restored.
    auto after = cube->Save();
    cube->Restore(before);
    EXPECT_EQ(cube->GetMesh()->Bounds().Size(), Vector3::One);
    cube->Restore(after);
    EXPECT_EQ(cube->GetMesh()->Bounds().Size(), Vector3(1, 2, 1));
}

TEST_F(EditableMeshTest, ExtrudingAFaceBuildsOn) {
    // The areas are those of the top faces. For 24 sides at radius 0.5 that is 12 x 0.25 x sin
    // 15°, or 0.776, a little less than a circle's 0.785; the pipe's is smaller by its hole.
    for (auto [kind, area] : {std::pair{ShapeKind::Cube, 1.0f},
                              {ShapeKind::Cylinder, 0.776f},
                              {ShapeKind::Pipe, 0.458f}}) {
        auto mesh = Make(MakeShape(kind));
        auto before = mesh->Save();
        float volume = Measure(*mesh->GetMesh()).volume;
        int faces = mesh->FaceCount(), top = TopFace(*mesh);
        auto end = mesh->Extrude({top}, 0.5f);
        ASSERT_EQ(mesh->GetMesh()->Mistake(), "");
        Solid solid = Measure(*mesh->GetMesh());
        EXPECT_EQ(solid.openSides, 0) << EnumName(kind);
        EXPECT_NEAR(solid.volume, volume + area * 0.5f, 0.002f) << EnumName(kind);
        EXPECT_GT(mesh->FaceCount(), faces);
        // Extrude gives back the parts of the new end. Moving them by another 0.5 makes the
        // extension 1 long in all, so the volume has grown by the whole area.
        mesh->Move(end, {0, 0.5f, 0});
        EXPECT_NEAR(Measure(*mesh->GetMesh()).volume, volume + area, 0.002f) << "only the new end";
        mesh->Restore(before);
        EXPECT_EQ(mesh->FaceCount(), faces);
        EXPECT_NEAR(Measure(*mesh->GetMesh()).volume, volume, 1e-4f);
    }
    // One that isn't pulled out yet, and several that hang together.
    auto cube = Make(MakeShape(ShapeKind::Cube));
    // Extruding by 0 must already build the side walls, though they have no height yet. Otherwise
    // the move would merely stretch the cube; the volume alone, 2 either way, doesn't tell these
    // apart.
    auto end = cube->Extrude({TopFace(*cube)}, 0);
    cube->Move(end, {0, 1, 0});
    EXPECT_NEAR(Measure(*cube->GetMesh()).volume, 2, 1e-4f);
    cube = Make(MakeShape(ShapeKind::Cube));
    std::vector<int> two;
    for (int face = 0; face < 6; ++face)
        if (cube->FaceNormal(face) == Vector3::Up || cube->FaceNormal(face) == Vector3::Right)
            two.push_back(face);
    // The upper face adds 1 to y and the right one 1 to x, so the bounds become 2 x 2 x 1. No gap
    // may open where the two faces meet.
    cube->Extrude(two, 1);
    EXPECT_EQ(cube->GetMesh()->Bounds().Size(), Vector3(2, 2, 1));
    EXPECT_EQ(Measure(*cube->GetMesh()).openSides, 0);
}

TEST_F(EditableMeshTest, FacesTakeMaterialsOfTheirOwn) {
    auto cube = Make(MakeShape(ShapeKind::Cube));
    auto renderer = cube->Get<MeshRenderer>();
    auto grey = Create<Material>("surface"), red = Create<Material>("surface");
    renderer->SetMaterials({grey});
    auto before = cube->Save();
    cube->SetMaterial({0, 1}, red);
    EXPECT_EQ(renderer->Materials(), (std::vector{grey, red}));
    // Two square faces of two triangles each make 12 corners. The faces keep their numbers
    // although their triangles now lie in another part, which is why triangle 0 of part 1 is still
    // face 0.
    EXPECT_EQ(cube->GetMesh()->Triangles(1).size(), 12u);
    EXPECT_EQ(cube->FaceCount(), 6);
    EXPECT_EQ(cube->FaceOf(1, 0), 0);
    cube->SetMaterial({0, 1, 2, 3, 4, 5}, red);
    EXPECT_EQ(renderer->Materials(), std::vector{red}) << "no part without faces";
    EXPECT_EQ(cube->GetMesh()->SubMeshCount(), 1);
    // A saved state holds the materials as well as the shape, so grey returns although no face
    // used it any more.
    cube->Restore(before);
    EXPECT_EQ(renderer->Materials(), std::vector{grey});

    auto blue = Create<Material>("surface");
    // Set on the renderer, past the EditableMesh. The next edit has to keep blue rather than put
    // back the grey it restored before.
    renderer->SetMaterials({blue});
    cube->Extrude({0}, 1);
    EXPECT_EQ(renderer->Materials(), std::vector{blue}) << "somebody else gave it that";
}

TEST_F(EditableMeshTest, ModelsDontShareWhatIsPulled) {
    auto shared = MakeShape(ShapeKind::Cube);
    auto node = Create<Node>("Cube");
    node->Add<MeshRenderer>()->SetMesh(shared);
    auto cube = node->Add<EditableMesh>();
    auto copy = node->Copy()->Get<EditableMesh>();
    // The mesh came through SetMesh and is shared, so the pull must work on a mesh of the cube's
    // own. Vertex 0 goes 3 to the left, which widens the cube from 1 to 4, while the copy and the
    // shared shape stay at 1.
    cube->Move({.vertices = {0}}, {-3, 0, 0});
    EXPECT_EQ(cube->GetMesh()->Bounds().Size().x, 4);
    EXPECT_EQ(copy->GetMesh()->Bounds().Size().x, 1);
    EXPECT_EQ(shared->Bounds().Size().x, 1);

    // Counted after the copy exists: destroying it must free its own mesh too, and leave the
    // cube's and the shared one alone.
    int objects = Object::Count();
    DestroyNow(&copy->ThisNode());
    EXPECT_EQ(Object::Count(), objects - 4) << "node, renderer, editing and mesh";
}

// Of users: torn, folded and lying meshes.
TEST_F(EditableMeshTest, StrangeMeshesDoNoHarm) {
    struct {
        const char* what;
        std::vector<Vector3> points;
        std::vector<std::uint32_t> triangles;
    } cases[] = {
        {"nothing", {}, {}},
        {"points without faces", {{0, 0, 0}, {1, 0, 0}}, {}},
        {"no area", {{0, 0, 0}, {1, 0, 0}, {2, 0, 0}}, {0, 1, 2, 0, 0, 0, 1, 1, 2}},
        {"twice the same", {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, {0, 1, 2, 0, 1, 2, 0, 2, 1}},
        {"one edge for many",
         {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}, {-1, 0, 0}, {0, 0, 1}},
         {0, 1, 2, 0, 1, 3, 0, 1, 4}},
        {"a missing point", {{0, 0, 0}, {0, 1, 0}, {1, 0, 0}}, {0, 1, 7}},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.what);
        auto mesh = Create<Mesh>("odd");
        mesh->SetPoints(c.points);
        mesh->SetTriangles(0, c.triangles);
        auto odd = Make(mesh);
        std::vector<int> faces;
        // Begins at -1 and ends at FaceCount, so there is a bad number on both sides, even for a
        // mesh without faces. The same list then goes to Move, Extrude and SetMaterial.
        for (int face = -1; face <= odd->FaceCount(); ++face) {
            faces.push_back(face);
            odd->FaceVertices(face);
        }
        odd->Move({.vertices = {-1, 0, 99}, .edges = {{5, 7}}, .faces = faces}, {0, 1, 0});
        odd->Extrude(faces, 1);
        odd->SetMaterial(faces, Create<Material>("surface"));
        for (Vector3 point : odd->GetMesh()->Points())
            EXPECT_TRUE(std::isfinite(point.LengthSquared()));
        // A mesh that had no usable faces may still be reported as mistaken; one with faces must
        // come out valid.
        if (odd->FaceCount() > 0)
            EXPECT_EQ(odd->GetMesh()->Mistake(), "");
    }
}
