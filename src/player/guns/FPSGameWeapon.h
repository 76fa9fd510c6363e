// FPSGameWeapon: a toy gun by the settings of one that lies in a room: its own magazine, pace and spread.
#pragma once

#include "player/guns/FPSWeaponComponentData.h"
#include "player/guns/ToyGun.h"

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

class FPSGameWeapon final : public ToyGun {
    DESCRIBED(FPSGameWeapon)

    // For the user, whose controller hears of it.
    static Ref<FPSGameWeapon> CreateTest(
        const Ref<Node>& model, const Shared<ObjComponentConfig::FPSWeaponComponentData>& settings);
    using ManagerBase::Init;
    void Init(const Shared<FPSWeaponData>& data, const Ref<Node>& model, const Ref<Node>& player,
              bool isplayer);

    void OnFireEnd() { fireTimer = 0; } // the move of a shot is over

    Shared<FPSWeaponData> weapondata;

protected:
    void OnClear() override;
    void FireDone() override;
    float Speed() const override { return weapondata->bulletspeed; }

private:
    void WearWeaponNode(const Ref<Node>& model, const Ref<Node>& player);
};

} // namespace FPSGame
