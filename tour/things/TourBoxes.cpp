// The tour to the surprise boxes: one opened, ten at once, the shelf that empties, and a box that stands in a room.
#include "components/framework/SceneElement.h"
#include "config/account/MainAccountData.h"
#include "hub/boxes/BlindBoxParts.h"
#include "hub/boxes/EyelessBoxBinderComponent.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourMoney.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static void Open(GameCustomEvent page, const char* activity) {
    SendMessage(page, std::string(activity));
}
// The view's name comes twice, once for the outer node and once for the one inside: Page("A")
// gives "UGUI/UILayerGuide/A/A/".
static std::string Page(const std::string& view, const std::string& layer = "UILayerGuide") {
    return "UGUI/" + layer + "/" + view + "/" + view + "/";
}

// One prize or ten, and back to the box.
static void Take(Tour& tour, const std::string& button, const char* picture,
                 const std::string& kind) {
    tour.Tap(button);
    tour.Wait(1);
    // Made a string first, since two plain char pointers would be compared by address. The opening
    // is pictured for "one" alone, not for "ten" or "one-in-the-room".
    if (std::string(picture) == "one")
        tour.Snap("opens");
    // The prizes come up on another layer than the box, and kind picks the view for an upright or
    // a wide screen.
    std::string prizes = Page("EyelessBoxReward" + kind + "View", "UILayerSys");
    tour.Arrive(prizes + "Middle");
    tour.Wait(2);
    tour.Snap(picture);
    tour.Tap(prizes + "Middle/Card/Buttons/Fine");
}

void TourBoxes(Tour& tour) {
    SignInAsJuno(tour);
    Open(GameCustomEvent::EyelessBoxFirstView_Open, "1");
    std::string box = Page("EyelessBoxFirstVerticalView");
    tour.Arrive(box + "Sheet");
    tour.Snap("box");
    // Taken before the draw. The test asks for less and not for a certain price, so another price
    // doesn't break the tour.
    int diamonds = MainAccountData::Instance()->userBase->zs;
    Take(tour, box + "Sheet/Buttons/One", "one", "Vertical");
    tour.Expect(MainAccountData::Instance()->userBase->zs < diamonds, "it costs nothing");
    Take(tour, box + "Sheet/Buttons/Ten", "ten", "Vertical");
    tour.Tap(box + "Top/Back");

    Open(GameCustomEvent::EyelessBoxSecondView_Open, "6");
    // Written out in full, because the inner node's name differs from the outer one and Page would
    // repeat the same name.
    std::string shelf =
        "UGUI/UILayerGuide/EyelessBoxSecondVerticalView/EyelessBoxScondVerticalView/";
    tour.Arrive(shelf + "Sheet");
    tour.Snap("shelf");
    if (IsMoneyTold()) {
        // Counts the prizes on the shelf that are marked as had. It is asked before the draw and
        // then again and again while waiting.
        auto gone = [] {
            return std::ranges::count_if(Node::FindBehaviours<EyelessBoxSecondItem>(),
                                         [](const auto& prize) { return prize->isHaved(); });
        };
        const auto before = gone();
        // The draw is done but its answer gets lost, so the shelf has to learn by itself that one
        // more prize is gone, say 4 after 3. With times=1 the draw after it is answered.
        MakeTrouble("activity/blindboxDraw", "lose=1&times=1");
        tour.Tap(shelf + "Sheet/Draw");
        tour.Until([&] { return gone() == before + 1; }, "the shelf doesn't tell what is gone");
        tour.Snap("no-answer");
    }
    tour.Tap(shelf + "Sheet/Draw");
    // The question comes up because the draw before had no answer. Where that part was left out,
    // there is nothing to confirm.
    if (IsMoneyTold())
        AnswerOnceMore(tour, "Sure");
    tour.Wait(1);
    tour.Snap("light");
    std::string prizes = Page("EyelessBoxRewardVerticalView", "UILayerSys");
    tour.Arrive(prizes + "Middle");
    tour.Tap(prizes + "Middle/Card/Buttons/Fine");
    tour.Snap("won");
    tour.Tap(shelf + "Top/Back");

    EnterRoom(tour, "playground");
    // Entering the room doesn't mean that its things are there, and the box is looked up right
    // below.
    tour.Until([] { return SceneElement::HaveComponent(ComponentClass::EyelessBoxSave); },
               "there is no box");
    auto thing = Node::FindBehaviour<EyelessBoxBinderComponent>();
    StandAt(thing->ThisNode().Position() + Vector3{0, 0, -1.2f}, 0);
    tour.Wait(0.5);
    // In a room the wide view is used, so box now leads to other nodes than above.
    box = Page("EyelessBoxFirstLandscapeView");
    // The icon that a thing offers is found by the thing's guid.
    tour.Tap(thing->selement()->guid);
    tour.Arrive(box + "Sheet");
    tour.Tap(box + "Top/Back");
    tour.Wait(0.3);
    tour.Tap(thing->selement()->guid); // again, without a step away
    tour.Arrive(box + "Sheet");
    tour.Snap("box-in-the-room");
    // Take closes the prizes and leads back to the box, which still has to be closed before the
    // room can be left.
    Take(tour, box + "Sheet/Buttons/One", "one-in-the-room", "Landscape");
    tour.Tap(box + "Top/Back");
    LeaveRoom(tour);
}
