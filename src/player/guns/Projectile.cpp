/*
 * Flies one dart in a straight line, a ray per frame, until it hits something, has gone too far or
 * has lasted too long. SetModel may dress it in a gun's looks, FirstRun fixes its velocity, and
 * PerFrame moves it and passes a hit to Hit. End returns the borrowed looks to the gun's pool and
 * destroys the dart.
 */
#include "player/guns/Projectile.h"

#include "engine/physics/RigidBody.h"
#include "player/DelayDestory.h"
#include "player/guns/MoxPoolManager.h"
#include "player/guns/TPSGameWeapon.h"
#include "player/others/Ai.h"
#include "player/playing/DANAudioMananer.h"
#include "server/NetworkController.h"

#include <algorithm>

namespace FPSEngine {

DESCRIBE(Projectile, Behaviour,
         FIELDS(speed, lifeTime, penetrationStrenght, destroyOnImpact, useSourceVelocity,
                decallifeTime, bulletdefault))

void Projectile::SetModel(const Ref<DANGame::TPSGameWeapon>& weapon, const Ref<Node>& model,
                          const Ref<Node>& decal) {
    isSync = false;
    mweapon = weapon; // first, as it counts even before its looks have come
    // Without a model the dart keeps its default looks and its own range.
    if (!model)
        return;
    penetrationStrenght = weapon->weapondata->Range();
    showmodel = model;
    decalmodel = decal;
    if (bulletdefault)
        bulletdefault->SetActive(false);
    for (const auto& part : {model, decal}) {
        if (!part)
            continue;
        part->SetParent(&ThisNode());
        part->SetLocalPosition({});
        part->SetLocalAngles({});
    }
    // Hidden until Hit sets it down as the mark.
    if (decal)
        decal->SetActive(false);
}

void Projectile::FirstRun() {
    previousPosition = ThisNode().Position();
    if (direction.LengthSquared() > 0)
        ThisNode().SetRotation(Quaternion::LookAlong(direction));
    // Fixed here, so later changes to direction or speed have no effect. The length of direction
    // counts too: 2 would double the speed.
    velocity = direction * speed + (useSourceVelocity ? shooterVelocity : Vector3());
}

// In steps as long as the frames, so that no wall is too thin for it.
void Projectile::PerFrame() {
    if (isOver_)
        return;
    float time = Clock::FrameTime();
    Vector3 from = ThisNode().Position(), way = velocity * time;
    // With the defaults and a shooter standing still, 100 units at 50 a second are used up after
    // about 2 seconds, well before lifeTime.
    if ((from - previousPosition).Length() > penetrationStrenght || (flown_ += time) > lifeTime)
        return End();
    // The user's own dart doesn't meet the user.
    int layers = engine::Physics::RayLayers & ~engine::Layers::Mask({"bullet"});
    if (!isSync)
        layers &= ~engine::Layers::Mask({"player"});
    if (way.LengthSquared() > 0)
        if (auto hit = engine::Physics::CastRay(from, way.Normalised(), way.Length(), layers,
                                                engine::Triggers::Skip))
            return Hit(*hit);
    ThisNode().SetPosition(from + way);
}

void Projectile::Hit(const engine::PhysicsHit& hit) {
    auto ai = hit.collider->ThisNode().GetAbove<Ai>();
    // Only the user's own dart counts, and only on somebody idle. Anybody else still stops it, but
    // nothing is reported.
    if (!isSync && mweapon && ai && ai->curClipname == "idle") {
        ai->BeHitByBullet(mweapon->weapondata);
        NetworkController::GetInstance()->PushFpsHit(ai->AiUserId, mweapon->weapondata->gun_id);
    }
    constexpr float Push = 0.1f; // the dart's weight, more or less
    if (auto body = hit.Body())
        body->AddForceAt(velocity * Push, hit.point, engine::ForceMode::Impulse);
    ThisNode().SetPosition(hit.point);
    if (auto mark = std::exchange(decalmodel, {})) {
        if (mweapon)
            mweapon->getaudiomanager()->PlayClip(mweapon->weapondata->target_sound);
        // Let go of the dart, or the mark would be destroyed with it in End.
        mark->SetParent(nullptr);
        mark->SetPosition(hit.point);
        mark->SetRotation(Quaternion::LookAlong(hit.normal));
        mark->SetActive(true);
        mark->Add<DelayDestory>()->StartDelayDestory(decallifeTime);
    }
    if (destroyOnImpact)
        End();
    else
        velocity = {};
}

void Projectile::End() {
    isOver_ = true;
    // Before the node is destroyed, since the model hangs on it and the pool moves it to its own.
    if (showmodel && mweapon)
        mweapon->getpoolmain()->RecoverGameObject(showmodel, false);
    Destroy(&ThisNode());
}

} // namespace FPSEngine
