/*
 * Runs the trigger, the magazine and the darts of a toy gun. While isfire is set, OnUpdate calls
 * FireDone once per pause, or asks for a reload when the magazine is empty. The user's own darts
 * go through Send, which bends the way and tells the room; those of others come in by
 * SyncCreateProjectile and are only made.
 */
#include "player/guns/ToyGun.h"

#include "assets/download/Fetch.h"
#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/physics/CharacterController.h"
#include "engine/templates/Template.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/guns/Projectile.h"
#include "player/guns/Spread.h"
#include "server/NetworkController.h"

// -- Into the hand ---------------------------------------------------------------------------------------------------

bool ToyGun::Wear(const Ref<Node>& model, const Ref<Node>& holder) {
    auto set = holder->Get<PlayerSet>();
    auto hand = set ? set->HandRightRoot() : nullptr;
    if (hand)
        model->SetParent(hand);
    // Made even without a hand, so that muzzleTransform is there for whoever aims by it. The
    // effect node hangs under the muzzle and moves along with it.
    muzzleTransform = Create<Node>("muzzle", model);
    effectnode = Create<Node>("effectnode", muzzleTransform);
    return bool(hand);
}

void ToyGun::ShowEffect(const std::string& name) {
    if (name.empty())
        return;
    auto came = [this](const Ref<Node>& effect) {
        if (!effect)
            return;
        Destroy(std::exchange(fireeffect, effect));
        effect->SetLocalPosition({});
        effect->SetLocalAngles({});
        effect->SetLocalScale(Vector3::One);
        effect->SetActive(false); // until the first shot
    };
    FetchCopy(name, DownType::Fx, {this, came}, effectnode);
}

// -- The trigger -----------------------------------------------------------------------------------------------------

void ToyGun::StopFire() {
    // fireTimer stays as it is, so letting go and pressing again does not shorten the pause.
    isfire = false;
    if (fireeffect)
        fireeffect->SetActive(false);
}

void ToyGun::OnUpdate() {
    if (!isfire || IsReloading || !engine::Camera::Main())
        return;
    if (hasbullet()) {
        if (Clock::Now() > fireTimer) {
            // Counted from now and not from the last fireTimer, so a slow frame is not followed by
            // shots that catch up. With a pause of 0.5, a shot at 10.02 allows the next one after
            // 10.52.
            fireTimer = Clock::Now() + pause;
            FireDone();
        }
    } else if (bulletcapacityexist()) {
        // Sent again in each frame while the trigger is held, until ReLoad(true) sets IsReloading.
        // With no reserve either, nothing happens.
        Watcher::Dispatch(MoxEventType::FpsReload);
    }
}

void ToyGun::Fill(float magazine, float reserve) {
    magazine_ = bulletamount = magazine;
    bulletamountsize = reserve;
}

void ToyGun::ReLoad(bool reload) {
    IsReloading = reload;
    if (reload)
        return;
    // Must come before bulletamount is filled, since it needs what was missing. With 12 of 30 left
    // it takes 18, and a reserve of 1000 becomes 982.
    bulletamountsize -= std::trunc(magazine_ - bulletamount);
    bulletamount = magazine_;
}

// -- Darts -----------------------------------------------------------------------------------------------------------

ToyGun::Dart ToyGun::Make(Vector3 direction) {
    auto node = engine::BuildTemplate("scene/fps/Projectile");
    node->SetPosition((muzzleTransform ? muzzleTransform : Ref<Node>(&ThisNode()))->Position());
    auto dart = node->Get<FPSEngine::Projectile>();
    dart->direction = direction;
    dart->speed = Speed();
    return dart;
}

ToyGun::Dart ToyGun::Send(Vector3 direction) {
    auto dart = Make(Spread(direction));
    auto player = OwnPlayer();
    if (auto body = player ? player->characterController() : nullptr)
        dart->shooterVelocity = body->Velocity();
    // Taken from the dart, after Spread, so that the others get the very way that it flies here.
    Vector3 way = dart->direction;
    NetworkController::GetInstance()->PushFpsFire(Format("{0},{1},{2}", way.x, way.y, way.z), "");
    return dart;
}

void ToyGun::SyncCreateProjectile(const std::string& dir) {
    // No Spread, as the sender has bent this way already, and no word to the room, or clients
    // would send the same shot back and forth.
    if (auto way = ReadShot(dir))
        Make(*way)->isSync = true;
}
