// The tour over the playground: a lift that carries the user, a bookcase that opens, a belt and a flight.
#include "components/framework/Pgamecomponent.h"
#include "components/framework/SceneElement.h"
#include "components/held/HoldObjectComponent.h"
#include "components/motion/HuaTi.h"
#include "components/motion/TweenComponent.h"
#include "engine/input/Touch.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "tour/TourThings.h"

using engine::Touch;

// What moves when it is started like that.
static Ref<SceneElement> Moving(Tour& tour, TriggerType start) {
    Ref<SceneElement> found;
    // Polled until something fits, since the elements may come later than the room. The loop
    // doesn't stop at a match: if several fit, the last one is returned.
    auto find = [&] {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::TweenBinderSave))
            if (element->Get<TweenComponent>()->data->triggerType == start &&
                // A flying carpet doesn't count.
                !element->Has(ComponentClass::RoleInObjectSyncComponent))
                found = element;
        return bool(found);
    };
    tour.Until(find, "something that moves is missing");
    return found;
}

static void RideLift(Tour& tour) {
    Ref<Node> lift = &Moving(tour, TriggerType::AtOnce)->ThisNode();
    // She has to be put on it while it is at the bottom. Placed at any other moment, she might
    // stand beneath it or miss the way up.
    tour.Until([&] { return lift->Position().y < 0.1f; }, "the lift doesn't come down");
    StandAt(lift->Position() + Vector3(0, 0.7f, 0), 90);
    tour.Snap("lift-below");
    tour.Until([&] { return lift->Position().y > 2.5f; }, "the lift doesn't go up");
    tour.Snap("lift-above");
    // The lift is above 2.5 by now, so 2.4 leaves 0.1 of slack. Had she stayed below, her height
    // would still be near the ground.
    tour.Expect(Place().y > 2.4f, Format("the lift leaves the user behind, at {0}", Place().y));
}

static void OpenBookcase(Tour& tour) {
    Ref<Node> bookcase = &Moving(tour, TriggerType::Enter)->ThisNode();
    // The offset is along the world's z and doesn't turn with the bookcase. No tap follows: coming
    // to stand here has to be enough to open it.
    StandAt(bookcase->Position() + Vector3(0, 0, 1.2f), 180);
    tour.Snap("bookcase");
    tour.Wait(1.2);
    tour.Snap("bookcase-open");
    tour.Expect(bookcase->Position().x > 1.5f, "the bookcase doesn't open");
}

// Somebody else sends a cloud up.
static void WatchCloud(Tour& tour) {
    auto cloud = Moving(tour, TriggerType::Click);
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    mia->Enter("playground");
    mia->Walk({-1.2f, 0, 4.8f});
    // Mia is sent on her way before she is known to be in, but the message that starts the cloud
    // waits for it.
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    StandAt({-2.2f, 0, 6.6f}, 180);
    tour.Wait(2);
    tour.Snap("cloud");
    Protos::TweenComponentSync start;
    // The message names the thing by its guid and the sender by her id, which also ends its key.
    // What is checked afterwards is the cloud in the user's own scene, so the message has to
    // arrive there and take effect.
    start.Guid = cloud->guid;
    start.Userid = mia->id;
    start.Start = true;
    mia->Share("TweenComponentSync_" + mia->id, start);
    tour.Until([&] { return cloud->ThisNode().Position().y > 2.5f; }, "the cloud stays");
    tour.Snap("cloud-above");
    mia->Leave();
}

static void RideBelt(Tour& tour) {
    StandAt({-0.5f, 0.06f, 4.4f}, 0);
    // No stick is held here, so whatever she gains in x is the belt's work: from -0.5 she has to
    // get beyond -0.2.
    float from = Place().x;
    tour.Wait(0.5);
    tour.Snap("belt");
    tour.Expect(Place().x > from + 0.3f, "the belt carries nobody");
    tour.Wait(1);
}

static void GetOnSlide(Tour& tour) {
    tour.Until([] { return bool(Node::FindBehaviour<HuaTi>()); }, "there is no slide");
    // The slide's first child serves as the mark. She starts 4.7 before it and 2.6 below it,
    // facing 90, and the stick then takes her up to it.
    auto top = Node::FindBehaviour<HuaTi>()->ThisNode().Child(0);
    StandAt(top->Position() + Vector3(-4.7f, -2.6f, 0), 90);
    tour.Wait(0.5);
    tour.Snap("slide");
    HoldStick({0, 100});
    // Gives up after 50 steps of 0.1 s, about five seconds. Either way the finger is lifted before
    // the check, and the message can tell how far she got.
    for (int i = 0; i < 50 && IsFree(); ++i)
        tour.Wait(0.1);
    Touch::Up();
    tour.Expect(!IsFree(), "nobody slides from " + ToText(Place()));
}

