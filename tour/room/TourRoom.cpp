// The tour through a room: the user walks in it, dances, sees who else is there, and goes home.
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rectangle.h"
#include "hub/HomeController.h"
#include "inventory/BagList.h"
#include "net/http/PROTOCOLS.h"
#include "player/PlayerController.h"
#include "player/actions/AniItems.h"
#include "player/hud/ExitPanel.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "room/RoomSync.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Touch;

// By the name of an active node, and the path from there.
static Ref<Node> At(const std::string& top, const std::string& path = "") {
    // The path is only followed from a node that was found, so a missing top and a missing path
    // end in the same error, which names both, as "wheel/2". No caller has to check for null.
    auto node = Node::FindInWorld(top);
    node = node ? node->Find(path) : node;
    if (!node)
        throw Error("there is no " + top + "/" + path);
    return node;
}
static Vector2 Middle(const Ref<Node>& node) { return engine::Canvas::ToPixel(*node, {}); }

// Returns with the finger still down, so the avatar keeps walking while the caller takes a picture
// or measures. The caller must lift it with Touch::Up before the next touch.
static void Walk(Tour& tour, Vector2 way, double seconds) {
    Vector2 thumb = Middle(At("sensing"));
    Touch::Down(thumb);
    // The way is counted in pixels from the middle of the pad: {0, 100} pushes along y alone,
    // {-200, 60} mostly to negative x.
    Touch::Move(thumb + way);
    tour.Wait(seconds);
}

// Mia is in the room before the user sets out, so that there is somebody to meet. It comes back
// once the user is in and the room's own screen is there, and the caller has to let Mia leave.
static Ref<Guest> Enter(Tour& tour) {
    auto mia = Create<Guest>(*PROTOCOLS::URL, "Mia");
    const char* id = "cloudtop-cafe";
    // One id serves for Mia's entry and for the record the user jumps with, so both end up in the
    // same room.
    mia->Enter(id);
    tour.Until([&] { return mia->isIn; }, "Mia doesn't come");
    mia->Walk({-2, 0, 1.6f});
    auto room =
        engine::FromJson<RoomData>(mia->Ask("room/roomData/", {{"room_id", id}})["room_data"]);
    HomeController::GetInstance()->JumpToRefreshScene(room);
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 30);
    tour.Arrive("UIRefreshScene");
    return mia;
}

// The camera has no room behind somebody who leans on a wall: it shows neither the wall's inside nor a head's.
static void LeanOnWall(Tour& tour) {
    // The avatar's z is -4 plus the distance, so it stands at -3.65, -3.3 and -2.9 in turn, with
    // the same x and the same turn.
    for (float away : {0.35f, 0.7f, 1.1f}) {
        PlayerController::GetInstance()->SetRolePosition(Vector3(-0.9f, 0, -4 + away));
        PlayerController::GetInstance()->SetRoleEuler({0, 0, 0});
        Watcher::Dispatch(MessageTypes::cameratargerotatey, 0.f);
        tour.Wait(0.5);
        // Rounded before the cast, since the cast alone would cut a product that comes out just
        // below a whole number. 0.35 gives "35-cm-from-a-wall".
        tour.Snap(Format("{0}-cm-from-a-wall", int(std::round(away * 100))));
    }
    // The avatar is still at the last distance, 1.1, so the turn and the pinch are both tried from
    // there.
    tour.Drag("Look", {300, 0});
    tour.Wait(0.3);
    tour.Snap("turned-there");
    Vector2 middle = Middle(At("Look"));
    // Two fingers, told apart by the ids 1 and 2, start 200 pixels from each other. Only the
    // second one moves: twenty steps take it from 100 to 480 pixels beside the middle, so the gap
    // grows to 580 in about 0.4 s.
    Touch::Down(middle - Vector2(100, 0), 1);
    Touch::Down(middle + Vector2(100, 0), 2);
    for (float wider = 0; wider < 400; wider += 20) {
        Touch::Move(middle + Vector2(100 + wider, 0), 2);
        tour.Wait(0.02);
    }
    Touch::Up(1);
    Touch::Up(2);
    tour.Wait(0.5);
    tour.Snap("pinched-there");
    // Back to the place where TourRoom first put the avatar, so that what follows doesn't begin at
    // the wall.
    PlayerController::GetInstance()->SetRolePosition(Vector3(-0.6f, 0, 0.6f));
}

