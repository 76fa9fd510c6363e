// Juno calls her dog out of the bag at home, strokes it, picks it up, and walks about with it on her head and in her arms.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Progress.h"
#include "engine/input/Touch.h"
#include "engine/physics/CharacterController.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetModel.h"
#include "player/PlayerController.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

// The whole path is spelled out because its last part, Button, doesn't say which button is meant.
static constexpr const char* closeCard = "UGUI/UILayerPop/PetView/UIPet/bottom/Button";

// Two conditions at once: nothing holds her, and her character controller is enabled. Do and End
// wait for both, so that a picture or a next step doesn't come while she is still being moved by
// an action.
static bool StandsFree() { return IsFree() && OwnPlayer()->characterController()->IsEnabled(); }
static Ref<Node> Pet() { return PetManager::GetInstance()->Pet(); }
static bool IsBusy() { return bool(PetModel::Instance()->curAction); }

static void CallDog(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{"20"});
    // Looks the item up anew at each poll, as the bag appears some time after the message. It is
    // null while there is no bag, so the wait asks for dog() before it asks whether it is active.
    auto dog = [] {
        auto bag = Node::FindInWorld("UIBag3");
        return bag ? bag->Find("Box/Things/Things/List/Viewport/Content/item(Clone)/1") : nullptr;
    };
    tour.Until([&] { return dog() && dog()->IsActive(); }, "the bag has no pets");
    tour.Wait(0.5);
    tour.Tap(dog());
    tour.Until([] { return bool(Pet()); }, "no dog comes");
}

// One tap begins it, the next one ends it.
static void Do(Tour& tour, const char* action, const char* picture, double lasts) {
    tour.Tap(action);
    // Asked right after the tap, without a wait: the action has to be set by the time Tap returns.
    // It stays set after she stands free again, until End taps a second time.
    tour.Expect(IsBusy(), "nothing begins");
    tour.Until(&StandsFree, "she can't move again");
    tour.Wait(lasts);
    tour.Snap(picture);
}
static void End(Tour& tour, const char* action) {
    tour.Tap(action);
    tour.Until([] { return StandsFree() && !IsBusy(); }, "it doesn't end");
    tour.Wait(0.5);
    // Heights are compared, not places. With her feet at 0, a dog left on her head at 1.5 fails,
    // and one at 0.05 passes.
    tour.Expect(std::abs(Pet()->Position().y - Place().y) < 0.1f,
                "the dog doesn't stand on its feet");
}

enum class Way { Away, Here }; // from the camera

static void Walk(Tour& tour, double seconds, Way way = Way::Away) {
    Vector3 from = Place();
    Go(-0.25f, way == Way::Here ? -1.f : 1.f);
    tour.Wait(seconds);
    // The input stays as it was last set, so without this she would walk on through the pictures
    // that follow.
    Go(0, 0);
    tour.Expect((Place() - from).Length() > 0.5f, "she doesn't walk");
}

void TourPet(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "home-" + OwnId());
    tour.Wait(1);
    // Taken before anything moves her: both later StandAt calls go back to it, one of them a step
    // behind.
    const Vector3 start = Place(); // there is room to walk
    const float yaw = OwnPlayer()->ThisNode().Angles().y + 180;
    CallDog(tour);
    tour.Wait(1.5);
    tour.Snap("called");

    tour.Tap("Paw");
    tour.Wait(0.5);
    tour.Snap("card");
    Do(tour, "Action1", "stroked", 1.5);
    End(tour, "Action1");
    Do(tour, "Action2", "picked-up", 1);
    tour.Drag("Point", {-300, 0});
    tour.Snap("rocked");
    End(tour, "Action2");
    tour.Snap("put-down");
    Do(tour, "Action3", "cuddled", 1);
    End(tour, "Action3");

    tour.Tap("Follow");
    tour.Wait(0.5);
    Do(tour, "Action5", "on-the-head", 1.2);
    tour.Tap(closeCard);
    Walk(tour, 0.8);
    tour.Snap("walks");
    tour.Wait(1);
    tour.Snap("stands");
    SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true); // the paw is out of reach
    tour.Wait(0.5);
    End(tour, "Action5");
    // Forward turned by yaw is the direction she will face, so start - ahead puts her a step back
    // from where she began.
    const Vector3 ahead = Quaternion::FromAngles({0, yaw, 0}) * Vector3::Forward;
    StandAt(start - ahead, yaw);                     // there is a table before her
    Watcher::Dispatch(MessageTypes::camerastartpos); // from the front
    Do(tour, "Action6", "carried", 0.8);
    Walk(tour, 0.5, Way::Here);
    tour.Snap("carried-along");
    End(tour, "Action6");
    tour.Tap(closeCard);
    StandAt(start, yaw);
    Walk(tour, 1.5);
    // The dog may still be on its way when she stops, so this waits for it to be within 2.6 of
    // her.
    tour.Until([] { return (Pet()->Position() - Place()).Length() < 2.6f; },
               "the dog doesn't come along");
    StandAt(Place(), yaw + 90); // she turns, as the dog is behind her
    tour.Wait(0.5);
    tour.Snap("comes-along");
    LeaveRoom(tour);
    // Pet() asks the manager afresh, so this sees whether leaving the room has taken the dog away
    // too.
    tour.Expect(!Pet(), "the dog is still there");
}
