// The tour through one's own home as its guests see it, and back to furnishing it. Milo stays there meanwhile, and sees
// what was saved once Juno comes in.
#include "config/account/MainAccountData.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "room/RoomSync.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/HomeLooks.h"
#include "tour/building/HomeVisit.h"

#include <set>

// Plays a visit from two sides: the first player furnishes the home and steps into it, the second
// stays there as a guest and compares what he sees with what she sent. WhatShows makes one string
// of the looks of all things, sorted by the set, so that both sides can compare it. They keep step
// through Exchange and Meet, whose names must come in the same order in Furnish and in StayThere.
static std::string WhatShows() {
    std::set<std::string> things; // they came in any order
    for (const auto& [guid, look] : HomeLooks())
        things.insert(guid + ": " + look + "\n");
    return engine::Join({things.begin(), things.end()}, "");
}

static void PlaceSofa(Tour& tour) {
    constexpr int own = 2;
    TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
    tour.Wait(1);
    // The row is tested before its node is tapped, so a list that is too short ends in the
    // message.
    auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(own);
    tour.Expect(offer && engine::Touch::Tap(&offer->ThisNode()), "nothing can be placed");
    tour.Wait(1);
}

static void Furnish(Tour& tour, Two& two) {
    OpenHome(tour);
    tour.Arrive("playbtn");
    tour.Picture("before");
    for (const char* time : {"first", "second"}) {
        PlaceSofa(tour);
        tour.Tap("playbtn");
        tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 40);
        tour.Arrive("stopbtn");
        two.Live(3);
        tour.Picture(std::string("in-it-") + time);
        // Her view is taken while she is in the room, since the guest compares it with the same
        // room.
        two.Exchange(time, WhatShows());
        two.Meet(std::string("seen ") + time);
        tour.Tap("stopbtn");
        tour.Arrive("SceneHomeView", 40);
        tour.Arrive("playbtn");
        tour.Wait(2);
        tour.Picture(std::string("back-") + time);
        tour.Expect(!RoomSync::GetInstance()->IsInRoom(), "the room is still there");
    }
    // The third time she leaves from inside by closebtn, which leads to the hub and not back to
    // furnishing.
    tour.Tap("playbtn");
    tour.Arrive("stopbtn", 40);
    tour.Tap("closebtn");
    tour.Arrive("UIHome11", 30);
    tour.Picture("hub");
    tour.Expect(!Node::FindInWorld("ScenePreView"), "the bar stays");
}

static void StayThere(Tour& tour, Two& two) {
    for (const char* time : {"first", "second"}) {
        const std::string hers = two.Exchange(time, "");
        // Equal things aren't enough: she has to be there too.
        two.Expect("sees what she sees", [&] { return two.Other() && WhatShows() == hers; });
        two.Live(1);
        tour.Picture(std::string("as-a-guest-") + time);
        two.Meet(std::string("seen ") + time);
    }
}

void TourPreview(Tour& tour) {
    Two two(tour);
    const std::string other = two.Exchange("who they are", OwnId());
    // Only the guest needs the other's id, because her home's room is named after it; she gets
    // there through Furnish.
    if (!two.isFirst)
        EnterRoom(tour, "home-" + other);
    two.Meet("he is in her home");
    two.isFirst ? Furnish(tour, two) : StayThere(tour, two);
    two.Meet("the end");
}
