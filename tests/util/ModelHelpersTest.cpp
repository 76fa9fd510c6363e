/*
 * Checks the helpers for models: copies reduced to their meshes, bounds, playing a single clip,
 * and picking a node with a finger. The models are built by Cube from one triangle, a renderer and
 * a collider, so one helper serves the tests for copies, bounds and picking. Components that a
 * copy loses are gone only after a frame.
 */
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/draw/SkinnedMeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "tests/ui/Screen.h"
#include "util/ConstantUtils.h"
#include "util/GameTool.h"
#include "util/UtilTool.h"

using engine::BoxCollider;
using engine::MeshRenderer;

namespace {

class ModelHelpersTest : public Screen {
protected:
    // The three points already reach from -1 to 1 on each axis, so a single triangle has the
    // bounds of a full cube. The place is given in the world, not relative to the parent.
    static Ref<Node> Cube(const Ref<Node>& parent, Vector3 place) {
        auto mesh = Create<engine::Mesh>("cube");
        mesh->SetPoints({{-1, -1, -1}, {1, 1, 1}, {1, -1, 1}});
        mesh->SetTriangles(0, {0, 1, 2});
        auto cube = Create<Node>("Cube", parent);
        cube->SetPosition(place);
        cube->Add<MeshRenderer>()->SetMesh(mesh);
        cube->Add<BoxCollider>();
        return cube;
    }
};

} // namespace

TEST_F(ModelHelpersTest, OfACopyOnlyPlainMeshesStay) {
    auto model = Create<Node>("model");
    // Switched off in the model, since the copy is expected to show its meshes even so.
    Cube(model, {})->Get<MeshRenderer>()->SetEnabled(false);
    model->Add<engine::SkinnedMeshRenderer>();
    auto copy = ConstantUtils::CopyMeshGameobject(model);
    Run(0.02);
    EXPECT_TRUE(copy->Find("Cube")->Get<MeshRenderer>()->IsEnabled());
    EXPECT_FALSE(copy->Find("Cube")->Get<BoxCollider>());
    EXPECT_FALSE(copy->Get<engine::SkinnedMeshRenderer>());
    // The model itself must keep what was taken from its copy.
    EXPECT_TRUE(model->Find("Cube")->Get<BoxCollider>());
}

TEST_F(ModelHelpersTest, BoundsHoldAllThatIsSeen) {
    auto model = Create<Node>("model");
    Cube(model, {3, 0, 0});
    // If hidden nodes counted, the upper bound would rise to 51.
    Cube(model, {0, 50, 0})->SetActive(false);
    auto bound = UtilTool::GetBound(model);
    // The cube itself covers 2 to 4 along x. The bounds begin at 0 because the model's own place
    // is part of them.
    EXPECT_EQ(bound.low, (Vector3{0, -1, -1}));
    EXPECT_EQ(bound.high, (Vector3{4, 1, 1}));
}

TEST_F(ModelHelpersTest, AClipPlaysInTheReservedState) {
    auto sheet =
        Json::Parse(R"({"layers": [{"states": [{"name": "idle"}, {"name": "reserved"}]}]})");
    auto graph =
        engine::AnimatorGraph::Make("test", *engine::FromJson<engine::GraphSheet>(*sheet)).value();
    auto animator = Create<Node>("doll")->Add<engine::Animator>();
    auto wave = Create<engine::Clip>();
    wave->name = "wave";
    // The clip goes to the state named "reserved", although "idle" comes first in the sheet, and
    // it is playing as soon as the call returns, without a frame.
    ConstantUtils::AnimatorOvrrideClip(animator, graph, wave);
    EXPECT_EQ(animator->Now().state, "reserved");
    EXPECT_EQ(animator->Now().clip, wave);
}

TEST_F(ModelHelpersTest, ALiftedFingerPointsIntoTheScene) {
    auto eye = Create<Node>("eye");
    eye->SetTag("MainCamera");
    // Raycast takes no camera, so the scene itself has to hold one. Unmoved and unturned, it looks
    // along z towards the cube at distance 5.
    eye->Add<engine::Camera>();
    auto cube = Cube({}, {0, 0, 5});
    auto panel = Make("panel", top, {0, 0, 1080, 1000});
    // A hit is given only in the frame in which the finger is lifted: not while it is down, and no
    // longer after the next frame. The result is therefore taken between Up and Run, and the
    // checks around it guard both sides.
    auto point = [](Vector2 pixel, bool checksUi = true) {
        engine::Touch::Down(pixel);
        Run(0.02);
        EXPECT_FALSE(GameTool::Raycast(checksUi, 100, 1));
        engine::Touch::Up();
        auto hit = GameTool::Raycast(checksUi, 100, 1);
        Run(0.02);
        EXPECT_FALSE(GameTool::Raycast(checksUi, 100, 1));
        return hit;
    };
    EXPECT_EQ(point({540, 1200}), cube);
    // No panel lies here either, the ray simply misses the cube.
    EXPECT_FALSE(point({20, 2300}));
    // The panel now reaches over the place that hit the cube before. It blocks the ray, unless the
    // caller asks not to check the UI.
    panel->ThisNode().Rectangle().SetHeight(2400);
    EXPECT_FALSE(point({540, 1200}));
    EXPECT_EQ(point({540, 1200}, false), cube);
}
