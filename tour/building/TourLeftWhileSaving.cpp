// Somebody saves and leaves at once, while the picture for it is still on its way: what they have placed is kept, in their home
// and in a scene.
#include "building/BuildingManager.h"
#include "components/framework/SceneElement.h"
#include "editor/DecorationManager.h"
#include "editor/page/DecorationForm.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "home/page/SceneHomeForm.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/EditSofa.h"
#include "tour/building/HomeVisit.h"
#include "tour/hub/BuyScene.h"

// Runs two rounds after one sign-in. Both choose a sofa, slow the upload of the picture, start to
// save and close the editor before that upload can be done; then they look for the sofa's guid.
// DelayPicture has to come before the save, and AwaitPicture after the way out, so that the late
// upload has ended by the time of the check. The home is checked by opening it again, the scene by
// asking the server for its data.
static void DelayPicture() { MakeTrouble("upload/uploadScene", "delay=2&times=1"); }

static void AwaitPicture(Tour& tour) {
    // The wait of 4 is meant to outlast the delay of 2, which the server counts in its own time.
    // The pace goes back to 0 so that later steps don't run at this one.
    Tour::KeepPace(1); // as the server's time
    tour.Wait(4);
    Tour::KeepPace(0);
}

static void LeaveHomeAtOnce(Tour& tour) {
    OpenHome(tour);
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    Tap(tour, &HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(2)->ThisNode(),
        "a sofa");
    tour.Wait(1);
    // Copied while the sofa is still chosen, because the check comes after the home has been
    // closed and opened again.
    const std::string sofa = ChosenThing()->guid;
    DelayPicture();
    TapInHome(tour, "topmenu/savebtn");
    Tap(tour, HomePage().Find("savescene/Box/Buttons/Yes"), "Yes");
    SceneHomeForm::Instance()->StartCloseView();
    tour.Arrive("UIHome11");
    AwaitPicture(tour);
    OpenHome(tour);
    tour.Picture("home");
    tour.Expect(bool(SceneElement::Find(sofa)), "the sofa isn't at home");
    LeaveHome(tour);
}

static void LeaveSceneAtOnce(Tour& tour) {
    BuyScene(tour, "rooftop");
    PlaceThing(tour, "sofa");
    const std::string id = BuildingManager::Current()->sceneid, sofa = ChosenThing()->guid;
    DelayPicture();
    StartSaving(tour);
    DecorationForm::Instance()->ClickStartCloseForm({});
    tour.Arrive("UgcCreateView");
    AwaitPicture(tour);
    tour.Expect(!Node::FindInWorld("UGUI/UILayerSys/UILoading/ColliderMask"), "it waits for ever");
    std::string things;
    // The reply is written into a local string, so the wait below has to hold this method until it
    // has come. Empty text stands for no answer yet.
    DecorationManager::GetScene(
        id, [&](const Json& reply) { things = reply["scene"]["scene_data"].Write(); });
    tour.Until([&] { return !things.empty(); }, "the server has no such scene");
    tour.Expect(things.contains(sofa), "the sofa isn't in the scene");
}

void TourLeftWhileSaving(Tour& tour) {
    SignInAsJuno(tour);
    LeaveHomeAtOnce(tour);
    LeaveSceneAtOnce(tour);
}
