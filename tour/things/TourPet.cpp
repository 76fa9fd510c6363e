// Juno calls her dog out of the bag at home, strokes it, picks it up, and walks about with it on her head and in her arms.
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Progress.h"
#include "engine/input/Touch.h"
#include "engine/physics/CharacterController.h"
#include "inventory/pets/PetManager.h"
#include "inventory/pets/PetModel.h"
#include "player/PlayerController.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

static constexpr const char* closeCard = "UGUI/UILayerPop/PetView/UIPet/bottom/Button";

static bool IsFree() {
    return PlayerController::GetInstance()->IsContorl &&
           OwnPlayer()->characterController()->IsEnabled();
}
static Ref<Node> Pet() { return PetManager::GetInstance()->Pet(); }
static bool IsBusy() { return bool(PetModel::Instance()->curAction); }

static void CallDog(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW,
                Any(std::vector<Any>{std::string(R"({"bagType": "20"})")}));
    auto dog = [] {
        auto bag = Node::FindInWorld("UIBag3");
        return bag ? bag->Find("Box/Things/Things/List/Viewport/Content/item(Clone)/1") : nullptr;
    };
    tour.Until([&] { return dog() && dog()->IsActive(); }, "the bag has no pets");
    tour.Wait(0.5);
    auto tapped = engine::Touch::Tap(dog());
    tour.Expect(tapped.has_value(), tapped ? "" : tapped.error());
    tour.Until([] { return bool(Pet()); }, "no dog comes");
}

// One tap begins it, the next one ends it.
static void Do(Tour& tour, const char* action, const char* picture, double lasts) {
    tour.Tap(action);
    tour.Expect(IsBusy(), "nothing begins");
    tour.Until(&IsFree, "she can't move again");
    tour.Wait(lasts);
    tour.Picture(picture);
}
static void End(Tour& tour, const char* action) {
    tour.Tap(action);
    tour.Until([] { return IsFree() && !IsBusy(); }, "it doesn't end");
    tour.Wait(0.5);
    tour.Expect(std::abs(Pet()->Position().y - OwnPlayer()->ThisNode().Position().y) < 0.1f,
                "the dog doesn't stand on its feet");
}

enum class Way { Away, Here }; // from the camera

static void Walk(Tour& tour, double seconds, Way way = Way::Away) {
    Vector3 from = OwnPlayer()->ThisNode().Position();
    Watcher::Dispatch(MessageTypes::movehandle, -0.25f, way == Way::Here ? -1.f : 1.f);
    tour.Wait(seconds);
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    tour.Expect((OwnPlayer()->ThisNode().Position() - from).Length() > 0.5f, "she doesn't walk");
}

void TourPet(Tour& tour) {
    SignInAsJuno(tour);
    EnterRoom(tour, "home-" + OwnId());
    tour.Wait(1);
    const Vector3 start = OwnPlayer()->ThisNode().Position(); // there is room to walk
    const float yaw = OwnPlayer()->ThisNode().Angles().y + 180;
    CallDog(tour);
    tour.Wait(1.5);
    tour.Picture("called");

    tour.Tap("Paw");
    tour.Wait(0.5);
    tour.Picture("card");
    Do(tour, "Action1", "stroked", 1.5);
    End(tour, "Action1");
    Do(tour, "Action2", "picked-up", 1);
    tour.Drag("Point", {-300, 0});
    tour.Picture("rocked");
    End(tour, "Action2");
    tour.Picture("put-down");
    Do(tour, "Action3", "cuddled", 1);
    End(tour, "Action3");

    tour.Tap("Follow");
    tour.Wait(0.5);
    Do(tour, "Action5", "on-the-head", 1.2);
    tour.Tap(closeCard);
    Walk(tour, 0.8);
    tour.Picture("walks");
    tour.Wait(1);
    tour.Picture("stands");
    SendMessage(GameCustomEvent::SWITCH_PET_INTERACTIVE, true); // the paw is out of reach
    tour.Wait(0.5);
    End(tour, "Action5");
    const Vector3 ahead = Quaternion::FromAngles({0, yaw, 0}) * Vector3::Forward;
    StandAt(start - ahead, yaw);                     // there is a table before her
    Watcher::Dispatch(MessageTypes::camerastartpos); // from the front
    Do(tour, "Action6", "carried", 0.8);
    Walk(tour, 0.5, Way::Here);
    tour.Picture("carried-along");
    End(tour, "Action6");
    tour.Tap(closeCard);
    StandAt(start, yaw);
    Walk(tour, 1.5);
    tour.Until(
        [] { return (Pet()->Position() - OwnPlayer()->ThisNode().Position()).Length() < 2.6f; },
        "the dog doesn't come along");
    StandAt(OwnPlayer()->ThisNode().Position(), yaw + 90); // she turns, as the dog is behind her
    tour.Wait(0.5);
    tour.Picture("comes-along");
    LeaveRoom(tour);
    tour.Expect(!Pet(), "the dog is still there");
}
