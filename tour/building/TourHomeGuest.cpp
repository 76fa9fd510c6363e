// Somebody is in the user's home while they furnish and save it: the guest stays in the home as it was, and finds the new
// sofa when they come again.
#include "components/framework/SceneElement.h"
#include "engine/controls/ListView.h"
#include "engine/input/Touch.h"
#include "player/others/Ai.h"
#include "tour/TourSignIn.h"
#include "tour/Two.h"
#include "tour/building/HomeVisit.h"

// Takes in whatever has a SceneElement, hidden or not, so the number means something just in
// comparison with an earlier one.
static int CountThings() { return int(Node::FindBehaviours<SceneElement>().size()); }

// Both sides run this function and part at isFirst. They wait for each other at each Meet, so the
// same texts must come in the same order in both branches.
void TourHomeGuest(Tour& tour) {
    Two two(tour, "playground");
    // The other one's id is read while both are in the playground. The guest needs it after
    // leaving.
    const std::string home = "home-" + two.Other()->AiUserId;
    tour.Picture("playground");
    two.Meet("they know each other");
    LeaveRoom(tour);
    if (two.isFirst) {
        OpenHome(tour);
        two.Meet("the guest is there");
        TapInHome(tour, "Goods/Bar/All/Head/Kinds/Viewport/Content/Chip1");
        two.Live(2);
        auto offer = HomePage().Find("Goods")->GetBelow<engine::ListView>()->Row(2);
        tour.Expect(offer && engine::Touch::Tap(&offer->ThisNode()), "nothing can be placed");
        two.Live(1);
        SaveHome(tour);
        two.Live(3);
        tour.Picture("saved");
        two.Meet("it is saved");
        LeaveHome(tour);
        return two.Meet("the end");
    }
    EnterRoom(tour, home);
    two.Live(2);
    tour.Picture("guest");
    // Counted before the meeting, because the host places the sofa right after it.
    int before = CountThings();
    two.Meet("the guest is there");
    two.Meet("it is saved");
    tour.Picture("still-there");
    // Checked after the save, with the guest still inside: the saved sofa may not appear around
    // them.
    two.Expect("the home stays as it is around the guest", [&] { return CountThings() == before; });
    LeaveRoom(tour);
    EnterRoom(tour, home);
    two.Live(2);
    tour.Picture("again");
    two.Say(Format("{0} things, then {1}", before, CountThings()));
    // Coming in again loads the saved home. If there were 40 things at first, there must be 41
    // now.
    two.Expect("the new sofa is there", [&] { return CountThings() == before + 1; }, 2);
    LeaveRoom(tour);
    two.Meet("the end");
}
