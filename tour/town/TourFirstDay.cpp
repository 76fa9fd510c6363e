// The tour through a newcomer's first day: the hand leads to a lantern, to a present and to a cat. The server refuses some
// of it, and nobody is left standing.
#include "account/LoginInData.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "config/account/MainAccountData.h"
#include "config/tables/rows/GuideRows.h"
#include "engine/input/Touch.h"
#include "engine/ui/Label.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/guide/UINewbieGuide.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

// Sends the login message straight away with number and code filled in, so no sign-in page has to
// be open for it.
static void SignInByPhone() {
    auto data = Create<LoginInData>();
    data->loginType = LoginInData::PhoneAndCode;
    data->mobile = "13770000123";
    data->mobile_code = "1234";
    SendMessage(GameCustomEvent::StartLogin, data);
}

// Empty both when there is no guide and when there is one that shows nothing, so callers can
// compare ids without a check for null.
static std::string Step() {
    auto guide = Node::FindBehaviour<UINewbieGuide>();
    return guide && guide->Shown() ? std::string(guide->Shown()->mguide->guide_id) : "";
}
// The id has to match exactly: a guide that has already gone on to a later step doesn't count as
// having reached this one.
static void AwaitStep(Tour& tour, const std::string& id, double seconds = 20) {
    tour.Until([&] { return Step() == id; }, "step " + id + " doesn't show", seconds);
}

// Each tap shows all of a line, or the next one.
static void Listen(Tour& tour, const std::string& id) {
    // The step comes first because the label is then looked up by its path and used at once, so
    // the card has to be up by then.
    AwaitStep(tour, id);
    const std::string words = "UGUI/UILayerSys/NewbieGuideView/UINewbieGuide/Card/Words/Text";
    tour.Until([&] { return !Node::FindInWorld(words)->Get<engine::Label>()->Text().empty(); },
               "nobody says anything in step " + id);
    tour.Wait(1.2);
    tour.Snap("says-" + id);
    // A line takes two taps at most, so twelve are enough for six lines: a talk of three is over
    // after six taps, or 3.6 seconds. The id is looked at before each tap, so that none falls on
    // the step that comes next.
    for (int i = 0; i < 12 && Step() == id; ++i) {
        tour.Tap("UGUI/UILayerSys/NewbieGuideView/UINewbieGuide/Card");
        tour.Wait(0.6);
    }
    tour.Expect(Step() != id, "the talk " + id + " doesn't end");
}

// Taps what the guide points at and returns without asking what came of it. That shows in the
// caller's next wait, which names the step that should follow.
static void FollowHand(Tour& tour, const std::string& id) {
    AwaitStep(tour, id);
    auto guide = Node::FindBehaviour<UINewbieGuide>();
    // A step can be shown before its target is there, and the tap below needs one.
    tour.Until([&] { return bool(guide->Target()); }, "no hand points anywhere in step " + id);
    tour.Wait(1.2);
    tour.Snap("step-" + id);
    tour.Tap(guide->Target());
    tour.Wait(0.1);
}

static void MakeCharacter(Tour& tour) {
    auto& chosen = *RoleCreateDataModel::Instance();
    // Emptied before signing in, so that the wait below ends with a look chosen for this newcomer
    // and not with one left from before.
    chosen.mould_id.clear();
    SignInByPhone();
    tour.Until([&] { return !chosen.mould_id.empty(); }, "no look is chosen", 30);
    tour.Wait(1);
    TakeName(tour);
}

static void TakeLantern(Tour& tour) {
    AwaitStep(tour, "1003");
    tour.Wait(1.5);
    tour.Snap("follow-the-dots");
    StandAt({3.4f, 0, 5.2f}, 180);
    // Has to be set before step 1004 asks for its words. It is meant for one time, so later talks
    // have theirs.
    MakeTrouble("scene/sceneMineTimelineDialog", "refuse=0&times=1");
    AwaitStep(tour, "1004"); // without its words
    tour.Wait(2);
    tour.Snap("no-words");
    tour.Tap("UGUI/UGUIRoot/RefreshSceneView/UIRefreshScene/Look");
    tour.Until([] { return bool(Node::FindInWorld("UIGuideHand")); }, "no hand points at it");
    tour.Wait(1);
    tour.Snap("the-lanterns");
    TapIcon(tour, FindThing(tour, ComponentClass::GeneralBuySave));
    // From here on the hand leads. Both steps wait for their own id, so the second also proves
    // that the first tap worked.
    FollowHand(tour, "1005");
    FollowHand(tour, "1006");
}

void TourFirstDay(Tour& tour) {
    SignInAsJuno(tour); // out of wherever one is
    // Closes the views that are still open from the first sign-in, before the second one begins.
    brask::uikit::Emvc::Inst()->ViewMgr()->PopAllView(true);
    MakeCharacter(tour);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "the day doesn't begin", 40);
    AwaitStep(tour, "1001", 40);
    tour.Wait(2);
    tour.Snap("the-square");
    Listen(tour, "1002");
    TakeLantern(tour);

    // Step 1007 is up but not yet listened to when the back button is tapped. The guide has to
    // make way for the question and, after staying, show the same step again, which is then heard
    // to its end.
    AwaitStep(tour, "1007");
    tour.Snap("before-the-end");
    tour.Wait(1);
    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Wait(0.5);
    tour.Snap("heading-home");
    tour.Expect(Step().empty(), "the guide lies over the question");
    tour.Tap("btn_Cance");
    tour.Wait(0.5);
    tour.Snap("staying");
    Listen(tour, "1007");
    FollowHand(tour, "1008");
    FollowHand(tour, "1009");
    FollowHand(tour, "1010");
    // Set before 10105 is followed, since finishing a step is what it troubles. In spite of it the
    // guide has to come as far as 1011.
    MakeTrouble("user/userGuideComplete", "refuse=500&times=1");
    FollowHand(tour, "10105");
    FollowHand(tour, "10106");
    tour.Wait(1);
    // After 10106 the guide has to keep silent until the message on the screen is confirmed. An
    // empty step says so, and 1011 may come after that tap.
    tour.Expect(Step().empty(), "Pepper says thank you too early");
    tour.Tap("UGUI/UILayerPop/hintbillboard/GB/Sure");
    Listen(tour, "1011");
    FollowHand(tour, "1012");
    tour.Wait(1);
    tour.Snap("strokes-the-cat");
    AwaitStep(tour, "1013");
    // Step 1013 has no hand to follow: one gets to 1014 by standing in the right place.
    StandAt({-7.6f, 0, 8.1f}, 270);
    FollowHand(tour, "1014");
    // The tap in here must not finish the step. About 0.6 seconds later it still has to be 1015,
    // and the button held for a second then leads to 1016.
    FollowHand(tour, "1015");
    tour.Wait(0.5);
    AwaitStep(tour, "1015"); // a mere tap drives nobody
    tour.Hold("FrowardBtn");
    tour.Wait(1);
    tour.Release();
    Listen(tour, "1016");
    tour.Arrive("UICommonGet");
    tour.Wait(1);
    tour.Snap("the-reward");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Expect(!NewbieGuideController::GetInstance()->NewGuideIsUse(GuideType::NewbieGuide),
                "the day doesn't end");
    tour.Wait(1);
    tour.Snap("on-ones-own");
    // Looks in the account's data and not at the avatar, as what counts is that the cap is kept.
    tour.Until([] { return MainAccountData::Instance()->userMould->mould_wear.contains("hat002"); },
               "the cap is gone with the room");
    LeaveRoom(tour);
}