// One long walk whose steps build on each other: a finger has to be lifted and a panel closed
// before the next step touches the screen.
void TourRoom(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Enter(tour);
    tour.Wait(1);
    tour.Snap("arrived");

    PlayerController::GetInstance()->SetRolePosition(Vector3(-0.6f, 0, 0.6f));
    PlayerController::GetInstance()->SetRoleEuler({0, 90, 0});
    Watcher::Dispatch(MessageTypes::camerastartpos);
    // Read after the avatar was put in place, so that the distance below holds the walk and not
    // the jump to the start.
    Vector3 start = Place();
    Walk(tour, {0, 100}, 0.5);
    tour.Snap("walking");
    tour.Wait(0.5);
    // The stick has been pushed for about a second by now, half of it in Walk and half here, and
    // it is still down.
    tour.Expect((Place() - start).Length() > 0.8f, "the stick doesn't walk");
    Touch::Up();
    tour.Wait(0.3);
    tour.Snap("stands");
    Walk(tour, {-200, 60}, 0.6);
    tour.Snap("running");
    Touch::Up();

    tour.Hold("jumpBtn");
    tour.Wait(0.25);
    // Looked at a quarter of a second after the press, while the avatar should be in the air. The
    // second's wait after the release lets it come down before the wheel is opened.
    tour.Expect(Place().y > 0.5f, "the button doesn't jump");
    tour.Snap("jumping");
    tour.Release();
    tour.Wait(1);

    tour.Hold("btn_ActionWheel");
    // The finger that holds the button slides on to field 2, and lifting it there makes the
    // choice. With a release in between there would be no wheel to slide over; At throws if it
    // isn't up.
    Touch::Move(Middle(At("wheel", "2")));
    tour.Wait(0.3);
    tour.Snap("wheel");
    Touch::Up();
    tour.Wait(0.6);
    tour.Snap("cheers");

    tour.Tap("yusheBtn");
    tour.Arrive("UIPreAniLandScape");
    tour.Snap("actions");
    tour.Tap(At("UIPreAniLandScape", "Panel/Tabs/Viewport/Content/3"));
    tour.Wait(0.3);
    tour.Snap("dances");
    // A cell is known by its label, not by its place in the list. If none says "Disco", nothing is
    // tapped, and the wait below reports it.
    for (const auto& cell : Node::FindBehaviours<AniItemContent>())
        if (cell->ThisNode().GetBelow<engine::Label>()->Text() == "Disco")
            tour.Tap(&cell->ThisNode());
    auto avatar = OwnPlayer();
    tour.Until([&] { return avatar->curClipname == "disco"; }, // which is what the others are told
               "the avatar doesn't dance");
    tour.Wait(0.5);
    tour.Snap("disco");
    // A tap at a place on the screen and not on a named node, since it has to miss the panel in
    // order to close it.
    Touch::Down({900, 700});
    Touch::Up();
    tour.Wait(0.1);
    tour.Expect(!Node::FindInWorld("UIPreAniLandScape"), "the panel doesn't close");

    mia->Do("twist");
    // Mia's dance is read from the figure that stands for her on the user's side, so it only
    // counts once it has come across.
    auto seen = AiController::GetInstance()->GetAi(mia->id);
    tour.Until([&] { return seen->curClipname == "twist"; }, "nobody sees Mia dance");
    tour.Drag("Look", {1000, 0});
    tour.Wait(0.5);
    tour.Snap("together");
    tour.Drag("Look", {0, -400});
    tour.Wait(0.5);
    tour.Snap("from-above");
    tour.Drag("Look", {700, 500});
    tour.Wait(0.5);
    tour.Snap("against-a-wall");
    LeanOnWall(tour);

    tour.Tap("xuanZhuan");
    tour.Wait(1);
    tour.Snap("upright");
    tour.Hold("btn_ActionWheel");
    // The finger rests on the field's text. If something else lay over it and took the touch, the
    // field's mark wouldn't light up, which is what is checked below.
    Touch::Move(Middle(At("wheel", "3/txt_num")));
    tour.Wait(0.3);
    tour.Snap("upright-wheel");
    tour.Expect(At("wheel", "3/img-choose")->IsActive(), "the chat covers a part of the wheel");
    // Away from the field before the finger is lifted, so that the release doesn't choose it.
    Touch::Move(Middle(At("btn_ActionWheel")));
    tour.Release();
    // The second tap on this button undoes the first, and the way out is walked in the wide screen
    // again.
    tour.Tap("xuanZhuan");
    tour.Wait(1);

    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Snap("leaves");
    tour.Tap(Node::FindBehaviour<ExitPanelRow>()->ThisNode().Find("Head"));
    tour.Arrive("ImageCardView3Wide");
    tour.Wait(0.5);
    tour.Snap("card-before-leaving");
    tour.Tap("btn_close");
    tour.Wait(0.3);
    // The box has to lie at (0, 0) again as soon as the card over it is closed.
    tour.Expect(Node::FindInWorld("UIBack")->Find("Box")->Rectangle().AnchoredPosition() ==
                    Vector2(),
                "the question stays aside");
    // Both answers are tried: the first keeps the user in the room, so the question must be opened
    // again for the second.
    tour.Tap("btn_Cance");
    tour.Expect(!Node::FindInWorld("UIBack"), "the question stays");
    tour.Tap("backBtn");
    tour.Arrive("UIBack");
    tour.Tap("btn_Exit");
    tour.Until([] { return !RoomSync::GetInstance()->IsInRoom(); }, "nobody gets out");
    tour.Arrive("UIHome11");
    tour.Snap("home");
    mia->Leave();
}