static void Slide(Tour& tour) {
    GetOnSlide(tour);
    tour.Wait(0.45);
    tour.Snap("sliding");
    tour.Until(&IsFree, "the slide doesn't end");
    tour.Wait(0.5);
    tour.Snap("off-the-slide");
}

static void Fly(Tour& tour) {
    StandAt({4.6f, 0, 6}, 180);
    // From z 6 to 4.6, onto the spot where the rocket takes her. That she is no longer free is the
    // sign that it did.
    WalkTo({4.6f, 0, 4.6f});
    tour.Until([] { return !IsFree(); }, "the rocket takes nobody");
    tour.Wait(1);
    tour.Snap("flight");
    tour.Until(&IsFree, "the flight doesn't end");
    tour.Wait(2);
    tour.Snap("landed");
    // She set off at x 4.6, so the flight has to bring her more than 7.6 across and down to the
    // ground again.
    tour.Expect(Place().x < -3 && std::abs(Place().y) < 0.2f,
                "the rocket leaves the user at " + ToText(Place()));
}

static void TakeBalloon(Tour& tour) {
    auto balloon = FindThing(tour, ComponentClass::HoldObjectSave, 1)->Get<HoldObjectComponent>();
    // Started on the component itself, without a tap, and stopped the same way, so that the
    // stations after this one begin with empty hands.
    balloon->Play();
    StandAt({-4, 0, 4}, 200);
    tour.Wait(1);
    tour.Snap("balloon");
    balloon->Stop();
}

// Two on a rug.
static void Picnic(Tour& tour) {
    Ref<Node> rug;
    tour.Until(
        [&] {
            for (const auto& element :
                 SceneElement::WithComponent(ComponentClass::DoublePersonActionSave))
                rug = &element->ThisNode();
            return bool(rug);
        },
        "there is no picnic");
    auto mia = Invite("Mia", "playground");
    // Both values follow the rug: the place is 1.5 before it in its own space, and a rug turned by
    // 90 makes her face 270, back towards it.
    StandAt(rug->PointToWorld({0, 0, 1.5f}), rug->Angles().y + 180);
    tour.Wait(1);
    tour.Snap("picnic");
    const std::string guid = rug->Get<SceneElement>()->guid;
    tour.Tap(guid + "_double_0");
    tour.Wait(1);
    // Mia's arrival is awaited after this picture, since her message that she sits down is sent
    // later still.
    tour.Snap("picnic-alone");
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    Protos::UserRoomAction sits;
    sits.Guid = guid;
    sits.ExecuteActionId = 1;
    sits.Isexecute = true;
    // The user took the button that ends in 0; Mia's state carries the action 1 on the same guid.
    mia->SetState("DoublePersonActionSync_" + mia->id, sits);
    tour.Wait(2);
    tour.Snap("picnic-for-two");
    mia->Leave();
    tour.Wait(1);
    PlayerController::GetInstance()->SetInput(0, 1); // up and away
    tour.Wait(0.2);
    // Input stays until it is set again, so it has to be put back to zero or she would walk into
    // the next station.
    PlayerController::GetInstance()->SetInput(0, 0);
}

// Developers switch a kind of component off, and on again.
static void SwitchOff(Tour& tour) {
    const std::string panel = "UGUI/UILayerSys/Pgamecomponent/";
    Ref<Node> lift = &Moving(tour, TriggerType::AtOnce)->ThisNode();
    Pgamecomponent::Open();
    tour.Wait(0.2);
    tour.Snap("components");
    tour.Tap(panel + "List/Viewport/Content/TweenBinderSave");
    // Five looks, at about 0, 0.5, 1, 1.5 and 2 seconds. The first comes straight after the tap,
    // so switching off has to bring the lift down at once and not merely stop it halfway.
    for (int i = 0; i < 5; ++i) {
        tour.Expect(lift->Position().y < 0.03f, "the lift goes on");
        tour.Wait(0.5);
    }
    // The same entry is tapped again, which switches the kind back on. A height above 0.1 then
    // proves that the lift moves.
    tour.Tap(panel + "List/Viewport/Content/TweenBinderSave");
    tour.Until([&] { return lift->Position().y > 0.1f; }, "the lift stands still for ever");
    tour.Tap(panel + "Close");
}

void TourPlayground(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    TakeBalloon(tour);
    Picnic(tour);
    RideLift(tour);
    OpenBookcase(tour);
    RideBelt(tour);
    Slide(tour);
    Fly(tour);
    WatchCloud(tour);
    SwitchOff(tour);
    // Returns while the slide still holds her, and the room is left in that state. Back in the
    // same room she has to be free, and the belt has to carry her as it did before.
    GetOnSlide(tour);
    LeaveRoom(tour); // while sliding
    EnterRoom(tour, "playground");
    tour.Expect(IsFree(), "the slide of the last visit still holds the user");
    RideBelt(tour);
    LeaveRoom(tour);
}
