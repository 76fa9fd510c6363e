// FPSGameWeapon: a toy gun by the settings of one that lies in a room: its own magazine, pace and spread.
#pragma once

#include "core/module/ManagerBase.h"
#include "games/shooter/FPSWeaponComponentData.h"

namespace FPSEngine {
class Projectile;
}

namespace FPSGame {

class FPSWeaponData final : public Record {
    DESCRIBED(FPSWeaponData)
    FPSWeaponData() = default;
    explicit FPSWeaponData(const Shared<ObjComponentConfig::FPSWeaponComponentData>& settings);

    Shared<ObjComponentConfig::FPSWeaponComponentData> fpsdata;
    Text name, desc, icon, prefab;
    int atktype = 0; // 1: one shot for each press
    float attack = 1;
    float atkspeed = 1; // shots a second
    int atkdensity = 1; // darts a shot
    float bulletspeed = 6;
    float bulletnum = 6;    // in the magazine
    int bulletcapacity = 0; // beside it
    float shakesize = 1, weight = 5;
};

class FPSGameWeapon final : public ManagerBase {
    DESCRIBED(FPSGameWeapon)

    // For the user, whose controller hears of it.
    static Ref<FPSGameWeapon>
    CreateTest(const Ref<Node>& model,
               const Shared<ObjComponentConfig::FPSWeaponComponentData>& settings);
    using ManagerBase::Init;
    void Init(const Shared<FPSWeaponData>& data, const Ref<Node>& model, const Ref<Node>& player,
              bool isplayer);

    void Fire() { isfire = true; }
    void StopFire();
    void OnFireEnd() { fireTimer = 0; } // the move of a shot is over
    void ReLoad(bool reload);           // begins, and is done
    bool GetIsReloading() const { return IsReloading; }
    bool hasbullet() const { return bulletamount > 0; }
    bool bulletcapacityexist() const { return bulletamountsize > 0; }
    void SyncCreateProjectile(const std::string& dir); // "1,0,0": somebody else's

    Shared<FPSWeaponData> weapondata;

protected:
    void OnUpdate() override;
    void OnClear() override;

private:
    void WearWeaponNode(const Ref<Node>& model, const Ref<Node>& player);
    void ShowEffect(const std::string& name);
    void FireDone();
    void CreateProjectile();
    Ref<FPSEngine::Projectile> Make(Vector3 direction);

    Ref<Node> muzzleTransform, effectnode, fireeffect;
    float fireRate = 1;
    double fireTimer = 0; // no shot before that
    float bulletamount = 0, bulletamountsize = 0;
    bool IsReloading = false, isfire = false;
};

} // namespace FPSGame
