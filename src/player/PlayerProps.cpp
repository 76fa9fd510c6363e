// What the user's avatar holds, wears and turns into, and how it takes hits, traps and the like. The room is told.
#include "components/courses/TrapComponent.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "engine/animation/Animator.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/CameraController.h"
#include "player/Player.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/actions/AniController.h"
#include "player/guns/DANTPSPlayerController.h"
#include "player/guns/DANTpsPlayer.h"
#include "player/guns/FPSGameWeapon.h"
#include "player/guns/FpsPlayerController.h"
#include "player/guns/TPSWeaponConfig.h"
#include "player/others/FreePlace.h"
#include "proto/clients.pb.h"
#include "room/PlayerSync.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"

using DANGame::TPSWeaponConfig, DANGame::TPSWeaponData;

// -- Disguises ---------------------------------------------------------------------------------------------------

void Player::PlayerShapeShift(bool on, const std::string& shapekey) {
    shapeshift = on;
    on ? ShapeShift(shapekey) : ResumeShape();
    if (on) // each client takes the thing nearest to this place, so it is told first
        PlayerSync::Instance()->SyncPushOnce();
    NetworkController::GetInstance()->PushShapeShift(0, on ? "1" : "0");
}

// -- In its hands ------------------------------------------------------------------------------------------------

Ref<Node> Player::SetGobjToNode(const std::string& key, const std::string& text) {
    // A text that can't be read, a key already in use or a node that the avatar lacks leaves
    // `bone` null, so nothing is hung, the room hears nothing and null comes back. To put
    // something else under a key, call ClearNodeGobj first.
    auto place = HoldPlace::Read(text);
    auto bone = place && !nodegobjdic.contains(key) ? ThisNode().FindDeep(place->node) : nullptr;
    auto thing = bone ? Hang(key, bone, *place) : nullptr;
    if (thing)
        NetworkController::GetInstance()->PushSetNodeGobj(key, place->node, place->Write(), "1");
    return thing;
}

void Player::ClearNodeGobj(const std::string& key) {
    if (!nodegobjdic.contains(key))
        return;
    // The base class takes the thing away; without `RoleBase::` this would call itself without
    // end.
    RoleBase::ClearNodeGobj(key);
    NetworkController::GetInstance()->PushSetNodeGobj(key, "", "", "0");
}

// For something else that is to steer the avatar: ends whatever it does.
void Player::FreeHands() {
    PlayerController::GetInstance()->IsContorl = false;
    BagToolCtr::GetInstance()->FreeHand();
    if (auto hands = ThisNode().Get<PlayerSet>())
        hands->ClearHold();
    EndClip();
}

// Takes over the model: if a TPS gun is worn already or the data is missing, the model is
// destroyed, so a caller can't go on using it.
void Player::PlayTPS(const Ref<Node>& weaponmodel, const Shared<TPSWeaponData>& data) {
    if (gettps || !data || !weaponmodel)
        return Destroy(weaponmodel);
    FreeHands();
    TakeGun(Create<DANGame::DANTpsPlayer>(Ref<Player>(this), nullptr), weaponmodel, data);
    // Kept as text because TellGun runs again at each RoomJoinOK, after this call has returned.
    toldGun_ = engine::ToJson(data).Write();
    TellGun();
    Watcher::On(MessageTypes::RoomJoinOK, {this, &Player::TellGun});
}

void Player::PlayFPS(const Ref<Node>& weaponmodel,
                     const Shared<ObjComponentConfig::FPSWeaponComponentData>& data) {
    if (getfps || !data || !weaponmodel)
        return Destroy(weaponmodel);
    FreeHands();
    // Must be set before TellGun, which picks the message by this flag. With it unset, this gun
    // would go out through PushWearTps.
    getfps = true;
    fpsplayercontroller = ThisNode().Add<FPSGame::FpsPlayerController>();
    FPSGame::FPSGameWeapon::CreateTest(weaponmodel, data);
    toldGun_ = engine::ToJson(data).Write();
    TellGun();
    Watcher::On(MessageTypes::RoomJoinOK, {this, &Player::TellGun});
}

// Called again when the user is new to the room after a long time without a link.
void Player::TellGun() {
    auto network = NetworkController::GetInstance();
    getfps ? network->PushWearFps(toldGun_, 1, "") : network->PushWearTps(toldGun_, 1, "");
}

