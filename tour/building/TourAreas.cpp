// The tour through what a home grows by: a studio is put beside the kitchen, turned, moved and bought; a shelf comes to
// stand upstairs. All of it is there again later.
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/physics/Collider.h"
#include "home/manager/SceneHomeManager.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/AreaUnlockView.h"
#include "tour/TourSignIn.h"
#include "tour/building/HomeVisit.h"

using engine::Touch;

// Gives the pixel at which the main camera shows the place now. Once the camera has moved, the
// same place has to be asked for again.
static Vector2 Seen(Vector3 place) { return Vector2(engine::Camera::Main()->WorldToScreen(place)); }
// Goes through the manager at each call, so nothing is held from a home that was closed in
// between. It needs an open home.
static const Ref<SceneHomeSpawn>& Home() { return SceneHomeManager::Instance()->sceneHomeSpawn; }

// Taps the screen and not an object, so the place must be in view with nothing lying over it.
static void TapAt(Tour& tour, Vector3 place) {
    Touch::Down(Seen(place));
    Touch::Up();
    tour.Wait(1);
}

static void ChooseScene(Tour& tour, Vector3 place) {
    TapAt(tour, place);
    tour.Arrive("areaunlockview");
    tour.Picture("scenes");
    auto cells = HomePage().Find("areaunlockview")->GetAllBelow<AreaSceneItem>();
    // The count is tested first, so cells[0] isn't read from an empty list. The tap is part of the
    // condition: a scene that can't be reached fails here too.
    tour.Expect(cells.size() > 1 && Touch::Tap(&cells[0]->ThisNode()), "no scene can be chosen");
    tour.Arrive("unlockpan");
    tour.Wait(0.5);
}

// Carries in ten steps, mixed in the world and projected one by one, so the finger follows the
// floor as the camera sees it. From z = 9 to z = -9 a step is 1.8, so the first move goes to z =
// 7.2.
static void Pull(Tour& tour, Vector3 from, Vector3 to) {
    Touch::Down(Seen(from));
    for (int i = 1; i <= 10; ++i) {
        Touch::Move(Seen(engine::Mix(from, to, float(i) / 10)));
        tour.Wait(0.05);
    }
    tour.Picture("carried");
    Touch::Up();
    tour.Wait(0.5);
}

void TourAreas(Tour& tour) {
    constexpr Vector3 studio{9, 0, 9}, terrace{9, 0, -9};
    SignInAsJuno(tour);
    OpenHome(tour);
    TapInHome(tour, "Views/Above");
    tour.Picture("free-places");
    // A reference, so that the check after the purchase reads the new amount and not a copy from
    // the beginning.
    auto& diamonds = MainAccountData::Instance()->userBase->zs;
    // Puts 5 in for a single tap, while purse keeps the real amount. It is put back before the
    // studio is chosen, and is later what the price is measured against.
    auto purse = std::exchange(diamonds, 5);
    TapAt(tour, studio);
    tour.Picture("too-poor");
    diamonds = purse;
    tour.Wait(2);

    ChooseScene(tour, studio);
    tour.Picture("stands-there");
    TapInHome(tour, "unlockpan/Turn");
    tour.Picture("turned");
    Pull(tour, studio, terrace);
    tour.Picture("moved");
    // editorareadata is there while the area is placed but not bought, and becomes null with the
    // purchase, which the wait further down relies on. It is tested before its position is read.
    tour.Expect(Home()->editorareadata && Home()->editorareadata->getareapos() == terrace,
                "it isn't on the other place");
    TapInHome(tour, "unlockpan/Unlock");
    tour.Picture("price");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Until([] { return !Home()->editorareadata; }, "it can't be bought");
    tour.Picture("bought");
    tour.Expect(diamonds < purse, "it costs nothing");
    TapInHome(tour, "floorswitch/rightswitchbtn");
    tour.Picture("upstairs-from-above");

    TapInHome(tour, "backbtn");
    TapInHome(tour, "Views/Around");
    TapInHome(tour, "floorswitch/rightswitchbtn");
    tour.Picture("upstairs");
    // The new shelf is counted in this part of area 6. If 3 things stand there now, there must be
    // 4 after the tap, and 4 again once the home is reopened.
    auto things = Home()->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size();
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(1);
    tour.Expect(offer && Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    tour.Picture("furnished");
    auto more = Home()->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size();
    tour.Expect(more == things + 1, "it doesn't stand upstairs");
    SaveHome(tour);
    LeaveHome(tour);

    OpenHome(tour);
    // The bought area and the four that the home began with; clearing it brings the number back to
    // 4.
    tour.Expect(Home()->areabuilddic().size() == 5, "the new area isn't there");
    tour.Expect(Home()->areabuilddic().Get(6)->parts.Get("wall_indoor")->builds.size() == more,
                "upstairs it isn't as it was");
    TapInHome(tour, "Views/Above");
    tour.Picture("later");
    TapInHome(tour, "clearbtn");
    tour.Picture("clear");
    TapInHome(tour, "savescene/Box/Buttons/Yes");
    // While the home is built anew, the manager, its spawn or the scene may be absent, so each is
    // tested before the areas are counted. This takes longer than a tap, hence the limit of 30.
    tour.Until(
        [] {
            return SceneHomeManager::Instance() && Home() && Home()->mfamilyscene &&
                   Home()->areabuilddic().size() == 4;
        },
        "the home isn't as it was first", 30);
    tour.Vanish("LoadView");
    tour.Picture("as-new");
    TapInHome(tour, "topmenu/Back"); // closes at once, as nothing was changed since
    tour.Arrive("UIHome11");
}
