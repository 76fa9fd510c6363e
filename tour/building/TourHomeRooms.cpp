// The tour through the page with what one's home can become: friends to visit, and scenes to build. One is built; the
// server refuses it first, and then its answer is lost.
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "home/guide/SceneHomeGuideForm.h"
#include "home/guide/scenehomeguideobjlistview.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "tour/MakeTrouble.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

// Visits the page behind "roomsbtn", builds a scene there through a refused and a lost save,
// leaves the home with something unsaved and at last clears it. The count of areas carries the
// proof: one more than at first when the home is opened again, and the first number after
// clearing. Page() needs the guide form to be open and Areas() a loaded home; neither tests for
// it, so the order of steps matters.
static Node& Page() { return SceneHomeGuideForm::Instance()->ThisNode(); }
static void TapOnPage(Tour& tour, const std::string& path) {
    tour.Tap(Page().Find(path));
    tour.Wait(1);
}
static std::size_t Areas() {
    return SceneHomeManager::Instance()->sceneHomeSpawn->areabuilddic().size();
}

// Ends with the page still open, and Build goes on from there without opening it.
static void LookAround(Tour& tour) {
    TapInHome(tour, "Views/Above");
    tour.Picture("from-above");
    TapInHome(tour, "roomsbtn");
    tour.Picture("scenes");
    TapOnPage(tour, "roomlistview/Top/Close");
    tour.Picture("what-it-can-become");
    TapOnPage(tour, "topmenu/Friends");
    tour.Picture("friends");
    TapOnPage(tour, "quitview/Top/Close");
}

static void Build(Tour& tour) {
    TapOnPage(tour, "topmenu/Rooms");
    TapOnPage(tour, "roomlistview/buildbtn");
    tour.Picture("to-build");
    auto cells = Page().GetAllBelow<SceneHomeCombinItem>();
    tour.Expect(cells.size() > 1 && engine::Touch::Tap(&cells[1]->ThisNode()), "no scene to build");
    tour.Wait(2);
    // Another scene is tapped after the first, yet the home may gain one area in all, as the count
    // after reopening shows.
    tour.Tap(&cells[2]->ThisNode());
    tour.Wait(2);
    tour.Picture("stands");
    const std::string save = "objlistview/releasebtn",
                      sure = "UGUI/UILayerPop/hintbillboard/GB/Sure";
    MakeTrouble("scene/sceneMineSave", "refuse=7&times=1");
    // The refused save must leave the button and its question usable, because the same two taps
    // are made again below.
    TapOnPage(tour, save);
    tour.Tap(sure);
    tour.Wait(2);
    tour.Picture("refused");
    MakeTrouble("scene/sceneMineSave", "lose=1&every=2&times=1"); // first comes what was there
    TapOnPage(tour, save);
    tour.Tap(sure);
    // The button going away is the sign that the save went through. Nothing is tapped meanwhile,
    // so the lost answer has to be made up for without the user.
    tour.Until([=] { return !Page().Find(save)->IsActive(); }, "it can't be saved");
    tour.Picture("saved");
    TapOnPage(tour, "topmenu/Back");
    tour.Picture("closed");
}

// Something placed and not saved is what makes Leave ask. The answer is No, and the home has to
// close without it.
static void LeaveUnsaved(Tour& tour) {
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(0);
    tour.Expect(offer && engine::Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    TapInHome(tour, "Views/Above");
    TapInHome(tour, "roomsbtn");
    tour.Wait(1);
    TapOnPage(tour, "roomlistview/Top/Close");
    TapOnPage(tour, "topmenu/Leave");
    // The manager is asked first: with the home gone there would be no page to look for the
    // question on.
    tour.Expect(SceneHomeManager::Instance() && HomePage().Find("savescene")->IsActive(),
                "what isn't saved is lost without a question");
    TapInHome(tour, "savescene/Box/Buttons/No");
    tour.Until([] { return !SceneHomeManager::Instance(); }, "the home stays open");
    tour.Arrive("UIHome11");
    tour.Wait(1);
}

void TourHomeRooms(Tour& tour) {
    SignInAsJuno(tour);
    OpenHome(tour);
    const auto before = Areas();
    LookAround(tour);
    Build(tour);
    TapInHome(tour, "backbtn");
    tour.Picture("inside-again");
    LeaveUnsaved(tour);

    OpenHome(tour);
    // The home was closed in between, so this counts what was saved and not what the page still
    // held.
    tour.Expect(Areas() == before + 1, "what was built isn't there");
    TapInHome(tour, "Views/Above");
    TapInHome(tour, "roomsbtn");
    tour.Wait(1);
    TapOnPage(tour, "roomlistview/Top/Close");
    TapOnPage(tour, "topmenu/Clear");
    tour.Picture("clear");
    // The answer to the clearing gets lost, but the home must still end up with its first areas.
    MakeTrouble("family/familyAreaClear", "lose=1&times=1");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    tour.Until(
        [=] {
            // While the home loads again the manager, its spawn and the scene may each be missing
            // for a time. They are tested in this order because Areas() follows the first two
            // without asking.
            auto home = SceneHomeManager::Instance();
            return home && home->sceneHomeSpawn && home->sceneHomeSpawn->mfamilyscene &&
                   Areas() == before;
        },
        "the home isn't as it was first", 30);
    tour.Vanish("LoadView");
    tour.Wait(1);
    LeaveHome(tour);
}
