// The tour with a toy gun: the user takes one, shoots foam darts at Mia, who has one too, and puts it away.
#include "components/framework/SceneElement.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "inventory/bag/UIBagCtr.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/guns/FPSControllerComponent.h"
#include "player/guns/FPSWeaponComponent.h"
#include "player/guns/Projectile.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/clients.pb.h"
#include "tour/Guest.h"
#include "tour/OwnAvatar.h"
#include "tour/TapPerson.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/GameCustomEvent.h"

using engine::Touch;

// Gives the pixel for Touch::Down, for buttons that have to be held and not just tapped.
static Vector2 Middle(const char* node) {
    return engine::Canvas::ToPixel(*Node::FindInWorld(node), {});
}

static void Arm(Guest& guest, bool on) {
    Protos::MoxTpsSync gun;
    gun.Userid = guest.id;
    gun.State = on ? "1" : "0";
    // The weapon is sent when the gun is taken and left out when it is put away. It is the first
    // entry of the weapon table, written as JSON.
    if (on)
        gun.Weaponkey =
            engine::ToJson(DANGame::TPSWeaponConfig::danweaponconfig->begin()->second).Write();
    guest.SetState("MoxTpsWeaponUserSyncChange", gun);
}

// A gun that stands in the room as a thing of its own.
static void TakeFromCrate(Tour& tour) {
    Ref<FPSControllerComponent> gun;
    // Finds the gun and keeps it in one step: the assignment is also the test, so gun is filled
    // when the wait ends.
    tour.Until([&] { return bool(gun = Node::FindBehaviour<FPSControllerComponent>()); },
               "nothing lies on the crate");
    // The gun lies on a crate, so 0.97 is taken from its height to put the user on the floor, 1.1
    // in front of it and turned towards it.
    StandAt(gun->ThisNode().Position() + Vector3(0.2f, -0.97f, 1.1f), 180);
    tour.Wait(0.6);
    tour.Snap("crate");
    tour.Tap(gun->selement()->guid);
    tour.Wait(0.5);
    tour.Expect(!IsFree(), "nobody takes it");
    // Held for 0.15 seconds, so that the shot is still going on when the picture is taken.
    Touch::Down(Middle("shootUI"));
    tour.Wait(0.15);
    tour.Snap("from-the-crate");
    Touch::Up();
    tour.Tap("closeUniversal_but");
    tour.Expect(IsFree(), "it stays in the hand");
}

// A shot by a guest takes two messages: the clip tells how she moves, the fire tells where the
// dart flies. The way is a direction as text, "x,y,z".
static void Shoot(Guest& guest, const std::string& way) {
    Protos::MoxFpsClipSync clip;
    clip.Userid = guest.id;
    clip.Playtype = "0";
    clip.Playkey = "fpsfire";
    guest.Share("PushFpsClip", clip);
    Protos::MoxFpsFireSync fire;
    fire.Userid = guest.id;
    fire.MoxFpsFireDir = way;
    guest.Share("PushFpsFire", fire);
}

static void TakeGun(Tour& tour) {
    Ref<FPSWeaponComponent> gun;
    tour.Until([&] { return bool(gun = Node::FindBehaviour<FPSWeaponComponent>()); },
               "there is no gun");
    // The gun's component can be there before anything of it can be drawn, so its renderer is
    // waited for as well.
    tour.Until([&] { return bool(gun->ThisNode().GetBelow<engine::Renderer>()); },
               "it can't be seen");
    const std::string icon = gun->Get<SceneElement>()->guid;
    StandAt(gun->ThisNode().Position() + Vector3(-0.5f, 0, 2.2f), 180);
    // Starts 2.2 away and walks up to the gun until its icon shows. The node may not exist before
    // that, so it is looked for first and asked for IsActive second.
    HoldStick({0, 100});
    tour.Until([&] { return Node::FindInWorld(icon) && Node::FindInWorld(icon)->IsActive(); },
               "it offers itself to nobody");
    Touch::Up();
    tour.Wait(0.5);
    tour.Snap("stand");
    tour.Tap(icon);
    auto avatar = OwnPlayer();
    tour.Until([&] { return avatar->CurGetTPS(); }, "nobody takes the gun");
    tour.Wait(0.5);
    tour.Snap("in-hand");
    tour.Tap("propexit"); // puts the gun away, to take it once more
    tour.Wait(0.5);
    tour.Tap(icon);
    // Leaves the gun in the hand: the shooting in TourDarts begins with it.
    tour.Until([&] { return avatar->CurGetTPS(); }, "nobody takes the gun again");
    tour.Wait(0.5);
}

