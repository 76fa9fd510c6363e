// Juno and Milo ask each other for a hug, whatever the other one is at. Who sits, swings or rides goes on with that; who
// flies, climbs or slides lets go for it, with a thumb on the stick. Links break on the way. After each hug both stand where
// the other one sees them, and walk on.
#include "account/link/ReconnectController.h"
#include "components/framework/SceneElement.h"
#include "components/motion/FlyPathComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/LadderComponent.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "interaction/DoubleInteraction.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tour/MakeTrouble.h"
#include "tour/OwnAvatar.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"
#include "tour/Two.h"

using engine::Touch;

// Either sign is enough. The scenes use this for the rug, the swing and the horse, while the
// rocket and the slide are told by IsFree.
static bool IsHeld() { return !OwnPlayer()->HasBody() || !OwnPlayer()->IsEnabled(); }
static bool CanTap(const std::string& name) {
    auto node = Node::FindInWorld(name);
    return node && Touch::CanReach(node);
}

// -- A thumb on the stick ----------------------------------------------------------------------------------------------

constexpr int Thumb = 2; // the other one taps

static Vector2 Stick() { return engine::Canvas::ToPixel(*Node::FindInWorld("sensing"), {}); }
// Presses in the middle and drags by 120 pixels for a way of length one. An empty way leaves the
// thumb down but in the middle, which stops the climb without letting go.
static void Push(Vector2 way) {
    Touch::Down(Stick(), Thumb);
    Touch::Move(Stick() + way * 120, Thumb);
}

// Where that place is on the screen.
static Vector2 WayTo(Vector3 place) {
    // Height is left out and the rest is measured along the camera's right and forward: with the
    // camera looking along +z, a place straight along +x gives {1, 0}, the stick fully to the
    // right.
    const Node& eye = CameraController::GetInstance()->GetCamera()->ThisNode();
    auto flat = [](Vector3 way) { return Vector3(way.x, 0, way.z).Normalised(); };
    Vector3 way = flat(place - Place());
    return {Vector3::Dot(way, flat(eye.Right())), Vector3::Dot(way, flat(eye.Forward()))};
}

// Ends when done says so or after ten seconds, and doesn't tell which. The thumb stays down either
// way, so the caller, or Hug later on, has to lift it.
static void Walk(Two& two, Vector3 place, const std::function<bool()>& done) {
    Touch::Down(Stick(), Thumb);
    two.Live(10, [&] {
        Touch::Move(Stick() + WayTo(place) * 120, Thumb); // the camera turns, too
        return done();
    });
}

// -- Asking ------------------------------------------------------------------------------------------------------------

static void Ask(Two& two) {
    StandAt({-4, 0, 4}, 200);
    DoubleInteraction::GetInstance()->SendAction(DoubleAction::Hug1, two.Other());
}

// Both sides call this, one with isAsked and one without. The first Meet makes sure that the asked
// one is on the thing before the request goes out; the second holds that one until the asker has
// finished looking, and only then is it checked that nothing has let go.
static void AskInVain(Two& two, bool isAsked, const std::string& where) {
    two.Meet("on " + where);
    if (!isAsked) {
        auto place = [&] { return two.Other()->ThisNode().Position(); };
        two.Expect("sees the other one on " + where,
                   [&] { return bool(two.Other()->ThisNode().Parent()); });
        two.Live(1);
        const Vector3 before = place();
        Ask(two);
        two.Expect("has a no from " + where, &IsFree, 4);
        two.Live(0.2);
        two.Expect("still sees the other one there", (place() - before).Length() < 0.5f);
    }
    two.Meet("no from " + where);
    if (isAsked)
        two.Expect("is still on " + where, IsHeld());
}

// On the ground, free, and at the same place on both screens.
static void Compare(Two& two, const std::string& when) {
    two.Expect("stands " + when, [] {
        return IsFree() && !IsHeld() && !OwnPlayer()->ThisNode().Parent() &&
               OwnPlayer()->curClipname == "idle" && std::abs(Place().y) < 0.05f;
    });
    // Each side sends where it stands and gets the other one's own word for it. The avatar seen
    // here has to be within 0.1 of that: told 2.00 and seen at 2.15 fails.
    const Vector3 place = *Vector3::Parse(two.Exchange(when, ToText(Place())));
    auto isThere = [&] {
        auto other = two.Other();
        return other && (other->ThisNode().Position() - place).Length() < 0.1f &&
               other->curClipname == "idle";
    };
    if (!two.Expect("sees the other one stand " + when, isThere, 3))
        two.Say(Format("{0} at {1}, not at {2}", two.Other()->curClipname,
                       two.Other()->ThisNode().Position(), place));
}

static void Hug(Tour& tour, Two& two, bool isAsked, const std::string& where) {
    if (isAsked && two.Expect("is asked on " + where, [] { return CanTap("btn_agree"); }, 5))
        Touch::Tap("btn_agree");
    auto hugs = [](const Ref<RoleBase>& one) {
        return one && one->curClipname.starts_with("invert") && one->curClipname.ends_with("Hug1");
    };
    two.Expect("a hug for who was on " + where,
               [&] { return hugs(OwnPlayer()) && hugs(two.Other()); });
    // The thumb is still on the stick when the hug begins and is lifted only now, so the hug has
    // to win over somebody who steers.
    if (isAsked)
        Touch::Up(Thumb);
    two.Live(0.5);
    tour.Snap("hug-from-" + engine::Replace(where, "the ", ""));
    Compare(two, "after " + where);
}