void Player::ExitTPS() {
    if (gettps)
        PutGunAway();
}
void Player::ExitFPS() {
    if (getfps)
        PutGunAway();
}
// Serves both kinds, so it sends both messages, with no data and a 0 where TellGun sends a 1. The
// listener goes first: `toldGun_` keeps its text, and a later RoomJoinOK would tell the room of a
// gun that is gone.
void Player::PutGunAway() {
    Watcher::Off(MessageTypes::RoomJoinOK, {this, &Player::TellGun});
    DropGuns();
    EndClip(); // the gun's moves are gone
    NetworkController::GetInstance()->PushWearFps("", 0, "");
    NetworkController::GetInstance()->PushWearTps("", 0, "");
}

// -- Hits --------------------------------------------------------------------------------------------------------

void Player::SyncBeHitByBullet(const Protos::MoxFpsHitSync& hit) {
    if (const auto* gun = TPSWeaponConfig::danweaponconfig->Get(hit.Args))
        BeHitByBullet(*gun);
}

// With a TPS gun in hand, its controller shows the hit. Otherwise the avatar plays the clip named
// by `target_action`, and IDelayIdle stands it up again.
void Player::BeHitByBullet(const Shared<TPSWeaponData>& gun) {
    if (!gun)
        return;
    if (gettps)
        return tpsplayercontroller->BeHit();
    // Only who stands shows the hit: afterwards the avatar stands, whatever it did before.
    auto stands = [this] {
        return curClipname == "idle" && HasBody() && !basketBallBinderComponent;
    };
    if (!stands())
        return;
    // May run after this method has returned, so it holds copies of `stands` and the rest;
    // references to locals would dangle.
    auto fall = [=, this](const Shared<engine::Clip>& clip) {
        if (!clip || !stands()) // it may have walked on while the clip loaded
            return;
        PlayReserved(clip);
        StartRoutine(IDelayIdle(clip->name));
    };
    AniController::GetInstance()->GetAinRes(gun->target_action, {this, fall});
}

// `hit` is taken by value, as the coroutine outlives the call that started it. After 1.5 seconds
// the avatar stands up only if that clip is still the current one, so a walk begun in the meantime
// goes on.
Routine Player::IDelayIdle(std::string hit) {
    co_await Seconds(1.5f);
    if (curClipname == hit)
        ToStandAni();
}

// -- What it touches in a game --------------------------------------------------------------------------------------

void Player::TriggerGameComponent(Trigger trigger,
                                  const Shared<ObjComponentConfig::ComponentData>& data) {
    Log::Info(Format("the avatar touches {0}", EnumName(trigger)));
    if (trigger == Trigger::TriggerTrap) {
        auto trap = data.As<ObjComponentConfig::TrapComponentData>();
        // Only trap data whose `curtrigger` is off holds the trap back; data of another type lets
        // it spring.
        if (!trap || trap->curtrigger)
            TriggerTrap();
    }
    Mox_HL::HEventMain::Send(Mox_HL::EventType::TriggerComponent, trigger, data);
}

void Player::TriggerRevivePoint(const Ref<Behaviour>& component) {
    curRevivePointComponent = component;
    Watcher::Dispatch(MessageTypes::RevivePointEvent);
}

// Goes back to the first child of "pointnode" below the last revive point, or to the room's birth
// place if there is none.
void Player::TriggerTrap() {
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    ClearAllForce();
    Ref<Node> place;
    if (curRevivePointComponent) {
        auto points = curRevivePointComponent->ThisNode().Find("pointnode");
        place = points && points->ChildCount() > 0 ? points->Child(0) : nullptr;
    }
    // Worked out before the birth place fills `place`. A point with a child gives true, and so
    // does no point at all; a point without a child gives false, and then the avatar is moved, but
    // neither the camera turn nor OnPlayerRevive follows.
    bool isRevived = place || !curRevivePointComponent;
    if (!place)
        place = RoomSync::GetInstance()->GetAiBornPosition();
    if (place) {
        PlayerController::GetInstance()->SetRolePosition(place); // also turns it like that place
        // The order counts: the first call gives the direction, this one the final spot. Swapped,
        // the avatar would end on `place` itself rather than on what FreePlace gives for it.
        PlayerController::GetInstance()->SetRolePosition(FreePlace::At(place->Position()));
    }
    if (!isRevived)
        return;
    if (auto camera = CameraController::GetInstance()->GetPlayerCamera())
        camera->ReversalRotate();
    Mox_HL::HEventMain::EventTrigger(Mox_HL::EventType::OnPlayerRevive);
}
