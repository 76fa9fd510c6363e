// The tour through a talk with somebody who sells balloons, and through what there is to do in a room.
#include "commerce/showcase/CommodityShowcaseController.h"
#include "components/framework/SceneElement.h"
#include "core/events/Watcher.h"
#include "engine/input/Touch.h"
#include "npc/timeline/TalkView.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "player/PlayerController.h"
#include "tasks/scenetasks/InSceneTaskManager.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

// The view's being in the world is what counts as talking here, whoever talks.
static bool IsTalking() { return bool(Node::FindBehaviour<TalkView>()); }

// A line can be in the list without having been started, so the name alone isn't enough.
static bool IsLineGoing(const std::string& name) {
    return std::ranges::any_of(TimeLineManager::GetInstance()->timeLines, [&](const auto& line) {
        return line->isStarted && line->Name() == name;
    });
}

static void TapAnswer(Tour& tour, const char* path) {
    tour.Wait(0.7); // they sleep for half a second
    tour.Tap(std::string("UGUI/UILayerSys/TalkView/") + path);
}

void TourSeller(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "harbour-square");
    tour.Until([] { return InSceneTaskManager::GetInstance()->FindTask("parcel") == 0; },
               "there is nothing to do");
    // The line "arrival" has the camera until it ends, so nothing is tapped before that.
    tour.Until([] { return !IsLineGoing("arrival"); }, "the camera doesn't come back", 60);
    tour.Wait(1);
    tour.Snap("errands");
    tour.Tap("UGUI/UGUIRoot/UIInSceneTaskView/UIInSceneTask/Area/Scroll "
             "View/Viewport/Content/Item(Clone)/Guide");
    tour.Wait(0.5);
    tour.Snap("the-way-there");
    tour.Tap("recorabtn");
    tour.Arrive("RecordVideoView");
    // Asked as soon as photo mode is there, with no wait: the list has to be gone by then, and to
    // come back after closing.
    tour.Expect(!Node::FindInWorld("UIInSceneTask"), "photos are taken behind what there is to do");
    tour.Tap(Node::FindInWorld("maskpan")->FindDeep("Close"));
    tour.Until([] { return bool(Node::FindInWorld("UIInSceneTask")); }, "it doesn't come back");

    auto seller = FindThing(tour, ComponentClass::NpcSellSave);
    // Reckoned from where she stands and looks: 1.6 in front of her, and turned round to face her.
    // If she looks towards 90, one looks towards 270.
    StandAt(seller->ThisNode().PointToWorld({0, 0, 1.6f}), seller->ThisNode().Angles().y + 180);
    TapIcon(tour, seller);
    tour.Until(IsTalking, "she doesn't talk");
    tour.Wait(1.5);
    tour.Snap("hello");
    TapAnswer(tour, "Says/Next");
    tour.Wait(1.5);
    tour.Snap("what-will-it-be");
    TapAnswer(tour, "Options/A");
    tour.Arrive("UICommodityShowcase");
    // The answer has to end the talk by itself when it opens the showcase, as nothing here closes
    // it.
    tour.Expect(!IsTalking(), "she goes on talking");
    tour.Wait(1);
    tour.Snap("what-she-has");
    tour.Tap("UGUI/UILayerPop/CommodityShowcaseView/UICommodityShowcase/Card/Top/Close");
    // Closing the showcase has to bring her icon back, or one could buy from her just once in a
    // visit.
    tour.Until([&] { return IsOffered(seller); }, "one can't talk to her again");
    LeaveRoom(tour);
}
