/*
 * Drives the editing of a scene with fingers and checks what becomes of the cube and the camera.
 * Places of the world are turned into pixels through the camera, touches are sent there, and time
 * runs in between so that the view and the handles can react. What is chosen, the tool and the
 * steps to undo are held by the editor, which the tests also use directly. After choosing
 * something or changing the tool, a test lets time run before it asks where a handle is, as the
 * handles have to be in place by then.
 */
#include "engine/editing/Handles.h"

#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "tests/World.h"

using namespace engine;

// A cube of 1 m that one looks at from above, as in an editor.
class HandlesTest : public World {
protected:
    HandlesTest() {
        // Tests touch fixed pixels that suit this size: (1200, 540) is the middle, where the cube
        // appears, and (2300, 1000) is an empty corner.
        Window::SetSize(2400, 1080);
        editor = Create<Node>("Editor")->Add<Editor>();
        auto eye = Create<Node>("Camera");
        eye->SetPosition({0, 3, -8});
        eye->LookAt({});
        camera = eye->Add<Camera>();
        camera->fieldOfView = 40;

        auto top = Create<Node>("Handles");
        for (const char* tool : {"Move", "Rotate", "Scale"})
            for (const char* part : {"X", "Y", "Z", "All"})
                Create<Node>(part, top->Find(tool) ? top->Find(tool) : Create<Node>(tool, top));
        handles = top->Add<Handles>();
        SetField(*handles, "camera", camera);
        for (const char* tool : {"move", "rotate", "scale"}) {
            std::string name(tool);
            // The fields are written small and the nodes with a capital: "move" gets the node
            // "Move".
            name[0] = char(std::toupper(name[0]));
            SetField(*handles, tool, top->Find(name));
        }

        things = Create<Node>("Things");
        cube = MakeCube({});
        auto surface = Create<Node>("UI");
        surface->Add<Canvas>();
        surface->Add<Picture>();
        view = surface->Add<SceneView>();
        view->camera = camera;
        view->handles = handles;
        view->things = things;
        Run(0.04);
    }

    // ASSERT_TRUE leaves the function it stands in, which works only where nothing is returned and
    // not in a constructor. Hence this function, which hides the engine's of the same name and so
    // has to call it in full.
    static void SetField(Behaviour& behaviour, std::string_view field, const Any& value) {
        ASSERT_TRUE(engine::SetField(behaviour, field, value));
    }

    Ref<Node> MakeCube(Vector3 position) {
        auto mesh = Create<Mesh>("cube");
        std::vector<Vector3> points;
        std::vector<std::uint32_t> triangles;
        for (Vector3 out : {Vector3::Right, Vector3::Up, Vector3::Forward})
            for (float side : {-0.5f, 0.5f}) {
                // The two half edges of a side. Multiplying by side * 2, which is 1 or -1, turns b
                // round for the opposite side, so that the corners run the other way and both
                // sides face outwards.
                const Vector3 a = Vector3{out.y, out.z, out.x} / 2,
                              b = Vector3::Cross(out, a) * (side * 2);
                const auto first = std::uint32_t(points.size());
                // Each side has four points of its own, which makes 24 points and 12 triangles for
                // the cube.
                for (Vector3 corner : {-a - b, a - b, a + b, -a + b})
                    points.push_back(corner + out * side);
                for (std::uint32_t i : {0, 1, 2, 0, 2, 3})
                    triangles.push_back(first + i);
            }
        mesh->SetPoints(points);
        mesh->SetTriangles(0, triangles);
        auto node = Create<Node>("Cube", things);
        node->SetPosition(position);
        node->Add<MeshRenderer>()->SetMesh(mesh);
        return node;
    }

    Vector2 PixelOf(Vector3 place) const { return Vector2(camera->WorldToScreen(place)); }

    // Where a finger meets the handle of an axis.
    Vector2 HandleAt(Vector3 axis) const {
        // Counted in the space of the handles, so it fits whatever size they have at the moment.
        // They have to be at the chosen thing already.
        return PixelOf(handles->ThisNode().PointToWorld(axis * 0.8f));
    }

