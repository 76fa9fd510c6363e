// The tour to the playground's pond: a rod from the stand, a cast beside the water, an empty line, a fish for the bag,
// and somebody else who fishes too.
#include "components/fishing/FishingBinderComponent.h"
#include "components/framework/SceneElement.h"
#include "components/framework/TriggerExtendComponent.h"
#include "components/icons/ScreenUIIconSet2.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using engine::Touch;

// Fishes at the playground's pond, first as the user and then as a guest whom the user watches.
// TakeRod must come first: the casts need the rod, and it also waits for the stands that Fish
// reads later. The buttons on the screen mark the stages, as the one for casting is back when a
// cast is over and the one for reeling in shows when the float is in the water. At the end the
// user leaves and returns, to find Mia still fishing from the state she has set.
static bool Shows(const char* name) { return bool(Node::FindInWorld(name)); }
static std::string Clip() { return OwnPlayer()->curClipname; }
// One spot serves both casts: a yaw of 90 faces the pond, -90 the land.
static void StandOnJetty(float yaw) { StandAt({11.7f, 0.52f, 1}, yaw); }

static void TakeRod(Tour& tour) {
    // The wait also guards front() below, which is undefined on an empty list.
    tour.Until([] { return !SceneElement::WithComponent(ComponentClass::FishingSave).empty(); },
               "there are no rods");
    auto place = SceneElement::WithComponent(ComponentClass::FishingSave).front();
    StandAt({13.9f, 0.1f, 1}, 90);
    tour.Wait(0.5);
    // Called directly and not through the icon, so that the refusal in the water is tried even
    // where no icon is offered. The wait after it gives a rod the time to appear if one were
    // handed out.
    place->Get<FishingBinderComponent>()->Play();
    tour.Wait(0.4);
    tour.Snap("too-deep");
    tour.Expect(!FishingBinderComponent::IsFish(), "one gets a rod in the water");

    StandAt({8.2f, 0, 2.1f}, 75);
    tour.Wait(0.5);
    tour.Snap("rods");
    Ref<Node> icon =
        &place->Get<FishingBinderComponent>()->m_TriggerExtendComponent->ClickIconBoo->ThisNode();
    // An icon can exist and still be covered or off the screen, so the wait is for a touch to
    // reach it.
    tour.Until([=] { return Touch::CanReach(icon).has_value(); }, "no rod is offered");
    tour.Tap(icon);
    tour.Until(&FishingBinderComponent::IsFish, "nobody gets a rod");
    tour.Wait(0.6);
    tour.Snap("with-a-rod");
    // The stick stays pushed until Touch::Up below; without that the user would walk on into the
    // next step.
    HoldStick({0, 100});
    tour.Wait(0.5);
    tour.Snap("walks-with-it");
    Touch::Up();
    tour.Wait(0.3);
}

static void Cast(Tour& tour) {
    // The button is away while a line is out, so this wait also keeps a new cast from starting
    // before the last one has ended.
    tour.Until([] { return Shows("fishThrowPoleUI"); }, "one can't cast");
    tour.Tap("fishThrowPoleUI");
}

static void CastAside(Tour& tour) {
    StandOnJetty(-90);
    tour.Wait(0.5);
    Cast(tour);
    tour.Wait(0.5);
    tour.Snap("swings-back");
    // Half a second after the tap the button should be gone, so its return means that the cast is
    // over.
    tour.Until([] { return Shows("fishThrowPoleUI"); }, "a cast on the ground doesn't end");
    tour.Wait(0.2);
    tour.Snap("dry");
}

static void CatchNothing(Tour& tour) {
    StandOnJetty(90);
    tour.Wait(0.5);
    Cast(tour);
    tour.Wait(0.95);
    tour.Snap("line-flies");
    tour.Until([] { return Shows("fishCollectPoleUI"); }, "the float misses the pond");
    tour.Wait(0.2);
    tour.Snap("splash");
    tour.Wait(1.5);
    tour.Snap("waits");
    // Tapped without waiting for a bite, which is what leaves the line empty. CatchFish taps the
    // same button, but only after "biteHint" shows.
    tour.Tap("fishCollectPoleUI");
    tour.Wait(0.6);
    tour.Snap("reels-in");
    tour.Until([] { return Clip() == "fish_nayuguan_idle"; }, "the line isn't in");
    tour.Wait(0.4);
    tour.Snap("nothing");
}

static void CatchFish(Tour& tour) {
    // The user still stands on the jetty and faces the water from CatchNothing, so no new place is
    // needed.
    Cast(tour);
    tour.Until([] { return Shows("biteHint"); }, "nothing bites");
    tour.Wait(0.3);
    tour.Snap("bite");
    tour.Tap("fishCollectPoleUI");
    tour.Wait(1);
    tour.Snap("pulls");
    tour.Arrive("m_propFishing_canvas");
    tour.Wait(0.7);
    tour.Snap("caught");
    tour.Tap("m_sure_button");
    tour.Wait(0.5);
    tour.Snap("kept");
}

// Somebody who casts while the user watches, and who has done so for a while when the user comes.
static Ref<Guest> Fish(Tour& tour) {
    auto mia = Invite("Mia", "playground", {11.7f, 0.5f, 1.2f});
    Protos::FishingComponentSync takes;
    takes.Userid = mia->id;
    takes.Guid = "rod of Mia";
    takes.Isexecute = takes.Start = takes.IsDaoju = true;
    auto place = SceneElement::WithComponent(ComponentClass::FishingSave).front();
    // Mia's rod is described by the data of the room's own first stand, written as JSON text.
    takes.DaojuString = engine::ToJson(place->Get<FishingBinderComponent>()->data).Write();
    mia->SetState("RoomFishing", takes);
    auto isThere = [=] {
        auto ai = AiController::GetInstance()->GetAi(mia->id);
        // Her place is at x = 11.7, so 11.5 accepts her just before the exact spot. The avatar may
        // not exist yet, hence the check for null.
        return ai && ai->playerSet->fishGame && ai->ThisNode().Position().x > 11.5f;
    };
    tour.Until(isThere, "Mia isn't there with a rod", 30);
    StandAt({9.4f, 0, 3.2f}, 150);
    mia->Do("fish_nayuguan_idle");
    tour.Wait(1);
    tour.Snap("mia-with-a-rod");
    // A single move, unlike the state set above. Mia does nothing more while the user is away, so
    // what is seen after the return has to come from the state.
    mia->Do("fish_paogan");
    tour.Wait(1.1);
    tour.Snap("mia-casts");
    tour.Wait(2);
    tour.Snap("mia-waits");
    return mia;
}

void TourFishing(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "playground");
    TakeRod(tour);
    CastAside(tour);
    CatchNothing(tour);
    CatchFish(tour);
    tour.Tap("fishPickUpExitUI");
    tour.Wait(0.4);
    tour.Expect(IsFree(), "the rod holds on to the user");
    tour.Snap("free");
    auto mia = Fish(tour);
    LeaveRoom(tour);
    EnterRoom(tour, "playground");
    // The same place and yaw as in Fish, so the pictures before and after the return can be
    // compared.
    StandAt({9.4f, 0, 3.2f}, 150);
    tour.Wait(3);
    tour.Snap("mia-is-still-there");
    mia->Leave();
    LeaveRoom(tour);
}