static bool IsArmed() { return OwnPlayer()->CurGetTPS(); }

static void TakeFromBag(Tour& tour) {
    SendMessage(GameCustomEvent::OPEN_BAG_EXTRA_VIEW, UIBagCtr::Opening{"22"}); // as guides do
    const std::string toy =
        "UGUI/UILayerPop/UIBagView/UIBag3/Box/Things/Things/List/Viewport/Content/item(Clone)/1";
    tour.Arrive(toy);
    tour.Wait(0.5);
    tour.Tap(toy);
    tour.Until(&IsArmed, "the bag's gun doesn't come");
}

// Somebody who aims can't sit; the wheel and the bag come back with the next step.
static void SitDown(Tour& tour) {
    auto rug = SceneElement::WithComponent(ComponentClass::DoublePersonActionSave).front();
    const Node& avatar = OwnPlayer()->ThisNode(); // stands as the gun has turned the avatar
    // The user is put 1.5 behind the rug along their own line of sight and keeps their turn, so
    // the rug lies straight ahead. Looking along z at a rug at 5, they stand at 3.5.
    StandAt(rug->ThisNode().Position() - avatar.Forward() * 1.5f, avatar.Angles().y);
    tour.Wait(0.5);
    tour.Tap(rug->guid + "_double_0");
    tour.Wait(0.5);
    tour.Snap("sits");
    // Sitting has to take the gun and its shooting button away by itself, since nobody taps
    // propexit here.
    tour.Expect(!IsArmed() && !Node::FindInWorld("propuse"), "the gun doesn't go");
    HoldStick({0, 100});
    tour.Wait(0.3);
    Touch::Up();
    tour.Expect(Node::FindInWorld("btn_ActionWheel") && Node::FindInWorld("tran_bg"),
                "the buttons don't come back");
}

