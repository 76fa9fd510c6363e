/*
 * Opens a new model in the builder and plays a finger on it. Places in the world become points on
 * the screen through the camera of the scene view, so the editor has to be open before TapAt, Pull
 * or HandleAt is called. HandleAt gives a place where Pull can begin.
 */
#include "tour/building/ModelBuilder.h"

#include "engine/draw/Camera.h"
#include "engine/editing/SceneView.h"
#include "engine/input/Pointers.h"
#include "engine/input/Touch.h"
#include "ugc/create/UgcCreateForm.h"

using engine::Touch;

static void TapNode(Tour& tour, const Ref<Node>& node, const std::string& name) {
    tour.Expect(bool(node), "there is no " + name);
    tour.Tap(node);
    tour.Wait(0.5);
}

void ModelBuilder::Open(Tour& tour) {
    if (!UgcCreateForm::instanceview) {
        tour.Tap("ugcBtn");
        tour.Arrive("UgcCreateView");
        tour.Wait(1.5);
    }
    const Node& hub = UgcCreateForm::instanceview->ThisNode();
    TapNode(tour, hub.Find("Kinds/Viewport/Content/Models"), "tab of models");
    tour.Arrive("New");
    tour.Tap("New");
    tour.Arrive("RTCEditor", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
}

void ModelBuilder::Tap(Tour& tour, const std::string& path) {
    TapNode(tour, Node::FindInWorld("RTCEditor/UI")->Find(path), path);
}

static Ref<engine::SceneView> View() { return Node::FindBehaviour<engine::SceneView>(); }

void ModelBuilder::TapAt(Tour& tour, Vector3 place) {
    Touch::Down(Vector2(View()->camera->WorldToScreen(place)));
    Touch::Up();
    tour.Wait(0.5);
}

void ModelBuilder::Pull(Tour& tour, Vector3 from, Vector3 to) {
    constexpr int steps = 12;
    const Vector2 begin(View()->camera->WorldToScreen(from)),
        end(View()->camera->WorldToScreen(to));
    auto met = engine::Pointers::At(begin);
    // A drag that begins on a panel wouldn't reach the view, so its start has to hit the view
    // itself.
    tour.Expect(met == Ref<Node>(&View()->ThisNode()),
                (met ? met->Name() : "nothing") + " lies over the view");
    Touch::Down(begin);
    tour.Wait(0.1);
    for (int i = 1; i <= steps; ++i) {
        // Step 6 of 12 lies halfway and step 12 at the end; without the float, the division would
        // give 0 until the last step.
        Touch::Move(begin + (end - begin) * (float(i) / steps));
        tour.Wait(0.03);
    }
    Touch::Up();
    tour.Wait(0.3);
}

Vector3 ModelBuilder::HandleAt(Vector3 axis) {
    // Measured in the handles' own space, so the place follows them as they move and turn; 0.9
    // stays just short of the full axis.
    return View()->handles->ThisNode().PointToWorld(axis * 0.9f);
}
