// The tour at the shooting range: the user walks in from the room's page, chooses a gun, shoots at ducks, loads, puts the
// gun away, takes another one, and leaves with it.
#include "components/courses/ObstructObjComponent.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "games/shooter/range/FPSGameMain.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/guns/Projectile.h"
#include "room/RoomSync.h"
#include "tour/OwnAvatar.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"

using engine::Touch;

// The pixel of the node's own origin. The node has to be in the world already, as it is used
// without asking.
static Vector2 Middle(const char* node) {
    return engine::Canvas::ToPixel(*Node::FindInWorld(node), {});
}
// Null without a player as well as without a weapon below her. It is looked up at each call, so
// the waits notice both a gun that comes and one that goes.
static Ref<FPSGame::FPSGameWeapon> Gun() {
    return OwnPlayer() ? OwnPlayer()->ThisNode().GetBelow<FPSGame::FPSGameWeapon>() : nullptr;
}

// By the button of its page.
static void WalkIn(Tour& tour) {
    OpenRoomPage(tour, "shooting-range");
    tour.Snap("its-page");
    tour.Tap("joinBtn");
    tour.Until([] { return RoomSync::GetInstance()->IsInRoom(); }, "nobody gets in", 60);
}

static void Choose(Tour& tour, int which) {
    tour.Tap("getweaponbtn");
    tour.Wait(0.6);
    tour.Tap("gun" + ToText(which));
    tour.Wait(0.5);
    tour.Snap("guns");
    tour.Tap("takegun");
}

static void Shoot(Tour& tour, double seconds) {
    // The finger stays down for the given time and the picture, so the gun is fired by holding and
    // not by a single tap.
    Touch::Down(Middle("gunfire"));
    tour.Wait(seconds);
    tour.Snap("shoots");
    Touch::Up();
}

static void ShootADuck(Tour& tour) {
    auto duck = Node::FindBehaviour<ObstructObjComponent>();
    tour.Expect(bool(duck), "there are no ducks");
    // The direction is kept from before the shots, as the hit is judged by how far the duck turns
    // away from it.
    Vector3 place = duck->ThisNode().Position(), look = duck->ThisNode().Forward();
    // Takes the duck's height off again and steps back 4 along z: a duck at (2, 1.5, -3) puts her
    // at (2, 0, 1), facing 180.
    StandAt(place + Vector3(0, -place.y, 4), 180);
    tour.Wait(0.5);
    tour.Drag("Look", {0, -8});
    tour.Wait(0.3);
    Shoot(tour, 1.5);
    tour.Wait(0.7);
    tour.Snap("hit");
    // The dot product of two directions is the cosine of the angle between them. 0.98 is about 11
    // degrees, so a duck that has turned less than that counts as not hit.
    if (Vector3::Dot(duck->ThisNode().Forward(), look) > 0.98f)
        tour.Miss("the duck doesn't mind");
}

void TourRange(Tour& tour) {
    SignInAsJuno(tour);
    WalkIn(tour);
    tour.Arrive("getweaponbtn");
    tour.Wait(2);
    tour.Snap("waits");
    Choose(tour, 1);
    tour.Arrive("counttime", 30);
    tour.Wait(1.5);
    tour.Snap("counts");
    tour.Until([] { return bool(Gun()); }, "the gun doesn't come", 30);
    tour.Wait(1);
    tour.Snap("in-hand");
    ShootADuck(tour);

    tour.Tap("gunreload");
    tour.Wait(0.4);
    tour.Snap("loads");
    tour.Until([] { return !Gun()->GetIsReloading(); }, "it loads for ever");
    tour.Tap("gunjump");
    tour.Wait(0.4);
    tour.Tap("gunaway");
    tour.Wait(0.5);
    // The hand has to be empty before the next choice. Otherwise the wait for another gun would be
    // met at once by the old one.
    tour.Expect(!Gun() && IsFree(), "the gun stays in the hand");
    tour.Snap("put-away");
    for (int other : {2, 3}) {
        Choose(tour, other);
        tour.Until([] { return bool(Gun()); }, "no other gun comes");
        tour.Wait(1);
        Shoot(tour, 0.5);
        // The second gun is put away to make room for the third, which stays in her hand for the
        // way out.
        if (other == 2)
            tour.Tap("gunaway");
        tour.Wait(0.5);
    }

    LeaveRoom(tour); // with it
    tour.Expect(!FPSGameMain::Instance() && !Node::FindInWorld("FPSGameView"), "the range stays");
    EnterRoom(tour, "playground");
    tour.Wait(1);
    tour.Snap("next-room");
    // A gun was still in hand when she left, so what it had changed has to be undone by now: her
    // freedom, the camera's place below PlayerCamera, and the usual buttons.
    tour.Expect(IsFree(), "the gun still holds the user");
    auto camera = CameraController::GetInstance()->GetCamera();
    tour.Expect(camera && camera->ThisNode().GetAbove<PlayerCamera>(), "the camera stays behind");
    for (const char* button : {"jumpBtn", "btn_ActionWheel", "AlotButton", "xuanZhuan"})
        tour.Expect(Node::FindInWorld(button)->IsActive(), "the buttons don't come back");
}
