/*
 * Takes hold of the user's avatar on touch, pulls it to the start of the path, lets it jump and
 * has TweenMove carry it to the end. isTaken_ spans the whole flight: TriggerGObj sets it, and
 * OnFlyEnd clears it and gives control back, whether the flight arrived or was cut short.
 */
#include "components/motion/FlyPathComponent.h"

#include "components/CLoadComponent.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"

DESCRIBE(FlyPathComponent, GameObjComponent)

namespace ObjComponentConfig {
DESCRIBE(FlyPathComponentData, ComponentData,
         FIELDS(startpos, startrot, endpos, endrot, flyspeed, power))
}

using ObjComponentConfig::FlyPathComponentData;

Vector3 FlyPathComponent::Place(const Text& offset) const {
    // The offset is added in world axes, without the object's rotation: "1,0,3" at (10,0,5) gives
    // (11,0,8). Text that can't be parsed counts as no offset.
    return ThisNode().Position() + Vector3::Parse(offset).value_or(Vector3());
}

void FlyPathComponent::TriggerGObj(const Ref<Node>&, const Ref<Collider>&) {
    auto player = OwnPlayer();
    if (!player || isTaken_ || CLoadComponent::GetInstance()->HasJoystick())
        return;
    auto settings = mdata<FlyPathComponentData>();
    // The obstacle race has an avatar of its own kind, which flies by itself.
    if (&player->GetType() == &Player::StaticType()) {
        Watcher::Dispatch(MessageTypes::movehandleholdup);
        PlayerController::GetInstance()->Take({this, &FlyPathComponent::OnFlyEnd});
        // After Take, since an earlier holder that lets go, such as another path in OnFlyEnd,
        // switches the character controller on again.
        PlayerController::GetInstance()->EnableCharacterController(false);
        isTaken_ = true;
        pull_ = engine::MoveTo(&player->ThisNode(), Place(settings->startpos), 0.15f);
        pull_.OnComplete({this, &FlyPathComponent::Fly});
    }
    player->TriggerGameComponent(MoxEventType::GameComponentTrigger::TriggerFlyPath, settings);
}

void FlyPathComponent::Fly() {
    auto player = OwnPlayer();
    auto settings = mdata<FlyPathComponentData>();
    // One of the two may be 0, but not both. Written as !(sum > 0), the test also stops a value
    // that is no number.
    float speed = engine::ToFloat(settings->flyspeed), power = engine::ToFloat(settings->power);
    // At that speed it would never arrive.
    if (!player || speed < 0 || power < 0 || !(speed + power > 0))
        return OnFlyEnd();
    player->Jump();
    tweenmove.emplace(&player->ThisNode(), true);
    tweenmove->StartTween(Place(settings->endpos), speed, power,
                          {this, &FlyPathComponent::OnFlyEnd});
}

void FlyPathComponent::PerFrame() {
    // OnFlyEnd is a callback of tweenmove itself, so it leaves the object alone; it is dropped
    // below, once the loop has returned.
    if (tweenmove && isTaken_)
        tweenmove->TweenLoop();
    if (!isTaken_)
        tweenmove.reset();
}

void FlyPathComponent::OnFlyEnd() {
    // The flag is cleared first, so a second call, such as from Disabled after OnClear, does
    // nothing.
    if (!std::exchange(isTaken_, false))
        return;
    // Otherwise a pull still under way could complete and start Fly after control was given back.
    pull_.Kill();
    PlayerController::GetInstance()->GiveBack({this, &FlyPathComponent::OnFlyEnd});
    PlayerController::GetInstance()->EnableCharacterController(true);
    if (auto player = OwnPlayer())
        player->ClearAllForce(); // the jump that began the flight would still lift the avatar
}