void TourDarts(Tour& tour) {
    SignInAsJuno(tour);
    auto mia = Invite("Mia", "playground", {0.3f, 0, -11.2f});
    // The gun is told before the user enters, so the user has to learn of it from what Mia's state
    // already says and not from a change that they see.
    Arm(*mia, true); // before the user comes
    EnterRoom(tour, "playground");
    tour.Until(
        [&] {
            // Mia may not have an avatar in the room yet, so ai is tested before it is asked for
            // its gun.
            auto ai = AiController::GetInstance()->GetAi(mia->id);
            return ai && ai->CurGetTPS();
        },
        "nobody sees the gun that Mia came with");
    TakeGun(tour);

    auto avatar = OwnPlayer();
    auto ai = AiController::GetInstance()->GetAi(mia->id);
    const Vector3 miasPlace(0.3f, 0, -11.2f);
    tour.Until(
        [&] {
            // She has to stand within 0.1 of her place and be idle. The user is set down by that
            // place and not by hers, and a walking Mia would be missed by the darts.
            return (ai->ThisNode().Position() - miasPlace).Length() < 0.1f &&
                   ai->curClipname == "idle";
        },
        "Mia doesn't get there");
    // This comes to (0.7, 0, -7.8): 3.4 in front of Mia and a little to the side. Her dart flies
    // along "0.3,0.05,1", so roughly towards the user.
    const Vector3 before = miasPlace + Vector3(0.4f, 0, 3.4f);
    PlayerController::GetInstance()->SetRolePosition(before);
    tour.Wait(0.3);
    Shoot(*mia, "0.3,0.05,1");
    tour.Wait(0.15);
    tour.Snap("mia-shoots");
    // Her gun is put away before the user shoots, and the others have to see that too.
    Arm(*mia, false);
    tour.Until([&] { return !ai->CurGetTPS(); }, "Mia's gun stays");
    // The finger stays down until after the laughing, so darts keep flying through the next
    // pictures.
    Touch::Down(Middle("propuse"));
    tour.Wait(0.12);
    tour.Snap("shoots");
    tour.Until([&] { return ai->curClipname == "tps_hit"; }, "nobody is hit");
    tour.Wait(0.4);
    tour.Snap("hits");
    tour.Wait(0.4);
    tour.Snap("laughs-too");
    Touch::Up();

    Vector3 from = Place();
    // Forwards, to the left and back, half a second each. Nothing makes up for the step to the
    // left, so the user doesn't end where they began, and the distance can be tested after all
    // three.
    for (Vector2 way : {Vector2(0, 200), Vector2(-200, 0), Vector2(0, -80)}) {
        HoldStick(way);
        tour.Wait(0.5);
        tour.Snap("walks");
        Touch::Up();
    }
    tour.Expect((Place() - from).Length() > 0.5f, "one can't walk with a gun");
    // The drags start from where the last one ended: 150 down, then 300 up, which goes 150 beyond
    // the start, then 100 back before the screen is turned.
    tour.Drag("Look", {0, -150});
    tour.Wait(0.2);
    tour.Snap("looks-down");
    tour.Drag("Look", {0, 300});
    tour.Wait(0.2);
    tour.Snap("looks-up");

    tour.Drag("Look", {0, -100});
    // The first tap turns the screen and the second turns it back, so the steps after it find the
    // buttons where they were.
    tour.Tap("xuanZhuan");
    tour.Wait(1);
    tour.Snap("upright");
    tour.Tap("xuanZhuan");
    tour.Wait(1);

    tour.Tap("propexit");
    tour.Expect(!avatar->CurGetTPS() && IsFree(), "the gun stays in the hand");
    tour.Wait(0.3);
    tour.Snap("put-away");
    tour.Expect(Node::FindInWorld("btn_ActionWheel")->IsActive(), "the wheel is gone");

    // Mia has no gun any more, so the hit is told directly and needs no aim. It names the user by
    // keyvalue and the weapon by its key in the table, where Arm sends the entry itself.
    Protos::MoxFpsHitSync hit;
    hit.Userid = mia->id;
    hit.Hitplayerid = avatar->keyvalue;
    hit.Args = DANGame::TPSWeaponConfig::danweaponconfig->begin()->first;
    mia->SetState("MoxWeaponHitUserSyncChange", hit);
    tour.Until([&] { return avatar->curClipname == "tps_hit"; }, "the user isn't hit");
    // Turns the view far to the side, so that the user's own avatar can be seen laughing.
    tour.Drag("Look", {550, 0});
    tour.Wait(0.3);
    tour.Snap("laughs");
    // The laugh has to be over before the next step moves the user to the crate.
    tour.Until([&] { return avatar->curClipname == "idle"; }, "the user can't stop laughing");
    TakeFromCrate(tour);
    // The crate's gun has been put away by now. This one stays in the hand, because SitDown needs
    // an armed user to show that sitting takes the gun away.
    TakeFromBag(tour);
    SitDown(tour);
    mia->Leave();

    Watcher::Dispatch(MoxEventType::ShowWeaponProp, nullptr); // as from the stand
    tour.Until([&] { return avatar->CurGetTPS(); }, "the gun can't be taken again");
    LeaveRoom(tour); // with the gun in hand
    // Leaving has to undo what the gun changed: the user is free to move, and the camera hangs
    // below a PlayerCamera again.
    tour.Expect(IsFree(), "the gun still holds the user");
    auto camera = CameraController::GetInstance()->GetCamera();
    tour.Expect(camera && camera->ThisNode().GetAbove<PlayerCamera>(), "the camera stays behind");
}