    // The finger goes in eight steps with time between them, as a real one would, and the last
    // step ends exactly at the goal. The time after lifting lets the end of the pull be dealt with
    // before a test looks at the result.
    void Pull(Vector2 from, Vector2 to) {
        Touch::Down(from);
        Run(0.02);
        for (int i = 1; i <= 8; ++i) {
            Touch::Move(from + (to - from) * (float(i) / 8));
            Run(0.02);
        }
        Touch::Up();
        Run(0.04);
    }

    Ref<Editor> editor;
    Ref<Camera> camera;
    Ref<Handles> handles;
    Ref<Node> things, cube;
    Ref<SceneView> view;
};

TEST_F(HandlesTest, ATapChoosesWhatIsThereAndATapBesideItNothing) {
    auto other = MakeCube({2, 0, 0});
    ASSERT_TRUE(Touch::Tap("UI")); // the middle of the screen
    EXPECT_EQ(editor->Active(), cube);
    Touch::Down(PixelOf({2, 0, 0}));
    Touch::Up();
    Run(0.02);
    EXPECT_EQ(editor->Active(), other);
    other->SetActive(false); // deleted, but it could come back
    Run(0.04);
    EXPECT_FALSE(editor->Active());
    editor->Select(cube);
    Touch::Down({2300, 1000});
    Touch::Up();
    Run(0.02);
    EXPECT_FALSE(editor->Active());
}

TEST_F(HandlesTest, AnArrowMovesAlongItsAxisAndOneStepTakesItBack) {
    editor->Select(cube);
    Run(0.04);
    int dropped = 0;
    // The drop is reported once for the whole pull and not for each of its eight steps.
    handles->positionDropped.Add([&](const std::vector<Ref<Node>>& nodes) {
        EXPECT_EQ(nodes, std::vector{cube});
        ++dropped;
    });
    const Vector2 from = HandleAt(Vector3::Right), way = PixelOf({1, 0, 0}) - PixelOf({});
    // The 90 pixels go across the arrow and must be lost: the cube moves by 1 along x, and its
    // height stays exactly 0.
    Pull(from, from + way + Vector2{0, 90}); // a finger doesn't stay on the line
    EXPECT_NEAR(cube->Position().x, 1, 0.1f);
    EXPECT_EQ(cube->Position().y, 0);
    EXPECT_NEAR(cube->Position().z, 0, 1e-4f);
    EXPECT_EQ(dropped, 1);
    editor->steps.Undo();
    EXPECT_EQ(cube->Position(), Vector3());
    editor->steps.Redo();
    EXPECT_NEAR(cube->Position().x, 1, 0.1f);
}

TEST_F(HandlesTest, HandlesAreAsLargeFromFarAway) {
    editor->Select(cube);
    Run(0.04);
    const float near = Vector2::Distance(HandleAt(Vector3::Up), PixelOf({}));
    // Four times as far on the same line of sight, so the handles have to grow to four times their
    // size to look the same.
    camera->ThisNode().SetPosition({0, 12, -32});
    Run(0.04);
    EXPECT_NEAR(Vector2::Distance(HandleAt(Vector3::Up), PixelOf({})), near, near * 0.03f);
}

TEST_F(HandlesTest, RingsTurnAndBoxesScale) {
    editor->Select(cube);
    editor->SetTool(EditTool::Rotate);
    Run(0.04);
    auto onFlatRing = [&](float degrees) {
        return PixelOf(handles->ThisNode().PointToWorld(Quaternion::FromAngles({0, degrees, 0}) *
                                                        Vector3::Back));
    };
    // From 60 to 15 degrees is a turn by -45. The finger takes the straight way and not the ring,
    // and a few degrees of difference are allowed.
    Pull(onFlatRing(60), onFlatRing(15));
    EXPECT_NEAR(Quaternion::Angle(cube->Rotation(), Quaternion::FromAngles({0, -45, 0})), 0, 6);

    cube->SetRotation({});
    editor->SetTool(EditTool::Scale);
    Run(0.04);
    const Vector3 end = handles->ThisNode().PointToWorld(Vector3::Up * 0.8f);
    // From the box to twice its distance from the middle, which should double the height and leave
    // the width alone.
    Pull(PixelOf(end), PixelOf(end * 2));
    EXPECT_NEAR(cube->LocalScale().y, 2, 0.1f);
    EXPECT_EQ(cube->LocalScale().x, 1);
}

