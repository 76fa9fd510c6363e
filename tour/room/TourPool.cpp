// The tour through a room with a pool: in over the beach, swimming, diving, out again, a jump from the side, and a
// rest on a bench.
#include "components/icons/ScreenUIIconSet2.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "hub/HomeController.h"
#include "net/http/PROTOCOLS.h"
#include "player/FPS.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/older/UIManager.h"

using engine::Touch;

static void Stand(Vector3 place, float yaw) {
    // The player is moved first, then the camera is told by events to start anew and to turn the
    // same way. Without them it would keep looking from where it was.
    PlayerController::GetInstance()->SetRolePosition(place);
    PlayerController::GetInstance()->SetRoleEuler({0, yaw, 0});
    Watcher::Dispatch(MessageTypes::camerastartpos);
    Watcher::Dispatch(MessageTypes::cameratargerotatey, yaw);
}

static void Walk(Vector2 way) {
    auto stick = Node::FindInWorld("sensing");
    if (!stick)
        throw Error("there is no stick");
    // The finger goes down in the middle of the stick and is then moved by way, in pixels: {-60,
    // 60} is about 85 pixels, aslant. It stays down, so one walks until the caller lifts it with
    // Touch::Up.
    Vector2 thumb = engine::Canvas::ToPixel(*stick, {});
    Touch::Down(thumb);
    Touch::Move(thumb + way);
}

static void Swim(Tour& tour) {
    Stand({0, 0, 4.6f}, 180);
    tour.Wait(0.5);
    Walk({0, 200});
    tour.Until([] { return OwnPlayer()->isswimming; }, "nobody swims");
    tour.Wait(1);
    tour.Snap("swims");
    Touch::Up();
    // Time for the animation to pass from swimming to treading water before its name is checked.
    tour.Wait(0.8);
    tour.Expect(OwnPlayer()->curClipname == "swidle", "one doesn't tread water");
    tour.Snap("treads-water");

    tour.Hold("Down");
    // Held until the state changes and not for a fixed time, so a slow frame doesn't end the dive
    // too early.
    tour.Until([] { return OwnPlayer()->isSwimUpDown; }, "nobody dives");
    tour.Wait(0.3);
    tour.Release();
    Walk({-60, 60});
    tour.Wait(0.7);
    tour.Snap("dives");
    Touch::Up();
    tour.Wait(0.6);
    tour.Snap("hovers");
    tour.Hold("Up");
    tour.Until([] { return !OwnPlayer()->isSwimUpDown; }, "nobody comes up");
    tour.Release();
    tour.Wait(0.5);

    // The opposite of the way in, back over the beach.
    Walk({0, -200});
    tour.Until([] { return !OwnPlayer()->isInWater; }, "nobody gets out");
    // Walks on a little after leaving the water, so as not to stop right at its edge.
    tour.Wait(0.7);
    Touch::Up();
    tour.Wait(0.5);
    // Leaves some room for the slope: a height of -0.1 passes, -0.5 doesn't.
    tour.Expect(Place().y > -0.2f && OwnPlayer()->isOnGround, "nobody stands on the beach");
    tour.Snap("out-of-the-water");
}

static void JumpIn(Tour& tour) {
    Stand({3.3f, 0, -1}, -90);
    tour.Wait(0.5);
    Walk({0, 200});
    // A short run first, so that the jump carries forward over the side.
    tour.Wait(0.15);
    Watcher::Dispatch(MessageTypes::jumphandle);
    tour.Wait(0.45);
    tour.Snap("jumps-in");
    Touch::Up();
    tour.Until([] { return OwnPlayer()->isswimming; }, "nobody falls in");
    // Unlike in Swim, nobody holds "Up" here: the body has to rise on its own within this time.
    tour.Wait(1.5);
    tour.Expect(!OwnPlayer()->isSwimUpDown, "nobody comes up by itself");
    tour.Snap("came-up");
}

static void Sit(Tour& tour) {
    Stand({-3.2f, 0, 1.2f}, 0);
    tour.Wait(0.5);
    Ref<ScreenUIIconSet2> seat;
    // Several seats may have an icon, but only one that a finger can reach will do; the last such
    // one is taken.
    for (const auto& icon : Node::FindBehaviours<ScreenUIIconSet2>())
        if (icon->ThisNode().Name().contains("_sing_") && Touch::CanReach(&icon->ThisNode()))
            seat = icon;
    tour.Expect(bool(seat), "no seat is offered");
    tour.Snap("offers-seats");
    tour.Tap(&seat->ThisNode());
    // Early enough to catch the movement, before the wait for the seated clip.
    tour.Wait(0.25);
    tour.Snap("sits-down");
    tour.Until([] { return OwnPlayer()->curClipname == "sitdown"; }, "nobody sits");
    tour.Wait(1);
    tour.Drag("Look", {-500, 0});
    tour.Wait(0.5);
    tour.Snap("sits");
    Walk({0, 80});
    tour.Wait(0.1);
    tour.Snap("gets-up");
    tour.Wait(0.5);
    Touch::Up();
    // The finger has just been lifted, so both walking and having stopped are right; still sitting
    // isn't.
    tour.Expect(OwnPlayer()->curClipname == "walk" || OwnPlayer()->curClipname == "idle",
                "it doesn't walk on");
}

// What covers the screen on the way through a door, and the overlay for developers.
static void Cover(Tour& tour) {
    FPS::GetInstance()->SetActive();
    // Zero means that no answer has come back yet.
    tour.Until([] { return FPS::GetInstance()->getPing() > 0; },
               "the way to the server isn't measured");
    auto pages = UIManager::GetInstance();
    pages->ShowUI(EUiId::InDoorLoad, EUIRootType::TopUIRoot, true);
    Watcher::Dispatch(MessageTypes::closeloadui, Callback<>());
    // The pictures show the door 0.65 and 1.15 seconds after the event: on its way, and shut.
    tour.Wait(0.65);
    tour.Snap("door-closes");
    tour.Wait(0.5);
    tour.Snap("door-closed");
    pages->HideUI(EUiId::InDoorLoad);
    // Removed at once, so that the overlay isn't in later pictures.
    DestroyNow(Node::FindInWorld("UGUI/UILayerSys/FPS"));
}

void TourPool(Tour& tour) {
    SignInAsJuno(tour);
    // The guest only asks for the room's record, and can go before Juno enters with it.
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    auto room = engine::FromJson<RoomData>(
        mia->Ask("room/roomData/", {{"room_id", "quiet-water"}})["room_data"]);
    Destroy(mia);
    HomeController::GetInstance()->JumpToRefreshScene(room);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
    tour.Arrive("UIRefreshScene");
    tour.Wait(1);
    tour.Snap("arrived");
    Swim(tour);
    JumpIn(tour);
    Sit(tour);
    Cover(tour);
    HomeController::GetInstance()->BackHome();
    tour.Arrive("UIHome11");
}