// -- The things --------------------------------------------------------------------------------------------------------

// Juno has a picnic, and flies with the rocket.
static void Fly(Tour& tour, Two& two) {
    auto rug = FindThing(tour, ComponentClass::DoublePersonActionSave);
    const std::string seat = rug->guid + "_double_0";
    if (two.isFirst) {
        StandAt(rug->ThisNode().PointToWorld({0, 0, 1.5f}), rug->ThisNode().Angles().y + 180);
        two.Expect("is offered a seat", [&] { return CanTap(seat); });
        Touch::Tap(seat);
        two.Expect("has a picnic", &IsHeld);
    }
    AskInVain(two, two.isFirst, "the rug");
    const Vector3 rocket = Node::FindBehaviour<FlyPathComponent>()->ThisNode().Position();
    // Pushing the stick is what gets her off the rug; the rocket only gives the direction.
    if (two.isFirst)
        Walk(two, rocket, [] { return !IsHeld(); });
    Touch::Up(Thumb);
    two.Meet("up");
    if (two.isFirst) {
        StandAt(rocket + Vector3(0, 0, 1.6f), 180);
        // Ends as soon as she is no longer free, with the thumb still down for Hug to lift.
        Walk(two, rocket, [] { return !IsFree(); });
    } else {
        Ask(two);
    }
    Hug(tour, two, two.isFirst, "the rocket");
}

// Milo runs from a swing to the ladder. His link breaks while he climbs.
static void Climb(Tour& tour, Two& two) {
    auto swing = FindThing(tour, ComponentClass::OBIRopeSave);
    auto ladder = Node::FindBehaviour<LadderComponent>()->Get<SceneElement>();
    if (!two.isFirst) {
        StandAt(swing->ThisNode().Position() + Vector3(0, -0.9f, -1), 0);
        TapIcon(tour, swing);
        two.Expect("swings", &IsHeld);
    }
    AskInVain(two, !two.isFirst, "the swing");
    if (!two.isFirst) {
        Walk(two, ladder->ThisNode().Position() + Vector3(0, 0, -0.6f),
             [&] { return CanTap(ladder->guid); });
        Touch::Tap(Node::FindInWorld(ladder->guid));
        Push({0, 1});
        two.Expect("climbs", [] { return Place().y > 1; });
        // Back to the middle, so that he stays on the ladder while the link breaks.
        Push({});
        two.LoseLink();
    }
    two.Meet("linked again");
    if (two.isFirst) {
        // He had climbed past 1 before the link broke, and has to be seen at nearly that height
        // after it.
        two.Expect("he is on the ladder",
                   [&] { return two.Other() && two.Other()->ThisNode().Position().y > 0.9f; });
        StandAt({-7, 0, 6}, 320);
        two.Live(0.5);
        tour.Snap("ladder");
    }
    two.Meet("the picture is taken"); // waits for both, or he would reach the top meanwhile
    if (two.isFirst)
        Ask(two);
    else
        Push({0, 1});
    Hug(tour, two, !two.isFirst, "the ladder");
}

// Juno's ride ends with her link, and she goes to the slide.
static void Slide(Tour& tour, Two& two) {
    auto horse = FindThing(tour, ComponentClass::TakeRideSave);
    if (two.isFirst) {
        const Node& animal = horse->ThisNode();
        StandAt(animal.PointToWorld({-1.4f, 0, 0}), animal.Angles().y + 40);
        TapIcon(tour, horse);
        two.Expect("rides", &IsHeld);
    }
    AskInVain(two, two.isFirst, "the horse");
    if (two.isFirst) {
        // Unlike the climb, the ride has to end with the link, and that is checked at once.
        two.LoseLink();
        two.Expect("the ride has ended", IsFree());
        const Vector3 top = Node::FindBehaviour<HuaTi>()->ThisNode().Child(0)->Position();
        // Starts 4.7 back along x from the slide's first child and 2.6 below it, facing +x towards
        // it.
        StandAt(top + Vector3(-4.7f, -2.6f, 0), 90);
    }
    two.Meet("at the slide");
    // The goal is 20 ahead, well past the top at 4.7, so the direction holds until she slides.
    if (two.isFirst)
        Walk(two, Place() + Vector3(20, 0, 0), [] { return !IsFree(); });
    else
        Ask(two);
    Hug(tour, two, two.isFirst, "the slide");
}

void TourHugs(Tour& tour) {
    Two two(tour, "playground");
    Fly(tour, two);
    Climb(tour, two);
    Slide(tour, two);
    // They part along z, with goals five away but done after one, so nobody arrives and has no
    // direction left.
    const Vector3 from = Place(), goal = from + Vector3(0, 0, two.isFirst ? -5 : 5);
    Walk(two, goal, [&] { return (Place() - from).Length() > 1; });
    Touch::Up(Thumb);
    // Compare wants both idle, so they get time to come to a stand first.
    two.Live(2);
    Compare(two, "at last");
    tour.Snap("at-last");
}
