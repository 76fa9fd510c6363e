// The tour with the bag: what a thing is, several presents at once, a vehicle put where one likes it, a lantern, a little
// moon that lies about in the room, and what the hub tells of it afterwards.
#include "components/framework/SceneElement.h"
#include "config/AppSettings.h"
#include "config/account/MainAccountData.h"
#include "engine/controls/Slider.h"
#include "engine/input/Touch.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/events/ChipBinderComponent.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "ui/mvc/GameCustomEvent.h"
#include "vehicles/VehicleManager.h"
#include "vehicles/VehiclePlacement.h"

using Vehicle::VehicleManager, Vehicle::VehiclePlacement;

static bool Shows(const std::string& name) { return bool(Node::FindInWorld(name)); }
static std::string InBag(const std::string& path) {
    return "UGUI/UILayerPop/UIBagView/UIBag3/Box/" + path;
}
// The cells are named by their number below one item(Clone), so Thing(1) ends in "item(Clone)/1".
static std::string Thing(int number) {
    return InBag("Things/Things/List/Viewport/Content/item(Clone)/" + ToText(number));
}

// Opens the bag at a tab, as guides do.
static void OpenBag(Tour& tour, const std::string& type) {
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{type});
    tour.Arrive("UIBag3");
    // The panel can be there before its list is filled. Without this second wait, a tap on
    // Thing(1) could look for a cell that doesn't exist yet.
    tour.Until([] { return Shows(InBag("Things/Things/List/Viewport/Content/item(Clone)")); },
               "the bag shows nothing");
    tour.Wait(0.8);
}

static void OpenPresents(Tour& tour) {
    OpenBag(tour, "13");
    tour.Tap(Thing(1));
    tour.Wait(0.3);
    // The number of presents is set on the slider itself, without a drag, so that it is exactly 3.
    Node::FindInWorld(InBag("About"))->FindDeep("scrollbar")->Get<engine::Slider>()->SetValue(3);
    tour.Wait(0.2);
    tour.Snap("presents");
    // Read before the tap, which changes the balance, and copied into the test below. Three
    // presents of 20 coins make 60, so 500 has to become exactly 560; a single present counted
    // would stop at 520.
    int coins = MainAccountData::Instance()->userBase->jb;
    tour.Tap(InBag("About/Card/Several/btn_sure"));
    tour.Until([=] { return MainAccountData::Instance()->userBase->jb == coins + 60; },
               "three presents aren't three times the coins");
    OpenBag(tour, "-999");
    tour.Snap("what-goes-on");
}

static void PlaceCar(Tour& tour) {
    StandAt({7.5f, 0, -1}, 180);
    OpenBag(tour, "10");
    tour.Snap("vehicles");
    // The tap goes to the About button inside the cell, which leads to the details with their
    // btn_place.
    tour.Tap(Thing(1) + "/Cell/About");
    tour.Wait(0.3);
    tour.Snap("details");
    tour.Tap(InBag("About/Card/btn_place"));
    tour.Arrive("tran_use");
    tour.Until([] { return Shows("vehicle_car"); }, "no car can be seen");
    tour.Wait(1);
    StandAt({-8, 0, -8}, 90);
    tour.Wait(0.5);
    tour.Snap("placing");
    tour.Tap("Turn");
    auto hasRoom = [] { return Node::FindBehaviour<VehiclePlacement>()->CanShow(); };
    // The car's place depends on where the user stands, so the user steps back until it fits. Each
    // round asks again: with room at -12, the user goes to -10 and -12, and the rounds for -14 and
    // -16 do nothing. The half second lets the placement catch up before CanShow is asked once
    // more.
    for (float z : {-10.f, -12.f, -14.f, -16.f})
        if (!hasRoom()) {
            StandAt({-8, 0, z}, 90);
            tour.Wait(0.5);
        }
    tour.Expect(hasRoom(), "there is no room on the lawn");
    tour.Snap("turned");
    tour.Tap("UGUI/UGUIRoot/UIBagEnterView/UIBagOpen/tran_use/Buttons/Sure");
    tour.Until([] { return VehicleManager::GetInstance()->GetHasCreateVehicle("vehicle_car"); },
               "nobody gets the car");
    tour.Wait(2);
    tour.Snap("car");
    VehicleManager::GetInstance()->PlayerClearVehicle(0);
    tour.Wait(0.5);
}

static void FindMoon(Tour& tour) {
    Ref<ChipBinderComponent> moon; // the one that is always there
    // Other moons may have a smaller prob and be missing on some visits, which would make the tour
    // depend on luck. If several have 100, the last one found is kept; if none has, moon stays
    // empty, which the Expect tells before moon is used.
    for (const auto& one : Node::FindBehaviours<ChipBinderComponent>())
        if (one->data->prob == 100)
            moon = one;
    tour.Expect(bool(moon), "nothing lies about");
    auto thing = moon->Get<SceneElement>();
    // The user stands 1.5 in front of the moon and 0.8 beside it, turned by 180 to look back at
    // it. The -0.5 brings the feet down from the moon's height.
    StandAt(moon->ThisNode().Position() + Vector3(0.8f, -0.5f, 1.5f), 180);
    tour.Until([=] { return IsOffered(thing); }, "it can't be taken");
    tour.Wait(0.5);
    tour.Snap("a-little-moon");
    TapIcon(tour, thing);
    // A moon that is taken is switched off and not looked up again, so the test asks the node that
    // was found before.
    tour.Until([=] { return !moon->ThisNode().IsActive(); }, "nobody finds it");
    tour.Wait(0.3);
    tour.Snap("found");
}

// Back in the hub, a page tells of the others.
static void CollectMoons(Tour& tour) {
    // Set before the room is left, because the page has to come up by itself on the way back to
    // the hub. It is emptied again once the page has been seen, so that the setting doesn't reach
    // beyond this step.
    AppSettings::Set("unasked", "HotEventView");
    LeaveRoom(tour);
    tour.Arrive("UIHotEvent");
    tour.Wait(0.8);
    tour.Snap("tells-of-moons");
    AppSettings::Set("unasked", "");
    tour.Tap("JumpBtn");
    tour.Arrive("ChipCollectView");
    tour.Wait(0.8);
    tour.Snap("moons");
    // This button buys nothing by itself: it brings up a hintbillboard, and the present comes
    // after its Sure.
    tour.Tap("m_click_but");
    tour.Wait(0.4);
    tour.Snap("buys-the-rest");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    tour.Arrive("UICommonGet");
    tour.Wait(0.8);
    tour.Snap("present");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    tour.Wait(0.4);
    tour.Snap("all-moons");
    SendMessage(GameCustomEvent::ChipCollectView_Close);
}

void TourBag(Tour& tour) {
    SignInAs(tour, "Milo"); // who has spent nothing yet
    // The next three steps need the playground. CollectMoons comes last because it leaves the
    // room.
    EnterRoom(tour, "playground");
    OpenPresents(tour);
    PlaceCar(tour);
    FindMoon(tour);
    CollectMoons(tour);
}