// What else the buttons of a room can be; the things that ask for them stand in other rooms.
void TourActivities(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Enter(tour);
    using M = MessageTypes;
    // Each entry has the name for its picture and a function that switches the thing on or off.
    // Wand and gun create their BagList once, with the entry, so on and off are sent with the same
    // object.
    const std::pair<const char*, std::function<void(bool)>> activities[] = {
        {"swimming", [](bool on) { Watcher::Dispatch(M::showswing, on); }},
        {"rod",
         [](bool on) {
             Watcher::Dispatch(M::Showyushebtn, !on);
             Watcher::Dispatch(M::fishThrowPoleUI, on);
             Watcher::Dispatch(M::fishPickUpExitUI, on);
         }},
        {"bite",
         [](bool on) {
             Watcher::Dispatch(M::fishCollectPoleUI, on);
             Watcher::Dispatch(M::FishedEffect, on);
             // Off for both values, unlike with the rod: while a fish bites this one isn't shown,
             // and afterwards it has to stay away.
             Watcher::Dispatch(M::fishPickUpExitUI, false);
             Watcher::Dispatch(M::Showyushebtn, !on);
         }},
        {"wand", [thing = Create<BagList>()](
                     bool on) { Watcher::Dispatch(MoxEventType::ShowProp, 0, thing, on); }},
        {"gun", [thing = Create<BagList>()](
                    bool on) { Watcher::Dispatch(MoxEventType::ShowProp, 1, thing, on); }},
        {"car",
         [](bool on) {
             Watcher::Dispatch(M::VehicleTrigger, on ? 0 : -2);
             // Made a std::string first, so that the event carries a string and not a bare pointer
             // to characters.
             Watcher::Dispatch(M::VehicleTestDrive, std::string(on ? "5" : ""));
         }},
        {"horse",
         [](bool on) {
             Watcher::Dispatch(M::Showyushebtn, !on);
             Watcher::Dispatch(M::getoffIconShow, on);
         }},
        {"guide",
         [](bool on) {
             Watcher::Dispatch(
                 M::NewbieGuide_Title,
                 std::string(on ? "Walk to the window, and have a look outside" : ""));
         }},
    };
    // Eight things in two passes make sixteen pictures, "car" and "car-upright" among them.
    for (const char* shape : {"", "-upright"}) {
        for (const auto& [name, show] : activities) {
            show(true);
            tour.Wait(0.2);
            tour.Snap(name + std::string(shape));
            // Switched off before the next one comes, so that no picture shows two things at once.
            show(false);
        }
        // The first tap turns the screen for the second pass, and the tap after that pass turns it
        // back.
        tour.Tap("xuanZhuan");
        tour.Wait(1);
    }
    mia->Leave();
}