TEST_F(HandlesTest, UndoMeanwhileTakesBackThePullItself) {
    editor->Select(cube);
    Run(0.04);
    const Vector2 from = HandleAt(Vector3::Up);
    Touch::Down(from);
    Touch::Move(from + Vector2{0, 200});
    Run(0.04);
    // Makes sure that the pull has really begun. Otherwise the checks at the end would hold even
    // if nothing had happened.
    ASSERT_GT(cube->Position().y, 0.5f);
    editor->steps.Undo(); // undone with the other thumb
    // The finger is still down and moves on, but after the undo this must neither move the cube
    // again nor leave a step behind when it lifts.
    Touch::Move(from + Vector2{0, 300});
    Run(0.04);
    Touch::Up();
    Run(0.04);
    EXPECT_EQ(cube->Position(), Vector3());
    EXPECT_FALSE(editor->steps.CanUndo());
}

TEST_F(HandlesTest, WhatIsDeletedWhileItIsPulledComesBackWithTheNextUndo) {
    editor->Select(cube);
    Run(0.04);
    const Vector2 from = HandleAt(Vector3::Up);
    Touch::Down(from);
    Touch::Move(from + Vector2{0, 200});
    Run(0.04);
    cube->SetActive(false); // with the other thumb
    // The first function takes the deletion back and the second repeats it. If the pull added a
    // step of its own when the finger lifts, the next undo would meet that one and the cube would
    // stay away.
    editor->steps.Add({[this] { cube->SetActive(true); }, [this] { cube->SetActive(false); }});
    editor->Select(Ref<Node>());
    Touch::Move(from + Vector2{0, 300});
    Run(0.04);
    Touch::Up();
    editor->steps.Undo();
    EXPECT_TRUE(cube->IsActive());
}

TEST_F(HandlesTest, FingersTurnAndZoomTheViewAndLeaveTheThingsAlone) {
    const Vector3 before = camera->ThisNode().Position();
    Pull({400, 400}, {800, 400});
    const Vector3 turned = camera->ThisNode().Position();
    // The camera circles around the middle: a level movement of the finger changes neither its
    // distance nor its height.
    EXPECT_NEAR(turned.Length(), before.Length(), 1e-3f);
    EXPECT_NEAR(turned.y, before.y, 1e-3f);
    EXPECT_LT(turned.x, -1); // the things follow the finger

    Touch::Down({1000, 500}, 1);
    Touch::Down({1200, 500}, 2);
    Run(0.02);
    // The fingers part evenly, from 200 to 400 pixels, so the distance of the camera should halve.
    // They start close to the cube, which must be neither chosen nor moved.
    for (float way : {50.f, 100.f}) {
        Touch::Move({1000 - way, 500}, 1);
        Touch::Move({1200 + way, 500}, 2);
        Run(0.02);
    }
    Touch::Up(1);
    Touch::Up(2);
    Run(0.04);
    EXPECT_NEAR(camera->ThisNode().Position().Length(), before.Length() / 2, 0.6f);
    EXPECT_FALSE(editor->Active());
    EXPECT_EQ(cube->Position(), Vector3());
}

TEST_F(HandlesTest, TheViewGoesNeitherThroughThingsNorOutOfSight) {
    // Each round drags the view across the whole screen, far more in all than it may go. The
    // middle has to stop at its reach, and new things must not be placed beyond twice that.
    for (int i = 0; i < 40; ++i) {
        view->BeginPan({0, 500});
        view->PanTo({2400, 500});
    }
    EXPECT_LE(view->middle.Length(), view->reach + 1e-3f);
    EXPECT_LE(view->PlacementPoint().Length(), 2 * view->reach);
}
