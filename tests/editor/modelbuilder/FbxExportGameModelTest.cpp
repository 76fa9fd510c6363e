// Models of users as files, and as they are read again.
#include "editor/modelbuilder/FbxExportGameModel.h"

#include "engine/draw/MeshRenderer.h"
#include "engine/modelling/Shapes.h"
#include "engine/models/Model.h"
#include "tests/OwnData.h"
#include "tests/World.h"

#include <set>

using engine::Files, engine::Material, engine::Mesh, engine::MeshRenderer, engine::ShapeKind;

namespace {

// Exports nodes with meshes to an OBJ file and checks its lines, its materials file and the model
// that is read back from it. Add puts a renderer below the common top node, Export writes all that
// is below it and returns the text, and Lines picks out one kind of line. Each test fills its own
// House, but all of them write to the same path.
class FbxExportGameModelTest : OwnData, public World {
protected:
    Ref<MeshRenderer> Add(const Ref<Mesh>& mesh, const std::vector<std::string>& materials) {
        auto renderer = Create<Node>("Part", top)->Add<MeshRenderer>();
        renderer->SetMesh(mesh);
        std::vector<Ref<Material>> made;
        for (const std::string& name : materials) {
            // "-" stands for a renderer that has a place for a material but none in it.
            made.push_back(name == "-" ? Ref<Material>() : Create<Material>("surface"));
            if (made.back())
                made.back()->SetName(name);
        }
        renderer->SetMaterials(made);
        return renderer;
    }
    std::string Export(bool mirror = true, bool compress = true) {
        std::optional<std::string> file;
        // Stays empty if the answer doesn't come before ExportObj returns. The comparison with the
        // file then fails, so the export must answer at once and with the very bytes it wrote.
        FbxExportGameModel::ExportObj(top, path, mirror, compress,
                                      [&](bool isWritten, const std::string& bytes) {
                                          EXPECT_TRUE(isWritten);
                                          file = bytes;
                                      });
        EXPECT_EQ(file, *Files::Read(path));
        return file.value_or("");
    }
    // The start needs its space at the end: "v " finds the points but not the "vn " and "vt "
    // lines.
    static std::vector<std::string> Lines(const std::string& text, const std::string& start) {
        std::vector<std::string> found;
        for (const std::string& line : engine::Split(text, "\n"))
            if (line.starts_with(start))
                found.push_back(line);
        return found;
    }

    std::string path = Files::DataFolder() + "/made/house.obj";
    Ref<Node> top = Create<Node>("House");
};

} // namespace

TEST_F(FbxExportGameModelTest, WritesWhatIsTheSameOnce) {
    Add(engine::MakeShape(ShapeKind::Cube), {"red"});
    std::string file = Export();
    // Compressed, the cube shares its 8 points and 6 normals. Uncompressed, each of the 6 faces
    // brings its own 4 corners, which makes the 24 below.
    EXPECT_EQ(Lines(file, "v ").size(), 8u);
    EXPECT_EQ(Lines(file, "vn ").size(), 6u);
    EXPECT_TRUE(Lines(file, "vt ")[0].ends_with(" 0.0"));
    EXPECT_EQ(Lines(file, "f ").size(), 12u);
    EXPECT_EQ(Lines(file, "mtllib "), std::vector<std::string>{"mtllib house.mtl"});
    EXPECT_EQ(Lines(Export(false, false), "v ").size(), 24u);
}

TEST_F(FbxExportGameModelTest, NamesGroupsAndMaterialsApart) {
    auto cube = engine::MakeShape(ShapeKind::Cube);
    auto half = cube->Triangles();
    // Splits the 36 indices of the cube into two parts of 18, six triangles each. The second part
    // must be taken first, because resize cuts it off.
    cube->SetTriangles(1, {half.begin() + 18, half.end()});
    half.resize(18);
    cube->SetTriangles(0, half);
    Add(engine::MakeShape(ShapeKind::Cube), {"red"});
    Add(engine::MakeShape(ShapeKind::Cube), {"-"});
    Add(cube, {"red", "blue"});
    std::string file = Export();
    // Meshes of the same name are numbered from the second on, and a mesh of two parts gets one
    // more number for each part: Cube_2_0 and Cube_2_1.
    EXPECT_EQ(Lines(file, "g "),
              (std::vector<std::string>{"g Cube", "g Cube_1", "g Cube_2_0", "g Cube_2_1"}));
    // The missing material gets a made-up name, Cube_1_0. "red" is used twice here but described
    // once in the materials file.
    EXPECT_EQ(Lines(file, "usemtl "), (std::vector<std::string>{"usemtl red", "usemtl Cube_1_0",
                                                                "usemtl red", "usemtl blue"}));
    std::string colours = *Files::Read(Files::DataFolder() + "/made/house.mtl");
    EXPECT_EQ(Lines(colours, "newmtl "),
              (std::vector<std::string>{"newmtl red", "newmtl Cube_1_0", "newmtl blue"}));
}

