/*
 * Reads OBJ files given as text and checks the nodes and meshes that come of them, or the error.
 * The first test follows one small file through mirroring, groups and the ways of counting points.
 * The second goes through a table of files that must be refused, and compares object counts to see
 * that none leaves anything behind.
 */
#include "engine/models/ObjReader.h"

#include "engine/draw/MeshRenderer.h"
#include "tests/World.h"

using namespace engine;

// As the model builder writes them: mirrored, and counting through the whole file.
TEST_F(World, ObjFilesGiveANodeForEachGroup) {
    // Indices count through all groups, and negative ones count back from the latest point. With
    // four points read, -2 is the third, so the last face is 1 2 3 4.
    auto model = Model::ReadObj("#By a tool\r\nmtllib cup.mtl\r\n"
                                "v 1 0 0\r\nv 0 1 0\r\nv 0 0 0\r\nvn 0 0 1\r\nvt 0.25 1 0.0\r\n"
                                "g cup\r\nusemtl red\r\nf 1/1/1 2/1/1 3/1/1\r\n\r\n"
                                "v 0 0 5\r\ng lid/top\r\nf 1 2 -2 4\r\n",
                                "models/cup");
    ASSERT_TRUE(model) << model.error();
    auto cup = (*model)->Build();
    EXPECT_EQ(cup->Name(), "cup");
    ASSERT_EQ(cup->Children().size(), 2u);
    // A slash would part names in a path such as Find takes, so it can't stay in a name.
    EXPECT_EQ(cup->Children()[1]->Name(), "lid_top");
    const Mesh& mesh = *cup->Children()[0]->Get<MeshRenderer>()->GetMesh();
    EXPECT_EQ(mesh.Points()[0], Vector3(-1, 0, 0));
    EXPECT_EQ(mesh.Uvs()[0], Vector2(0.25f, 1));
    // Mirroring x turns the winding round: the cross product of this face has z = 1 in the file
    // and -1 once mirrored, so two corners must change places.
    auto& triangle = mesh.Triangles();
    Vector3 a = mesh.Points()[triangle[0]], b = mesh.Points()[triangle[1]],
            c = mesh.Points()[triangle[2]];
    EXPECT_GT(Vector3::Dot(Vector3::Cross(b - a, c - a), mesh.Normals()[0]), 0)
        << "clockwise from the front";
    // Four corners make two triangles of three indices each.
    EXPECT_EQ(cup->Children()[1]->Get<MeshRenderer>()->GetMesh()->Triangles().size(), 6u);
}

TEST_F(World, ObjFilesOfStrangersAreRefusedWhenTheyLie) {
    const std::string points = "v 0 0 0\nv 1 0 0\nv 0 1 0\n";
    std::string many = points, groups = points;
    for (int i = 0; i < 200'000; ++i)
        many += "f 1 2 3\n";
    for (int i = 0; i < 30'000; ++i)
        groups += "g a\nf 1 2 3\n";
    // Points count from 1, so with three of them 0, 4 and -4 all miss. 1e30 fits into a float but
    // is still too far out.
    struct {
        std::string text;
        const char* error;
    } cases[] = {{"", "no faces"},
                 {"<html>", "no faces"},
                 {points + "f 1 2 4\n", "no such point"},
                 {points + "f 1 2 0\n", "no such point"},
                 {points + "f 1 2 -4\n", "no such point"},
                 {points + "f 1/1 2/1 3/1\n", "no such point"},
                 {points + "f 1 2 99999999999999\n", "no such point"},
                 {points + "f a b c\n", "no such point"},
                 {"v nan 0 0\n", "stands nowhere"},
                 {"v 0 0\n", "stands nowhere"},
                 {"v 1e30 0 0\n", "stands nowhere"},
                 {many, "too large"},
                 {groups, "too many groups"}};
    DestroyNow(*Model::ReadObj(points + "f 1 2 3\n", "good"));
    int before = Object::Count();
    for (const auto& c : cases) {
        auto model = Model::ReadObj(c.text, "x");
        // The longest text has 1.6 million characters, too many for a message.
        ASSERT_FALSE(model) << c.text.substr(0, 60);
        EXPECT_TRUE(model.error().contains(c.error)) << model.error();
    }
    EXPECT_EQ(Object::Count(), before);
}
