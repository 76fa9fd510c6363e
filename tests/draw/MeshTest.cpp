/*
 * Checks the arrays of a mesh, the joining of several meshes into one, and who owns the materials
 * of a renderer. A mesh names its first mistake as text and gives no buffer while it has one.
 * CombineMeshes has to renumber points, bones and blend shapes so that each part still moves as
 * before, and the tests follow single points through that. The last test follows copies of a
 * material until their owners are destroyed.
 */
#include "engine/draw/CombineMeshes.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "tests/World.h"
#include "tests/draw/Shapes.h"

using namespace engine;

class MeshTest : public World {};

TEST_F(MeshTest, NamesWhatIsWrongWithItsArrays) {
    auto mesh = Square();
    EXPECT_EQ(mesh->Mistake(), "");
    EXPECT_TRUE(mesh->Buffer());
    EXPECT_EQ(mesh->Normals()[0], Vector3::Back);

    struct Case {
        void (*spoil)(Mesh&);
        std::string mistake;
    };
    for (const Case& c :
         {Case{[](Mesh& m) { m.SetTriangles(1, {0, 1, 4}); }, "a triangle has the point 4 of 4"},
          Case{[](Mesh& m) { m.SetTriangles(0, {0, 1}); }, "2 corners make no triangles"},
          Case{[](Mesh& m) { m.SetUvs({{0, 0}}); },
               "there are not as many normals, uvs, colours or weights as the 4 points"},
          Case{[](Mesh& m) { m.SetWeights({4, {{2}, {1}}}); }, "a point follows the bone 2 of 0"},
          Case{[](Mesh& m) { m.AddBlendShape({"smile", {9}, {{}}, {}}); },
               "the blend shape smile doesn't fit the points"}}) {
        // Each case spoils a copy of its own, so that one mistake can't hide the next.
        auto spoilt = mesh->Copy();
        c.spoil(*spoilt);
        EXPECT_EQ(spoilt->Mistake(), c.mistake);
        // Announced once for two calls of Buffer: the second one must fail without another error.
        ExpectError("mesh square can't be drawn: " + c.mistake);
        EXPECT_FALSE(spoilt->Buffer());
        EXPECT_FALSE(spoilt->Buffer()) << "and says so once";
    }
}

TEST_F(MeshTest, CombinesPartsWithTheirBonesAndShapes) {
    auto arm = Square();
    arm->SetWeights({4, {{1}, {1}}});
    arm->SetBindPoses({Matrix4(), Matrix4::Place({1, 0, 0}, {}, Vector3::One)});
    arm->AddBlendShape({"bend", {3}, {{0, 1, 0}}, {}});
    arm->SetTriangles(1, {0, 2, 3});
    auto face = arm->Copy();

    // Two of the five parts add nothing: one has no mesh, the other asks for a part 7 that the
    // face doesn't have. Three remain: both parts of the arm and the first of the face.
    auto both = CombineMeshes("both", {{arm}, {arm, 1}, {{}}, {face, 7}, {face}});
    EXPECT_EQ(both->Mistake(), "");
    EXPECT_EQ(both->SubMeshCount(), 3);
    EXPECT_EQ(both->BindPoses().size(), 6u) << "two for each part";
    // The face comes third, behind two parts with 2 bones each, so its bone 1 becomes 1 + 4 = 5.
    EXPECT_EQ(both->Weights()[both->Triangles(2)[0]].bones[0], 5);
    ASSERT_EQ(both->BlendShapes().size(), 1u);
    // The point 3 that bends is used by all three parts and was copied into each, so the one shape
    // moves three points.
    EXPECT_EQ(both->BlendShapes()[0].points.size(), 3u) << "wherever that point went";

    auto once = CombineMeshes("once", {{arm}, {arm, 1}, {face}},
                              {Combined::SubMeshes::Merge, Combined::BindPoses::EachMesh});
    EXPECT_EQ(once->SubMeshCount(), 1);
    // 6 corners of the square, 3 of the arm's second part and 6 of the face.
    EXPECT_EQ(once->Triangles().size(), 15u);
    EXPECT_EQ(once->BindPoses().size(), 4u) << "two for each mesh";

    auto body =
        CombineMeshes("body", {{arm}, {face}, {arm, 1}}, {.bindPoses = Combined::BindPoses::First});
    EXPECT_EQ(body->BindPoses().size(), 2u) << "all hang on the same bones";
    // With shared bones nothing is shifted: bone 1 stays 1 in the second part too.
    EXPECT_EQ(body->Weights()[body->Triangles(1)[0]].bones[0], 1);

    // Mirroring along z turns the normals from Back to Forward. It would also turn the triangles
    // inside out, so the order of their corners has to change as well, which the computed normals
    // show below.
    Matrix4 mirrored = Matrix4::Place({0, 0, 2}, {}, {1, 1, -1});
    auto turned = CombineMeshes("turned", {{Square(), 0, mirrored}});
    EXPECT_EQ(turned->Points()[0].z, 2);
    EXPECT_EQ(turned->Normals()[0], Vector3::Forward);
    auto computed = turned->Copy();
    computed->ComputeNormals();
    EXPECT_EQ(computed->Normals()[0], Vector3::Forward) << "the triangles face that way too";
}

TEST_F(MeshTest, RenderersShareMaterialsOrOwnThem) {
    auto paint = Glowing({1, 0, 0, 1});
    auto first = Place(Square(), paint, {});
    auto second = Place(Square(), paint, {});
    auto own = first->Get<MeshRenderer>()->OwnMaterial();
    own->SetColour("_BaseColor", {0, 1, 0, 1});
    EXPECT_EQ(first->Get<MeshRenderer>()->OwnMaterial(), own) << "copied once";
    EXPECT_EQ(second->Get<MeshRenderer>()->GetMaterial(), paint);
    EXPECT_EQ(paint->GetColour("_BaseColor"), Colour::Black);

    auto copy = first->Copy();
    auto copied = copy->Get<MeshRenderer>()->GetMaterial();
    // The copied node needs a material of its own: if it shared `own`, it would lose it when the
    // first node is destroyed.
    EXPECT_NE(copied, own) << "which ends with the first one";
    DestroyNow(first);
    // `own` still refers to the material, but tells that it was destroyed along with its renderer.
    // The shared paint belongs to no renderer and stays.
    EXPECT_FALSE(own);
    EXPECT_EQ(copied->GetColour("_BaseColor"), (Colour{0, 1, 0, 1}));
    EXPECT_TRUE(paint);

    auto closed = Create<Node>("closed");
    // Below a node that is switched off the renderer never becomes active, and yet its material
    // must go with it.
    closed->SetActive(false);
    auto unseen = Create<Node>("unseen", closed)->Add<MeshRenderer>();
    unseen->SetMaterials({paint});
    own = unseen->OwnMaterial();
    DestroyNow(closed);
    EXPECT_FALSE(own) << "also when it was never shown";
}
