// The tour through the model builder: shapes that are chosen, moved, turned and scaled, steps back, the view, the guide, and
// ways out that lose nothing.
#include "engine/draw/Camera.h"
#include "engine/editing/Editor.h"
#include "engine/editing/SceneView.h"
#include "engine/input/Touch.h"
#include "hub/team/PlayMateManager.h"
#include "net/http/SharedCall.h"
#include "room/RoomSync.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/ModelBuilder.h"

using engine::Editor;

// Takes one cube through the builder's tools, with the state that one step leaves serving the
// next: Guide clears the view, Handles leaves the cube chosen with the move tool on, Modes pulls a
// face of it and takes that back, View moves the view, and Leave goes without saving. CalledAway
// then opens the builder afresh and compares the number of drafts before and after. Chosen both
// hands out the active model and fails the tour if there is none.
static Ref<Node> Chosen(Tour& tour) {
    auto chosen = Editor::Inst()->Active();
    tour.Expect(bool(chosen), "nothing is chosen");
    return chosen;
}

static void Guide(Tour& tour) {
    const std::string guide = "Guide/CarouselChart/";
    tour.Picture("guide");
    for (int i = 0; i < 3; ++i)
        ModelBuilder::Tap(tour, guide + "Box/Foot/btn_right");
    tour.Picture("last-page");
    ModelBuilder::Tap(tour, guide + "Box/Foot/btn_finish");
    ModelBuilder::Tap(tour, "Panels/HeadViewTool/Help");
    // Tapping Help has to bring back the guide that was just finished; it is then closed by its
    // other way out, the cross.
    tour.Expect(bool(Node::FindInWorld("CarouselChart")), "the guide doesn't come back");
    ModelBuilder::Tap(tour, guide + "Box/tran_close");
}

static void Handles(Tour& tour) {
    ModelBuilder::Tap(tour, "Panels/modelView/Shapes/Viewport/Content/Cube");
    auto cube = Chosen(tour);
    tour.Picture("cube");
    const Vector3 start = cube->Position();
    // The arrow is pulled 1.5 along x. A cube that starts at x = 0 has to end between 1.3 and 1.7,
    // with z the same to within 0.01, which shows that the arrow keeps to its axis.
    ModelBuilder::Pull(tour, ModelBuilder::HandleAt(Vector3::Right),
                       ModelBuilder::HandleAt(Vector3::Right) + Vector3::Right * 1.5f);
    const Vector3 moved = cube->Position();
    tour.Expect(std::abs(moved.x - start.x - 1.5f) < 0.2f && std::abs(moved.z - start.z) < 0.01f,
                "the arrow moves to " + ToText(moved));
    tour.Picture("moved");

    ModelBuilder::Tap(tour, "Panels/MeshTool/Tools/Turn");
    tour.Picture("rings");
    const Vector3 middle = Node::FindInWorld("Handles")->Position();
    // A point on the ring around the y axis. The way from the middle to the forward handle is
    // divided by 0.9, so that a length of 0.9 becomes 1, and turned by the degrees; ring(0) lies
    // straight forward.
    const auto ring = [&](float degrees) {
        return middle + Quaternion::FromAngles({0, degrees, 0}) *
                            (ModelBuilder::HandleAt(Vector3::Forward) - middle) / 0.9f;
    };
    // From 210 to 240 is a turn of 30 degrees, which is what the cube's y angle is compared with,
    // give or take 5.
    ModelBuilder::Pull(tour, ring(210), ring(240)); // at the back, where no panel lies
    tour.Expect(std::abs(cube->Angles().y - 30) < 5, "the ring turns to " + ToText(cube->Angles()));

    ModelBuilder::Tap(tour, "Panels/MeshTool/Tools/Size");
    ModelBuilder::Pull(tour, ModelBuilder::HandleAt(Vector3::Up),
                       ModelBuilder::HandleAt(Vector3::Up) + Vector3::Up);
    tour.Expect(cube->LocalScale().y > 1.3f, "the box doesn't make it larger");
    tour.Picture("turned-and-larger");

    // Move, turn and size are one step each, so three steps back restore the start exactly. Adding
    // the cube is a fourth step and stays, and switching tools doesn't count as one.
    for (int step = 0; step < 3; ++step)
        ModelBuilder::Tap(tour, "Panels/HeadViewTool/Undo");
    tour.Expect(cube->Position() == start && cube->LocalScale() == Vector3::One,
                "undo leaves it at " + ToText(cube->Position()));
    // One step forward brings back the first of the three, the move, so the position must equal
    // the one noted after it.
    ModelBuilder::Tap(tour, "Panels/HeadViewTool/Redo");
    tour.Expect(cube->Position() == moved, "redo moves it to " + ToText(cube->Position()));
    // The size tool is still on here; Modes pulls by the arrows and needs the move tool.
    ModelBuilder::Tap(tour, "Panels/MeshTool/Tools/Move");
}

