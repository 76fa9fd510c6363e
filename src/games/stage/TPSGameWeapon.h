// TPSGameWeapon: the toy gun in somebody's right hand: how fast it shoots, how many darts are in it, and every dart
// on its way. The others see the user's darts by their directions.
#pragma once

#include "core/module/ManagerBase.h"
#include "games/stage/TPSWeaponConfig.h"

namespace FPSEngine {
class Projectile;
}
namespace Mox_HL {
class MoxPoolManager;
}

namespace DANGame {

class DANAudioMananer;

class TPSGameWeapon final : public ManagerBase {
    DESCRIBED(TPSGameWeapon)

    static Ref<TPSGameWeapon> CreateTest(const Ref<Node>& model, const Ref<Node>& holder,
                                         const Shared<TPSWeaponData>& data);
    using ManagerBase::Init;
    void Init(const Shared<TPSWeaponData>& data, const Ref<Node>& model, const Ref<Node>& holder,
              bool isplayer);

    // -- The trigger -----------------------------------------------------------------------------------------
    void Fire() { isfire = true; }
    void StopFire();
    void OnFireEnd() {}
    void StartFire() { CreateProjectile(); } // the moment when it leaves the barrel
    void ReLoad(bool reload);                // begins, and is done
    bool GetIsReloading() const { return IsReloading; }
    bool hasbullet() const { return bulletamount > 0; }
    bool bulletcapacityexist() const { return bulletamountsize > 0; }

    // -- Darts ----------------------------------------------------------------------------------------------
    Ref<FPSEngine::Projectile> CreateProjectile();     // the user's: the room is told
    void SyncCreateProjectile(const std::string& dir); // "0.1,0,0.9": somebody else's
    void ShowEffect(const std::string& name);          // for the muzzle

    const Ref<Mox_HL::MoxPoolManager>& getpoolmain() const { return poolmain; }
    const Ref<DANAudioMananer>& getaudiomanager() const { return audiomanager; }
    const Ref<Node>& Muzzle() const { return muzzleTransform; }

    Shared<TPSWeaponData> weapondata;

protected:
    void OnAwake() override;
    void OnUpdate() override;
    void OnClear() override;

private:
    void WearWeaponNode(const Ref<Node>& model, const Ref<Node>& holder);
    void Fetch(const std::string& name, Ref<Node> TPSGameWeapon::* into);
    void FireDone();
    Ref<FPSEngine::Projectile> Make(Vector3 direction);

    Ref<Node> weaponmodel, muzzleTransform, effectnode, fireeffect;
    Ref<Node> bulletmodel, bulleteffect; // none until they are there
    Ref<Mox_HL::MoxPoolManager> poolmain;
    Ref<DANAudioMananer> audiomanager;
    float fireRate = 1;
    double fireTimer = 0; // no dart before that
    float bulletamount = 0, bulletamountsize = 0;
    bool IsReloading = false, isfire = false;
};

} // namespace DANGame
