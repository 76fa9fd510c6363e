// TPSGameWeapon: a toy gun of the designers' table, with its own darts and sounds. A shot begins with a move of the arms,
// which says when the dart leaves the barrel.
#pragma once

#include "player/guns/TPSWeaponConfig.h"
#include "player/guns/ToyGun.h"

namespace Mox_HL {
class MoxPoolManager;
}

namespace DANGame {

class DANAudioMananer;

class TPSGameWeapon final : public ToyGun {
    DESCRIBED(TPSGameWeapon)

    static Ref<TPSGameWeapon> CreateTest(const Ref<Node>& model, const Ref<Node>& holder,
                                         const Shared<TPSWeaponData>& data);
    using ManagerBase::Init;
    void Init(const Shared<TPSWeaponData>& data, const Ref<Node>& model, const Ref<Node>& holder,
              bool isplayer);

    void StartFire() { CreateProjectile(); } // the shot goes at once
    Dart CreateProjectile();

    const Ref<Mox_HL::MoxPoolManager>& getpoolmain() const { return poolmain; }
    const Ref<DANAudioMananer>& getaudiomanager() const { return audiomanager; }

    Shared<TPSWeaponData> weapondata;

protected:
    void OnAwake() override;
    void OnClear() override;
    void FireDone() override;
    Dart Make(Vector3 direction) override;
    float Speed() const override { return weapondata->Speed(); }

private:
    void WearWeaponNode(const Ref<Node>& model, const Ref<Node>& holder);
    void Fetch(const std::string& name, Ref<Node> TPSGameWeapon::* into);

    Ref<Node> bulletmodel, bulleteffect; // none until they are there
    Ref<Mox_HL::MoxPoolManager> poolmain;
    Ref<DANAudioMananer> audiomanager;
};

} // namespace DANGame
