// The tour through a first lesson: dots lead to the lake, a hand to the bag, and the rod in it ends the lesson.
#include "config/account/MainAccountData.h"
#include "engine/controls/ScrollView.h"
#include "engine/input/Touch.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "room/RoomSync.h"
#include "tasks/guide/StartLearnGuider.h"
#include "tasks/guide/UIGuideHand.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/dialogs/HintBillboard.h"

// Plays the lesson in one go, and each stage needs the one before: the list of lessons, the way to
// the lake, the cards there, then the bag. In between it strays on purpose, into photo mode and to
// another tab, to see that the hand outlasts it.
void TourLesson(Tour& tour) {
    SignInAsJuno(tour);
    tour.Tap("huichengBtn");
    tour.Arrive("btn_enter");
    tour.Tap("btn_enter");
    tour.Arrive("lessons");
    tour.Wait(0.5);
    const auto lessons = Node::FindInWorld("lessons")->Find("Go");
    // The entry may lie outside the part of the list that is in view, so it is brought there, and
    // given a moment to settle, before the tap.
    lessons->GetAbove<engine::ScrollView>()->ScrollTo(*lessons);
    tour.Wait(0.3);
    tour.Tap(lessons);
    const std::string page = "UGUI/UILayerPop/StartLearnGuiderView/startLearnGuider/";
    tour.Arrive(page + "Panel");
    tour.Wait(0.5);
    tour.Snap("lessons");
    tour.Tap(page + "Panel/Box/List/Viewport/Content/Item(Clone)/Go");
    tour.Until([] { return bool(Node::FindBehaviour<HintBillboard>()); }, "nobody asks");
    tour.Wait(0.5);
    tour.Tap(Node::FindBehaviour<HintBillboard>()->ThisNode().Find("GB/Sure"));
    // The room's id alone doesn't mean that one can see or tap anything, so the waits below also
    // ask for the room's own view and for the loading view to be gone.
    tour.Until([] { return RoomSync::GetInstance()->curroomid == "harbour-square"; },
               "nobody gets to the harbour", 40);
    tour.Arrive("UIRefreshScene", 40);
    tour.Until([] { return !Node::FindInWorld("LoadView"); }, "the harbour doesn't open", 40);
    tour.Wait(1);
    tour.Snap("to-the-lake");
    // Stands in two places on the way. Half a second at the first must not bring up the cards, and
    // the second has to, which shows that the way ends at the lake and not at its corner.
    StandAt({9, 0, -18}, 180); // at the corner of the way
    tour.Wait(0.5);
    tour.Expect(!Node::FindInWorld("CarouselChart"), "the way ends before the lake");
    StandAt({2, 0, -26}, 180);
    tour.Arrive("CarouselChart");
    tour.Wait(0.5);
    tour.Snap("what-to-do");
    const std::string foot = "UGUI/UILayerPop/UICarouselChartView/CarouselChart/Box/Foot/";
    tour.Tap(foot + "btn_right");
    tour.Wait(0.5);
    tour.Tap(foot + "btn_finish");
    // The hand's instance is null while nothing is pointed at, so being there is all that this and
    // the checks below ask of it.
    tour.Until([] { return bool(UIGuideHand_Hand::Instance()); }, "no hand points at the bag");
    tour.Wait(0.5);
    tour.Snap("the-bag");
    tour.Tap("recorabtn");
    tour.Arrive("RecordVideoView");
    tour.Wait(1);
    tour.Tap(Node::FindInWorld("maskpan")->FindDeep("Close"));
    tour.Until([] { return bool(UIGuideHand_Hand::Instance()); }, "photo mode ends the lesson");
    tour.Wait(0.5);
    tour.Tap(Node::FindBehaviour<BagEnterView>()->GetOpenButton());
    const std::string bag = "UGUI/UILayerPop/UIBagView/UIBag3/Box/";
    const std::string rod = bag + "Things/Things/List/Viewport/Content/item(Clone)/1";
    const std::string tabs = bag + "Tabs/Viewport/Content/", tools = tabs + "14",
                      rods = tabs + "17";
    // The rod has to be in the list before the hand can point at it. Two waits tell a missing rod
    // from a missing hand.
    tour.Until([&] { return bool(Node::FindInWorld(rod)); }, "there is no rod");
    tour.Until([] { return bool(UIGuideHand_Hand::Instance()); }, "no hand points at the rod");
    // Leaves the rod's tab and returns to it: the hand has to go while other things are listed,
    // and to come back with the rod.
    tour.Tap(tools);
    tour.Wait(1);
    tour.Expect(!UIGuideHand_Hand::Instance(), "the hand points at a tool");
    tour.Tap(rods);
    tour.Until([] { return bool(UIGuideHand_Hand::Instance()); }, "the hand doesn't come back");
    tour.Wait(0.5);
    tour.Snap("the-rod");
    tour.Tap(rod);
    tour.Arrive("UICommonGet");
    // Asked without a wait, so the account has to know of the lesson by the time the reward shows.
    tour.Expect(MainAccountData::user_guide_newer->Contains("fishing"), "the lesson isn't over");
    tour.Wait(1);
    tour.Snap("the-reward");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Until([] { return !Node::FindInWorld("UICommonGet"); }, "the reward stays");
}
