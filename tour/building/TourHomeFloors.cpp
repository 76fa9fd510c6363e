// The tour from one floor of a home to the other, while a sofa is chosen, and with an undo that reaches the other floor.
#include "building/BuildObject.h"
#include "building/BuildingManager.h"
#include "building/EditorBuildManager.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Touch.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

// Null when nothing is chosen, and the checks below count on that.
static Ref<BuildObject> Chosen() { return BuildingManager::Current()->buildmanager->getcurbuild(); }

// Taps where the middle of the thing appears on the screen. Anything that stands before it would
// take the tap instead.
static void TapOn(Tour& tour, const BuildObject& thing) {
    const Vector3 seen = engine::Camera::Main()->WorldToScreen(thing.GetCenterBound().Centre());
    engine::Touch::Down(Vector2(seen));
    engine::Touch::Up();
    tour.Wait(0.6);
}

static Ref<BuildObject> PlaceOne(Tour& tour, int row) {
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(row);
    tour.Expect(offer && engine::Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    // A choice is the sign that something was placed, so nothing may be chosen beforehand, or this
    // ends at once with the old thing.
    tour.Until([] { return bool(Chosen()); }, "nothing was placed");
    return Chosen();
}

static void GoTo(Tour& tour, const char* arrow) {
    TapInHome(tour, std::string("floorswitch/") + arrow);
    tour.Wait(0.5);
}

void TourHomeFloors(Tour& tour) {
    SignInAs(tour, "Nora");
    OpenHome(tour);
    TapInHome(tour, "Views/Around");
    tour.Wait(1);
    // Four drags of 260 make 1040 in all. From above, walls and furniture don't hide the sofa from
    // TapOn.
    for (int i = 0; i < 4; ++i)
        tour.Drag("ViewControl", {0, -260}); // looks down on it from above
    // This reference is kept to the end, so it is the same sofa that must be chosen again, and
    // come back after the undo.
    auto sofa = PlaceOne(tour, 1);
    GoTo(tour, "rightswitchbtn");
    tour.Picture("upstairs");
    GoTo(tour, "leftswitchbtn");
    // Changing the floor has to let go of the sofa, or the tap that follows would prove nothing.
    tour.Expect(!Chosen(), "it is still chosen");
    TapOn(tour, *sofa);
    tour.Expect(Chosen() == sofa, "it can't be chosen any more");
    tour.Picture("chosen-again");

    // Removed on one floor and undone on the other, where the sofa can't be seen.
    TapInHome(tour, "Tools/barswitch/Remove");
    GoTo(tour, "rightswitchbtn");
    TapInHome(tour, "topmenu/leftunblebtn");
    GoTo(tour, "leftswitchbtn");
    // Two things have to be right: the sofa counts as present again, and it is drawn now that its
    // floor is shown.
    tour.Expect(!sofa->isTakenAway && sofa->ThisNode().GetBelow<engine::Renderer>()->IsEnabled(),
                "what was thrown away isn't back");
    tour.Picture("undone");
    LeaveHome(tour);
}
