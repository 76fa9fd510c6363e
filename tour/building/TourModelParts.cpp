// The tour through points, edges and faces of models: each is chosen by a tap and pulled, on one model and on another beside
// it, and all of it is taken back.
#include "engine/draw/MeshRenderer.h"
#include "engine/editing/Editor.h"
#include "engine/input/Touch.h"
#include "engine/modelling/MeshTool.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/building/ModelBuilder.h"
#include "util/GameTool.h"

using engine::MeshTool, ModelBuilder::Tap;

// Pulls a corner and an edge of a cube, shrinks the lid of a cylinder on top of it, moves over to
// a face of the cube, and then undoes everything. Places to tap are worked out from a model's
// position, and Choose checks that what got chosen stands there. Pull answers with the growth of
// the model's bounds, so the checks compare sizes and needn't look at single points. The number of
// steps back at the end has to match the changes made before.
static const std::string Shapes = "Panels/modelView/Shapes/Viewport/Content/",
                         Modes = "Panels/MeshTool/Modes/", Undo = "Panels/HeadViewTool/Undo";

static Vector3 SizeOf(const Ref<Node>& model) {
    return model->Get<engine::MeshRenderer>()->Bounds().Size();
}

// By one of the arrows at what is chosen; how much larger the model became.
static Vector3 Pull(Tour& tour, const Ref<Node>& model, Vector3 axis, float way) {
    const Vector3 before = SizeOf(model), arrow = ModelBuilder::HandleAt(axis);
    // The direction comes from two points on the handle itself, so it is right even where the
    // handle is tilted, as on a slanting face. Made one long, it is then multiplied by the way to
    // pull.
    const Vector3 along = ModelBuilder::HandleAt(axis * 2) - arrow;
    ModelBuilder::Pull(tour, arrow, arrow + along.Normalised() * way);
    return SizeOf(model) - before;
}

static void Choose(Tour& tour, Vector3 place) {
    ModelBuilder::TapAt(tour, place);
    tour.Expect(MeshTool::Inst()->IsThere(), "nothing is chosen at " + ToText(place));
    // A tap may take a neighbouring part instead, so the place of the choice must be within 0.1 of
    // the one asked for.
    tour.Expect(Vector3::Distance(MeshTool::Inst()->Place(), place) < 0.1f,
                "chosen is what stands at " + ToText(MeshTool::Inst()->Place()));
}

void TourModelParts(Tour& tour) {
    SignInAsJuno(tour);
    GameTool::SetInt("Carousel", 1); // she knows the guide
    ModelBuilder::Open(tour);
    Tap(tour, Shapes + "Cube");
    auto cube = engine::Editor::Inst()->Active();
    // Taken before the first pull, as the measure for the last check and the origin of the places
    // below.
    const Vector3 size = SizeOf(cube), at = cube->Position();

    Tap(tour, Modes + "Points");
    // The cube is 1 wide and its position is at its foot, so half a width to the side and 1 up is
    // an upper corner.
    Choose(tour, at + Vector3(0.5f, 1, -0.5f));
    tour.Picture("a-point");
    tour.Expect(Pull(tour, cube, Vector3::Up, 0.5f).y > 0.3f, "the point stays");
    tour.Picture("pulled-up");

    Tap(tour, Modes + "Edges");
    // The middle of the upper edge at z = 0.5. The corner pulled before is at z = -0.5, so this
    // edge is still where it was.
    Choose(tour, at + Vector3(0, 1, 0.5f));
    tour.Picture("an-edge");
    tour.Expect(Pull(tour, cube, Vector3::Forward, 0.6f).z > 0.3f, "the edge stays");
    tour.Picture("pulled-out");

    Tap(tour, Modes + "Object");
    Tap(tour, Shapes + "Cylinder"); // stands on the cube
    auto cylinder = engine::Editor::Inst()->Active();
    Tap(tour, Modes + "Faces");
    const Vector3 lid = cylinder->Position() + Vector3::Up;
    Choose(tour, lid);
    tour.Picture("a-face");
    Tap(tour, "Panels/MeshTool/Tools/Size");
    const Vector3 middle = Node::FindInWorld("Handles")->Position();
    // With the size tool, dragging 0.4 down from the middle of the handles shrinks the lid.
    ModelBuilder::Pull(tour, middle, middle - Vector3::Up * 0.4f);
    tour.Picture("a-smaller-lid");
    Tap(tour, "Panels/MeshTool/Tools/Move");
    // The upper edge was pulled out from z = 0.5 to about 1.1 while the lower one stayed, so the
    // face now slants, and halfway up it lies at about 0.8.
    ModelBuilder::TapAt(tour, at + Vector3(0, 0.5f, 0.8f));
    tour.Expect(&MeshTool::Inst()->Whole()->ThisNode() == cube, "the other model isn't taken");
    tour.Expect(MeshTool::Inst()->IsThere(), "none of its faces is chosen");
    tour.Picture("a-face-of-the-cube");

    Tap(tour, Modes + "Object");
    tour.Expect(engine::Editor::Inst()->Active() == cube, "the other model is chosen again");
    tour.Picture("models-again");
    // Five changes were made: the cube, the corner, the edge, the cylinder and its lid. Changing
    // modes and tools adds none.
    for (int step = 0; step < 5; ++step)
        Tap(tour, Undo);
    tour.Expect(SizeOf(cube) == size, "not all of it is taken back: " + ToText(SizeOf(cube)));
    tour.Expect(!cube->IsActive() || !cylinder->IsActive(), "the shapes stay");
    tour.Picture("taken-back");
}
