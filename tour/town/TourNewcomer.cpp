// A newcomer's first minutes, by taps and with a thumb on the stick: signing in, a look, the guide to its end, and a game that
// they find.
#include "account/channel/UIChangeAccountControl.h"
#include "avatar/create/RoleCreateDataModel.h"
#include "config/tables/rows/GuideRows.h"
#include "engine/controls/Button.h"
#include "engine/controls/ScrollView.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "room/RoomSync.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/guide/UIGuideHand.h"
#include "tasks/guide/UINewbieGuide.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/dialogs/HintBillboard.h"

using engine::Touch;

constexpr int Thumb = 2; // taps are the other thumb's

static void SignIn(Tour& tour) {
    SignInAsJuno(tour); // out of wherever one is
    UIChangeAccountControl::Inst()->Logout();
    tour.Arrive("phoneInput");
    tour.Tap("phoneInput");
    tour.Type("13770000999"); // who is led
    tour.Tap("SendCodeBtn");
    tour.Arrive("VerifyCode");
    // No button is tapped after the code: typing it has to be enough to sign in.
    tour.Type("1234");
    auto& chosen = *RoleCreateDataModel::Instance();
    tour.Until([&] { return !chosen.mould_id.empty(); }, "no look is chosen", 60);
    tour.Wait(1);
    tour.Snap("a-look");
    TakeName(tour);
}

// -- The guide -------------------------------------------------------------------------------------------------------

static void Push(Vector3 place) {
    // Turns a place in the world into a push on the stick. The way there is measured along the
    // camera's right and forward, as the stick goes by what one sees. A place straight ahead gives
    // (0, 1) and moves the thumb 120 pixels up; one straight to the right gives (1, 0) and moves
    // it 120 to the right.
    const Vector2 stick = engine::Canvas::ToPixel(*Node::FindInWorld("sensing"), {});
    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    // Height is dropped before the length is made one, so that neither a camera that looks down
    // nor a place on a hill weakens the push.
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    const Vector3 way = flat(place - Place());
    // The thumb stays down when this returns, so that walking goes on between calls. FollowGuide
    // lifts it when the step changes.
    Touch::Down(stick, Thumb);
    Touch::Move(stick + Vector2(Vector3::Dot(way, flat(eye.Right())),
                                Vector3::Dot(way, flat(eye.Forward()))) *
                            120,
                Thumb);
}

// Does one thing for the step that is shown, which must not be null. A line with three numbers
// comes first, so "3,0,5" means walking to (3, 0, 5) even if there is a target. With fewer parts
// the target is tapped or held, and without a target the card is tapped to move the talk on.
static void Do(Tour& tour, const UINewbieGuide& guide) {
    const CFG_Vantor_guide& step = *guide.Shown()->mguide;
    auto line = engine::Split(step.guide_line, ",");
    if (line.size() > 2) {
        Push({engine::ToFloat(line[0]), engine::ToFloat(line[1]), engine::ToFloat(line[2])});
    } else if (guide.Target() && step.guide_finger_pos == "FrowardBtn") {
        tour.Hold("FrowardBtn");
        tour.Wait(1);
        tour.Release();
    } else if (guide.Target()) {
        Touch::Tap(guide.Target());
    } else {
        Touch::Tap("UGUI/UILayerSys/NewbieGuideView/UINewbieGuide/Card");
    }
}

// Knows no step by its id, but acts on whatever is shown, over and over, until the controller says
// that the guide is done. A tap that comes too early is thus made up for in the next round.
static void FollowGuide(Tour& tour) {
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "the day doesn't begin", 60);
    auto guides = NewbieGuideController::GetInstance();
    std::string last;
    // These 240 seconds are for the whole guide and not for one step.
    const double end = Clock::SinceStart() + 240;
    while (guides->NewGuideIsUse(GuideType::NewbieGuide)) {
        if (Clock::SinceStart() > end)
            tour.Snap("hangs");
        // Comes after the picture above, so that there is one of the place where it hung. The
        // message names the last step that was seen.
        tour.Expect(Clock::SinceStart() < end, "the guide hangs in step " + last);
        tour.Wait(0.6);
        // Confirms whatever the guide asks.
        if (auto question = Node::FindBehaviour<HintBillboard>())
            Touch::Tap(question->ThisNode().Find("GB/Sure"));
        auto guide = Node::FindBehaviour<UINewbieGuide>();
        if (!guide || !guide->Shown()) {
            // With no step shown, a hand may still point at a control, and the guide waits for
            // that tap. The last step is kept, as no new one has begun.
            if (auto hand = UIGuideHand_Hand::Instance(); hand && hand->IsSeen()) {
                tour.Snap("after-" + last);
                Touch::Tap(hand->Control());
            }
            continue;
        }
        // True once for a step. The thumb is lifted here, so that the walk of the step before
        // doesn't go on into this one, and then the new step gets its picture.
        if (const std::string step = guide->Shown()->mguide->guide_id; last != step) {
            Touch::Up(Thumb);
            last = step;
            tour.Wait(1);
            tour.Snap("step-" + step);
        }
        Do(tour, *guide);
    }
    tour.Arrive("UICommonGet");
    tour.Wait(0.5);
    tour.Snap("reward");
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Bottom/Confirm");
    tour.Wait(1);
    tour.Snap("on-ones-own");
    LeaveRoom(tour);
}

// -- A game ----------------------------------------------------------------------------------------------------------

static void FindGame(Tour& tour, const std::string& name) {
    tour.Tap("homeBtn");
    tour.Arrive("roomitemobj(Clone)");
    tour.Wait(1);
    tour.Snap("world");
    tour.Tap(Node::FindInWorld("roomitemobj(Clone)")->Find("Head/All"));
    tour.Arrive("AllNode");
    auto scroll = Node::FindInWorld("AllNode")->GetBelow<engine::ScrollView>();
    Ref<engine::Label> found;
    // Looks at the labels anew in each round, since scrolling may bring others, and moves on by
    // 400 if none has the whole name. The fortieth look is thus at 15600 below the start. If
    // several labels match in one round, the last is taken.
    for (int i = 0; i < 40 && !found; ++i) {
        tour.Wait(0.1);
        for (const auto& label : Node::FindInWorld("AllNode")->GetAllBelow<engine::Label>())
            if (label->Text() == name)
                found = label;
        if (!found)
            scroll->SetOffset(scroll->Offset() + Vector2(0, 400));
    }
    tour.Expect(bool(found), "there is no game " + name);
    scroll->ScrollTo(found->ThisNode(), engine::ScrollView::Bring::ToCentre);
    tour.Wait(0.5);
    tour.Snap("found");
    // The label is just the text, so the tap goes to the nearest button above it.
    tour.Tap(&found->ThisNode().GetAbove<engine::Button>()->ThisNode());
    tour.Arrive("UISceneDetail0");
    tour.Wait(1);
    tour.Snap("what-it-is");
    tour.Tap("joinBtn");
}

// The order matters: the guide has to be over and its room left before the home page can be used
// to look for a game. Matching gets up to a minute, and is left again without playing.
void TourNewcomer(Tour& tour) {
    SignIn(tour);
    FollowGuide(tour);
    FindGame(tour, "One floor to paint");
    tour.Arrive("DANMatchView", 60);
    tour.Snap("waiting");
    tour.Tap("Leave");
    tour.Arrive("UIHome11", 30);
}
