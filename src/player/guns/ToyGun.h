// ToyGun: what all toy guns share that avatars hold: the trigger, what is in them, how fast they shoot, and their darts on
// the way. The others see the user's darts by their directions.
// Not in use yet: Muzzle.
#pragma once

#include "core/module/ManagerBase.h"

namespace FPSEngine {
class Projectile;
}

class ToyGun : public ManagerBase {
public:
    void Fire() { isfire = true; }
    void StopFire();
    void ReLoad(bool reload); // begins, and is done
    bool GetIsReloading() const { return IsReloading; }
    bool hasbullet() const { return bulletamount > 0; }
    bool bulletcapacityexist() const { return bulletamountsize > 0; }

    void SyncCreateProjectile(const std::string& dir); // "0.1,0,0.9": somebody else's
    void ShowEffect(const std::string& name);          // for the muzzle
    const Ref<Node>& Muzzle() const { return muzzleTransform; }

protected:
    using Dart = Ref<FPSEngine::Projectile>;

    void OnUpdate() override;
    virtual void FireDone() = 0; // it has gone off
    virtual Dart Make(Vector3 direction);
    virtual float Speed() const = 0; // of its darts
    Dart Send(Vector3 direction);    // the user's: the room is told

    void Fill(float magazine, float reserve);
    // Into the right hand, where nobody runs into it. False without one.
    bool Wear(const Ref<Node>& model, const Ref<Node>& holder);

    Ref<Node> muzzleTransform, effectnode, fireeffect;
    float pause = 1;      // seconds between two shots
    double fireTimer = 0; // no shot before that
    float bulletamount = 0, bulletamountsize = 0;
    bool IsReloading = false, isfire = false;

private:
    float magazine_ = 0;
};