static void Modes(Tour& tour) {
    for (const char* mode : {"Points", "Edges", "Faces"}) {
        ModelBuilder::Tap(tour, std::string("Panels/MeshTool/Modes/") + mode);
        tour.Picture(mode);
    }
    // The loop ends in "Faces", so this pulls a face. It is undone afterwards, to leave the cube
    // whole for the steps that follow.
    ModelBuilder::Pull(tour, ModelBuilder::HandleAt(Vector3::Up),
                       ModelBuilder::HandleAt(Vector3::Up * 2));
    tour.Picture("pulled");
    ModelBuilder::Tap(tour, "Panels/HeadViewTool/Undo");
    ModelBuilder::Tap(tour, "Panels/MeshTool/Modes/Object");
}

static void View(Tour& tour) {
    auto view = Node::FindBehaviour<engine::SceneView>();
    const Vector3 before = view->middle;
    const auto stick = Node::FindInWorld("RTCEditor/UI/Panels/MoveHandle/dot");
    // Taking the value makes a drag that couldn't be done stop the tour here, instead of showing
    // up as a view that didn't move.
    engine::Touch::Drag(stick, Vector2{120, 0}, 40).value();
    tour.Expect(Vector3::Distance(before, view->middle) > 0.3f, "the stick doesn't move the view");
    ModelBuilder::Pull(tour, {2, 0, -2}, {-1, 0, 0});
    tour.Picture("from-elsewhere");
}

static void Leave(Tour& tour) {
    ModelBuilder::Tap(tour, "Panels/HeadViewTool/Back");
    tour.Picture("really");
    ModelBuilder::Tap(tour, "LeaveQuestion/Box/Buttons/Stay");
    // Called for its check alone: after "Stay" the cube must still be chosen.
    Chosen(tour);
    ModelBuilder::Tap(tour, "Panels/HeadViewTool/Back");
    ModelBuilder::Tap(tour, "LeaveQuestion/Box/Buttons/Leave");
    tour.Arrive("UgcCreateView", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
    // Arriving in the hub isn't enough, since the builder could stay behind it; it is looked for
    // once the loading view has gone.
    tour.Expect(!Node::FindInWorld("RTCEditor"), "the builder is still there");
    tour.Picture("back-in-the-hub");
}

static std::size_t Drafts(Tour& tour) {
    // Empty until the reply has come, so that a list of no drafts, a count of 0, isn't taken for a
    // missing answer.
    std::optional<std::size_t> count;
    auto take = [&](const Json& reply) { count = reply["element_list"]["list"].Items().size(); };
    SharedCall::Ask("element/elementModelDraft", {{"pageSize", 99}, {"page", 1}, {"source", 1}},
                    Callback<Json>(take), &SharedCall::Ignore);
    tour.Until([&] { return count.has_value(); }, "no answer");
    return *count;
}

// Whoever goes where friends call them finds their work among the drafts.
static void CalledAway(Tour& tour) {
    // Counted before the builder opens, since the earlier steps and other tours may have left
    // drafts of their own.
    const std::size_t before = Drafts(tour);
    ModelBuilder::Open(tour);
    ModelBuilder::Tap(tour, "Panels/modelView/Shapes/Viewport/Content/Cube");
    // The jump is asked for while the cube is unsaved, so the question about leaving has to come
    // up before she is taken to the room.
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("friends", "playground", 0, "");
    tour.Arrive("LeaveQuestion");
    // Only the answer is lost, not her work.
    MakeTrouble("element/elementModelUpload", "lose=1&times=1");
    ModelBuilder::Tap(tour, "LeaveQuestion/Box/Buttons/Save");
    tour.Vanish("RTCEditor", 30);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "she isn't there", 60);
    tour.Vanish("LoadView", 30);
    tour.Picture("called-away");
    // Compared with "more than before", not with one more: an upload that is repeated after its
    // answer was lost may leave a second draft.
    tour.Expect(Drafts(tour) > before, "her work is lost");
}

void TourModelBuilder(Tour& tour) {
    SignInAsJuno(tour);
    ModelBuilder::Open(tour);
    Guide(tour);
    tour.Picture("empty");
    Handles(tour);
    Modes(tour);
    View(tour);
    Leave(tour);
    CalledAway(tour);
}
