/*
 * Reads glTF files that GltfText makes in memory, builds nodes from them and checks what stands
 * there: meshes, materials, bones and clips. Carried works out by hand where the bones take a
 * point, so that skinning can be tested without drawing. The later tests change a file before it
 * is read, first with one known mistake at a time, then with random bytes. They also compare
 * object counts or destroy what they built, since a model and its nodes live until somebody
 * destroys them.
 */
#include "engine/models/Model.h"

#include "engine/animation/ClipMixer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/scene/ClipPlayer.h"
#include "tests/World.h"
#include "tests/models/GltfText.h"

#include <random>

using namespace engine;

namespace {

class ModelTest : public World {
protected:
    Ref<Model> Read(std::string_view bytes) {
        auto model = Model::Read(bytes, "tests/flag");
        EXPECT_TRUE(model) << model.error();
        return *model;
    }
    // Where a point of the mesh is, as its bones carry it.
    static Vector3 Carried(const SkinnedMeshRenderer& skin, int point) {
        const Mesh& mesh = *skin.GetMesh();
        const BoneWeights& by = mesh.Weights()[point];
        Vector3 place;
        // The bind pose takes the point into the space of the bone, and the bone takes it from
        // there to the world; the weights blend the results. Slots without weight are passed over,
        // so their bone index is not looked up.
        for (int i = 0; i < 4; ++i)
            if (by.weights[i] > 0)
                place += skin.Bones()[by.bones[i]]->PointToWorld(
                             mesh.BindPoses()[by.bones[i]].Point(mesh.Points()[point])) *
                         by.weights[i];
        return place;
    }
};

TEST_F(ModelTest, BringsWhatAFileHolds) {
    GltfText file;
    auto model = Read(file.Binary());
    auto rig = model->Build(), another = model->Build(Create<Node>("holder"));
    EXPECT_EQ(rig->Name(), "Rig");
    EXPECT_EQ(another->Parent()->Name(), "holder");
    auto flag = rig->Find("Flag")->Get<SkinnedMeshRenderer>();
    ASSERT_TRUE(flag);
    // Both builds share one mesh, which belongs to the model and not to the nodes.
    EXPECT_EQ(flag->GetMesh(), another->Find("Flag")->Get<SkinnedMeshRenderer>()->GetMesh());

    const Mesh& mesh = *flag->GetMesh();
    EXPECT_EQ(mesh.SubMeshCount(), 2);
    EXPECT_EQ(mesh.Points()[2], Vector3(-2, 0, 0)) << "what was on its left still is";
    EXPECT_EQ(mesh.Uvs()[1], Vector2(0, 0)) << "pictures begin at the bottom here";
    // The cross product of two edges has to point the way of the normal. Swapping two corners of
    // the triangle would turn its sign.
    auto& triangle = mesh.Triangles(0);
    Vector3 a = mesh.Points()[triangle[0]], b = mesh.Points()[triangle[1]],
            c = mesh.Points()[triangle[2]];
    EXPECT_GT(Vector3::Dot(Vector3::Cross(b - a, c - a), mesh.Normals()[triangle[0]]), 0)
        << "clockwise from the front, in a left-handed space";
    ASSERT_EQ(mesh.FindBlendShape("wide"), 0);
    EXPECT_EQ(mesh.BlendShapes()[0].moves[0], Vector3(-1, 0, 0));

    auto& materials = flag->Materials();
    ASSERT_EQ(materials.size(), 2u);
    EXPECT_EQ(materials[0]->Name(), "red");
    EXPECT_EQ(materials[0]->GetColour("_BaseColor"), Colour(1, 0, 0, 1));
    EXPECT_NEAR(materials[0]->GetFloat("_Smoothness"), 0.75f, 1e-4f);
    EXPECT_EQ(materials[1]->GetInt("_ZWrite"), 0);

    EXPECT_EQ(Carried(*flag, 2), Vector3(-2, 0, 0));
    // The point lies one unit to the left of the tip, which is at x = -1. A turn by -90 degrees
    // about y takes the offset (-1, 0, 0) to (0, 0, -1), hence (-1, 0, -1).
    rig->Find("Pole/Tip")->SetLocalAngles({0, -90, 0});
    EXPECT_EQ(Carried(*flag, 2), Vector3(-1, 0, -1));
    EXPECT_EQ(Read(file.Text())->Meshes()[0]->Points().size(), 4u) << "the other form";

    // The meshes go with their model, and the renderer's reference to one then reads as empty
    // although its node still stands.
    DestroyNow(model);
    EXPECT_FALSE(flag->GetMesh());
}

TEST_F(ModelTest, ClothesFollowTheBonesOfTheirNames) {
    auto model = Read(GltfText().Binary());
    auto avatar = model->Build(), part = model->Build(avatar);
    auto cloth = part->Find("Flag")->Get<SkinnedMeshRenderer>();
    std::vector<Ref<Node>> bones;
    // The part hangs below the avatar and has bones of the same names. The search must come upon
    // the avatar's own first, or the cloth would stay on its old bones.
    for (const auto& bone : cloth->Bones())
        bones.push_back(avatar->FindDeep(bone->Name()));
    cloth->SetBones(bones);
    part->Find("Pole")->SetActive(false);
    // This moves the avatar's pole but not the part's. Cloth still bound to its own bones would
    // stay 5 lower.
    avatar->Find("Pole")->SetPosition({0, 5, 0});
    EXPECT_EQ(Carried(*cloth, 3), Vector3(-2, 6, 0));
}

TEST_F(ModelTest, ClipsMoveWhatTheirNodesDo) {
    auto model = Read(GltfText().Binary());
    auto wave = model->FindClip("wave");
    ASSERT_TRUE(wave);
    EXPECT_EQ(wave->loop, ClipLoop::Loop);
    EXPECT_FLOAT_EQ(wave->Length(), 1) << "its first frame is its start";
    auto rig = model->Build();
    auto tip = rig->Find("Pole/Tip");
    tip->SetLocalPosition({-7, 0, 0}); // an avatar's own size
    auto player = rig->Add<ClipPlayer>();
    player->AddClip(wave)->Show("wave", 0.5f);
    EXPECT_EQ(tip->LocalPosition(), Vector3(-7, 0, 0)) << "the clip doesn't move it";
    // Angles are read from 0 to 360, so 315 is a turn of -45 degrees.
    EXPECT_NEAR(tip->LocalAngles().y, 315, 0.2f) << "to its left, as in the file";
    EXPECT_EQ(rig->Find("Pole")->LocalPosition(), Vector3(-1.5f, 0, 0));
    EXPECT_NEAR(rig->Find("Flag")->Get<SkinnedMeshRenderer>()->BlendWeight(0), 50, 0.01f);
}

TEST_F(ModelTest, RefusesBrokenFiles) {
    using Change = void (*)(GltfText&);
    // A copy of the list with one entry changed.
    static auto set = [](GltfText& file, const char* list, int index, const char* key, Json value) {
        Json changed = Json::Array();
        for (const Json& entry : file.json[list].Items()) {
            Json copy = entry;
            // The number of entries copied so far is the index of this one.
            if (int(changed.Size()) == index)
                copy.Set(key, value);
            changed.Append(copy);
        }
        file.json.Set(list, changed);
    };
    // Each change is paired with words that the error must contain. The changes are plain function
    // pointers, which lambdas with captures can't become, so `set` has to be static for them to
    // use it. A count of 1ll << 62 is there for the arithmetic: times 4 bytes it is 2^64, which
    // wraps to 0 in 64 bits and would slip through a check that just multiplies.
    const std::pair<Change, const char*> cases[] = {
        {[](GltfText& f) { f.data.resize(100); }, "too early"},
        {[](GltfText& f) { f.json.Remove("asset"); }, "no glTF 2"},
        {[](GltfText& f) { set(f, "nodes", 2, "children", Json::Array({0})); }, "no tree"},
        {[](GltfText& f) { set(f, "nodes", 0, "children", Json::Array({99})); }, "nodes 99"},
        {[](GltfText& f) { set(f, "nodes", 0, "children", Json::Array({1, 1, 3})); }, "no tree"},
        {[](GltfText& f) { set(f, "nodes", 3, "mesh", -1); }, "meshes -1"},
        {[](GltfText& f) { set(f, "accessors", 0, "count", 5); }, "out of their part"},
        {[](GltfText& f) { set(f, "accessors", 0, "count", 1ll << 62); }, "out of their part"},
        {[](GltfText& f) { set(f, "accessors", 0, "componentType", 7); }, "another kind"},
        {[](GltfText& f) { set(f, "accessors", 1, "count", 3); }, "several lengths"},
        {[](GltfText& f) { set(f, "bufferViews", 0, "byteOffset", 1 << 20); }, "out of its buffer"},
        {[](GltfText& f) { set(f, "bufferViews", 0, "byteOffset", -4); }, "out of its buffer"},
        {[](GltfText& f) {
             set(f, "accessors", 5, "count", 1ll << 40);
             f.json.Remove("x");
             set(f, "accessors", 5, "bufferView", 0);
         },
         "out of their part"},
        {[](GltfText& f) { reinterpret_cast<std::uint16_t&>(f.data[4 * (12 + 12 + 8)]) = 2; },
         "no number 2"}, // a joint
        {[](GltfText& f) { reinterpret_cast<float&>(f.data[0]) = NAN; }, "beyond all bounds"},
        {[](GltfText& f) { f.json.Set("buffers", *Json::Parse(R"([{"uri": "../secret.bin"}])")); },
         "another file"},
    };
    // One good read comes before the count, so that objects which a first read leaves behind
    // aren't blamed on the broken files.
    Read(GltfText().Binary());
    int before = Object::Count();
    for (auto [change, mistake] : cases) {
        GltfText file;
        change(file);
        auto model = Model::Read(file.Binary(), "broken");
        ASSERT_FALSE(model) << mistake;
        EXPECT_NE(model.error().find(mistake), std::string::npos)
            << mistake << ": " << model.error();
    }
    // A reader that fails halfway has to destroy the objects it had already made.
    EXPECT_EQ(Object::Count(), before) << "nothing stays behind";
}

// Whatever a byte becomes, reading it ends well. The sanitizers see what leads astray.
TEST_F(ModelTest, SurvivesDamage) {
    const GltfText file;
    const std::string whole = file.Binary();
    // The seed is fixed, so a failure comes back in the next run.
    std::mt19937 random(7);
    int read = 0;
    for (int round = 0; round < 1500; ++round) {
        std::string damaged = whole;
        // Positions are counted from the end of the file, where the numbers lie. Even rounds
        // therefore damage the numbers alone, odd rounds may also hit the header and the JSON.
        std::size_t part = round % 2 ? damaged.size() : file.data.size(); // or the numbers alone
        for (int i = 0; i < 3; ++i)
            damaged[damaged.size() - 1 - random() % part] = char(random());
        if (auto model = Model::Read(damaged, "damaged")) {
            ++read;
            // Building goes through the indices and bones that were read, so damage that the
            // reader let pass would show here.
            DestroyNow((*model)->Build());
            DestroyNow(*model);
        }
    }
    // If nearly all files were refused, the rounds would hardly test what comes after the first
    // checks.
    EXPECT_GT(read, 100);
}

} // namespace
