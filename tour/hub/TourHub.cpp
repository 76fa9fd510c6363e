// The tour through the hub: signing in, its home page with all rooms of a block, the page of a room, and into it.
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

// The block of all rooms, and something in it.
static void TapInAll(Tour& tour, const std::string& path) {
    auto node = Node::FindInWorld("roomitemallobj(Clone)")->Find(path);
    auto scroll = Node::FindInWorld("ScrollRectNode")->Get<engine::ScrollView>();
    // A list that still glides after a drag would carry the node away from under the tap, so it is
    // stopped before it is moved to the place.
    scroll->Stop();
    scroll->ScrollTo(*node, engine::ScrollView::Bring::ToCentre);
    tour.Tap(node);
}

void TourHub(Tour& tour) {
    // Both guests are in moon-garden before Juno signs in, and this list keeps them alive until
    // the tour ends.
    std::vector<Ref<Guest>> guests;
    for (const char* name : {"Ada", "Nico"})
        guests.push_back(Create<Guest>(*PROTOCOLS::URL, name));
    for (const auto& guest : guests) {
        guest->Enter("moon-garden");
        tour.Until([&] { return guest->isIn; }, "a guest doesn't come");
    }
    SignInAsJuno(tour);
    tour.Tap("UGUI/UGUIRoot/HomeView/UIHome11/Tabs/homeBtn"); // only newcomers begin there
    tour.Arrive("UIMain");
    tour.Picture("arrived");
    tour.Arrive("roomitemallobj(Clone)");
    tour.Picture("rooms");
    tour.Tap("dongtaiBtn");
    tour.Arrive("UIDongTainew");
    tour.Tap("homeBtn");
    tour.Arrive("ScrollRectNode");

    tour.Drag("ScrollRectNode", {0, 1500});
    tour.Picture("more-rooms");
    // The drag before may have moved the head of the block out of sight; TapInAll brings it back
    // to the centre first.
    TapInAll(tour, "Head/All");
    tour.Arrive("AllNode");
    tour.Picture("all-rooms");
    tour.Tap("Back");
    tour.Wait(0.3);

    TapInAll(tour, "grid/roomitem(Clone)");
    tour.Arrive("UISceneDetail0");
    tour.Picture("room-page");
    tour.Tap("dianzanBtn");
    tour.Tap("shoucangBtn");
    tour.Picture("liked");
    tour.Tap("joinBtn");
    tour.Picture("walking-in");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
    tour.Wait(2);
    tour.Picture("inside");

    // The room is left by a direct call, so what is looked at here is the hub after a return, not
    // the button that leads there.
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIMain");
    tour.Wait(1.5);
    tour.Picture("back-again");
    tour.Tap("huichengBtn");
    tour.Arrive("UINewMain");
    // The page being there doesn't tell whether the avatar is, so the picture waits longer.
    tour.Wait(3);
    tour.Picture("own-avatar");
    tour.Tap("newhomeitem1"); // the button of the small world
    // The same condition held for the first room already. It speaks for the second entry only
    // because BackHome and the arrival at UIMain lie between them.
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
    tour.Picture("inside-again");
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIMain");
}
