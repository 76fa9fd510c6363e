// Choosing parts of models with a finger, and pulling at them.
#include "engine/modelling/MeshTool.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "tests/World.h"

using namespace engine;

namespace {

// Checks how a finger chooses vertices, edges or faces of models on the screen and pulls at them,
// and that this fits the editor's undo steps. The fixture sets up an editor, a view with camera
// and models, and the tool. Tests choose a model with SetWhole and a mode with SetMode, pick parts
// with TapAt, and pull between Begin and End. The camera stands above and in front, at negative z,
// so upper and front faces can be tapped while the lower back corners are hidden.
class MeshToolTest : public World {
protected:
    MeshToolTest() {
        Window::SetSize(2400, 1080);
        view->camera = Create<Node>("Camera")->Add<Camera>();
        view->things = Create<Node>("Models");
        camera = &view->camera->ThisNode();
        camera->SetPosition({0, 3, -5});
        camera->LookAt({0, 0.5f, 0});
    }
    // Parented to the view's `things`, where the other models are. CreateShape leaves an undo step
    // of its own, which APullIsOneStep clears before it counts.
    Ref<EditableMesh> Cube(Vector3 position) {
        auto cube = tool->CreateShape(ShapeKind::Cube);
        cube->ThisNode().SetParent(view->things);
        cube->ThisNode().SetPosition(position);
        return cube;
    }
    // Turns a place in the world into the pixel where the camera sees it. The tool must accept the
    // tap even if nothing lies there.
    void TapAt(Vector3 place) {
        EXPECT_TRUE(tool->TapAt(Vector2(view->camera->WorldToScreen(place))));
    }

    Ref<Editor> editor = Create<Node>("Editor")->Add<Editor>();
    Ref<SceneView> view = Create<Node>("View")->Add<SceneView>();
    Ref<MeshTool> tool = Create<Node>("Tool")->Add<MeshTool>();
    Ref<Node> camera;
};

} // namespace

TEST_F(MeshToolTest, ATapChoosesWhatIsSeenThere) {
    auto cube = Cube({-1, 0, 0}), other = Cube({1, 0, 0});
    EXPECT_FALSE(tool->TapAt({1200, 540})) << "models are the view's business";
    tool->SetWhole(cube);

    tool->SetMode(MeshMode::Face);
    TapAt({-1, 1, 0});
    ASSERT_EQ(tool->Parts().faces.size(), 1u);
    EXPECT_EQ(cube->FaceNormal(tool->Parts().faces[0]), Vector3::Up);
    TapAt({1, 0.5f, -0.5f});
    EXPECT_EQ(tool->Whole(), other) << "another model";
    ASSERT_EQ(tool->Parts().faces.size(), 1u);
    EXPECT_EQ(other->FaceNormal(tool->Parts().faces[0]), Vector3::Back);
    // Passes through the gap between the cubes and hits neither, which clears the choice.
    TapAt({0, 0, 9});
    EXPECT_TRUE(tool->Parts().IsEmpty());
    EXPECT_FALSE(tool->IsThere()) << "nothing to pull at";

    tool->SetMode(MeshMode::Vertex);
    // A few centimetres beside the corner: the tap snaps to the nearby vertex, and Place gives its
    // exact position.
    TapAt({1.47f, 0.98f, -0.5f});
    ASSERT_EQ(tool->Parts().vertices.size(), 1u);
    EXPECT_EQ(tool->Place(), Vector3(1.5f, 1, -0.5f));
    TapAt({1.5f, 0, 0.5f});
    EXPECT_FALSE(tool->IsThere() && tool->Place() == Vector3(1.5f, 0, 0.5f))
        << "that one is hidden";

    tool->SetMode(MeshMode::Edge);
    TapAt({1, 1, -0.52f});
    ASSERT_EQ(tool->Parts().edges.size(), 1u);
    // Place is the middle of the edge, which runs from x = 0.5 to 1.5.
    EXPECT_EQ(tool->Place(), Vector3(1, 1, -0.5f));
}

TEST_F(MeshToolTest, APullIsOneStep) {
    auto cube = Cube({0, 0, 0});
    editor->steps.Clear();
    auto& node = cube->ThisNode();
    node.SetAngles({0, 90, 0});
    node.SetLocalScale({2, 2, 2});
    tool->SetWhole(cube);
    tool->SetMode(MeshMode::Face);
    TapAt({0, 2, 0});
    auto size = [&] { return cube->Get<MeshRenderer>()->Bounds().Size(); };

    tool->Begin();
    for (int i = 1; i <= 10; ++i)
        tool->Move({0, 0.1f * float(i), 0});
    tool->End();
    EXPECT_EQ(size(), Vector3(2, 3, 2)) << "in the world's metres";
    tool->Begin();
    tool->Scale({1, 1, 3}); // along the axes of Turn(): z of the turned cube is the world's x
    tool->End();
    EXPECT_EQ(size(), Vector3(6, 3, 2));
    tool->Begin();
    tool->Rotate(Quaternion::FromAxis(Vector3::Up, 90));
    tool->End();
    // Only the upper face turns: its 6 x 2 becomes 2 x 6, while the bottom stays 2 x 2.
    EXPECT_EQ(size(), Vector3(2, 3, 6));
    tool->Begin();
    tool->Move({});
    tool->End(); // a pull that moved nothing
    // Measured in the model's own units, unlike Move: 0.5 at a scale of 2 adds 1 metre.
    tool->Extrude(0.5f);
    EXPECT_EQ(size(), Vector3(2, 4, 6));

    // Four steps for four changes. The pull that moved nothing must not leave a fifth.
    for (Vector3 before :
         {Vector3(2, 3, 6), Vector3(6, 3, 2), Vector3(2, 3, 2), Vector3(2, 2, 2)}) {
        editor->steps.Undo();
        EXPECT_EQ(size(), before);
    }
    EXPECT_FALSE(editor->steps.CanUndo());
    for (int i = 0; i < 4; ++i)
        editor->steps.Redo();
    EXPECT_EQ(size(), Vector3(2, 4, 6));
    EXPECT_TRUE(tool->IsThere());

    // Undone in the middle of a pull, which ends first.
    Run(0.02);
    tool->Begin();
    tool->Move({0, 5, 0});
    // Ends the running pull and takes back just that one, so the extrusion before it remains.
    // Later moves do nothing until there is a new Begin.
    editor->steps.Undo();
    EXPECT_EQ(size(), Vector3(2, 4, 6));
    tool->Move({0, 1, 0});
    EXPECT_EQ(size(), Vector3(2, 4, 6)) << "the finger is still down";
}

TEST_F(MeshToolTest, NewShapesCanBeUndoneAndModelsMayGo) {
    auto cube = Cube({0, 0, 0});
    editor->steps.Undo();
    EXPECT_FALSE(cube->ThisNode().IsActive());
    editor->steps.Redo();
    EXPECT_TRUE(cube->ThisNode().IsActive());

    tool->SetWhole(cube);
    tool->SetMode(MeshMode::Vertex);
    tool->SetParts({.vertices = {0}});
    tool->Begin();
    tool->Move({1, 0, 0});
    // The model goes in the middle of a pull. Move, End and the undoing of steps that belong to it
    // must all cope with that.
    DestroyNow(&cube->ThisNode());
    tool->Move({2, 0, 0});
    tool->End();
    EXPECT_FALSE(tool->IsThere());
    editor->steps.Undo();
    Run(0.1);
}