TEST_F(FbxExportGameModelTest, ComesBackAsItWas) {
    // The torus has an uneven scale, the stair a plain turn, and the cone a negative scale, which
    // turns its triangles inside out unless the export reverses them.
    const std::tuple<ShapeKind, Vector3, Vector3, Vector3> parts[] = {
        // place, angles, scale
        {ShapeKind::Torus, {1, 2, 3}, {20, 40, 60}, {1, 2, 0.5f}},
        {ShapeKind::Stair, {-4, 0, 0}, {0, 90, 0}, {1, 1, 1}},
        {ShapeKind::Cone, {0, 1, 0}, {}, {-1, 1, 1}}};
    std::vector<Ref<MeshRenderer>> written;
    for (auto [kind, place, angles, scale] : parts) {
        written.push_back(Add(engine::MakeShape(kind), {"red"}));
        Node& node = written.back()->ThisNode();
        node.SetPosition(place);
        node.SetAngles(angles);
        node.SetLocalScale(scale);
    }
    auto model = engine::Model::ReadObj(Export(), "house");
    ASSERT_TRUE(model) << model.error();
    auto read = (*model)->Build()->GetAllBelow<MeshRenderer>();
    ASSERT_EQ(read.size(), written.size());
    using Corners = std::multiset<std::array<long, 5>>;
    // The corners of one triangle without their order, since mirroring may change it. Values are
    // rounded to thousandths, so 1.2344 and 1.2341 both give 1234 and small losses in the text
    // don't matter.
    auto cornersOf = [](const Mesh& mesh, std::size_t triangle, const engine::Matrix4& place) {
        Corners corners;
        for (std::size_t i = triangle; i < triangle + 3; ++i) {
            std::uint32_t point = mesh.Triangles()[i];
            Vector3 at = place.Point(mesh.Points()[point]);
            Vector2 uv = mesh.Uvs()[point];
            auto round = [](float value) { return std::lround(value * 1000); };
            corners.insert({round(at.x), round(at.y), round(at.z), round(uv.x), round(uv.y)});
        }
        return corners;
    };
    for (std::size_t i = 0; i < read.size(); ++i) {
        const Mesh &was = *written[i]->GetMesh(), &is = *read[i]->GetMesh();
        SCOPED_TRACE(was.Name());
        EXPECT_EQ(is.Name(), was.Name());
        ASSERT_EQ(is.Triangles().size(), was.Triangles().size());
        for (std::size_t k = 0; k < is.Triangles().size(); k += 3) {
            // The file holds the points where they stand in the world, so what was read needs no
            // matrix, while what was written goes through its node's.
            ASSERT_EQ(cornersOf(is, k, {}), cornersOf(was, k, written[i]->ThisNode().ToWorld()));
            auto at = [&](std::size_t n) { return is.Points()[is.Triangles()[k + n]]; };
            Vector3 front = Vector3::Cross(at(1) - at(0), at(2) - at(0)).Normalised();
            // The corners were compared without order, so the winding is checked here: the front
            // must lie within 60 degrees of the normal. It can't be asked to match exactly,
            // because smooth shapes have normals that lean away from their faces.
            ASSERT_GT(Vector3::Dot(front, is.Normals()[is.Triangles()[k]]), 0.5f);
        }
    }
}

TEST_F(FbxExportGameModelTest, TellsWhenItCantWrite) {
    // One normal for a mesh with many points, so the export has to refuse it.
    Add(engine::MakeShape(ShapeKind::Cube), {"red"})->GetMesh()->SetNormals({Vector3::Up});
    int answers = 0;
    auto refused = [&](bool isWritten, const std::string& bytes) {
        EXPECT_TRUE(!isWritten && bytes.empty());
        ++answers;
    };
    ExpectError("not as many normals");
    FbxExportGameModel::ExportObj(top, path, true, true, refused);
    // A folder with something in it takes the place of house.obj, so the path can be neither
    // cleared nor written.
    ASSERT_TRUE(Files::MakeFolder(path + "/in the way"));
    ExpectError("删除失败");
    FbxExportGameModel::ExportObj(top, path, true, true, refused);
    // A failed export has to answer too, exactly once, or its caller would go on waiting.
    EXPECT_EQ(answers, 2);
}
