/*
 * Makes a toy gun out of saved settings and shoots with it. CreateTest puts the weapon on the
 * model, Init copies the numbers, fills the magazine and places the parts, and FireDone sends the
 * darts of one pull. The settings are bounded once, in the constructor of FPSWeaponData, and the
 * weapon works with those values from then on.
 */
#include "player/guns/FPSGameWeapon.h"

#include "core/events/Watcher.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "player/Belongings.h"
#include "player/PlayerController.h"
#include "player/guns/Spread.h"

#include <algorithm>

namespace FPSGame {

DESCRIBE(FPSWeaponData, Record,
         FIELDS(fpsdata, name, desc, icon, prefab, atktype, attack, atkspeed, atkdensity,
                bulletspeed, bulletnum, bulletcapacity, shakesize, weight))
DESCRIBE(FPSGameWeapon, ManagerBase)

using ObjComponentConfig::FPSWeaponComponentData;

// Any user may have written them.
FPSWeaponData::FPSWeaponData(const Shared<FPSWeaponComponentData>& settings) : fpsdata(settings) {
    // Without settings the fields keep their defaults, and Init leaves out WearWeaponNode.
    if (!settings)
        return;
    constexpr int Fastest = 20, Most = 20;
    prefab = settings->prefab;
    atktype = settings->shootingMode;
    attack = settings->shootingDamage;
    atkspeed = std::clamp(settings->shootingRate, 0, Fastest);
    // FireDone sends this many darts in one go, so the bound also limits its loop: 500 become 20,
    // and -3 become 0.
    atkdensity = std::clamp(settings->shootingDensity, 0, Most);
    bulletspeed = std::clamp(settings->launcherSpeed, 0.f, 200.f);
    bulletnum = std::max(settings->shootingCapacity, 0);
    bulletcapacity = std::max(settings->shootingCapacity, 0);
}

// -- Into the hand ---------------------------------------------------------------------------------------------------

Ref<FPSGameWeapon> FPSGameWeapon::CreateTest(const Ref<Node>& model,
                                             const Shared<FPSWeaponComponentData>& settings) {
    auto weapon = model->Add<FPSGameWeapon>();
    weapon->Init(Create<FPSWeaponData>(settings), model, &OwnPlayer()->ThisNode(), true);
    // Sent after Init, so that listeners get a gun that is filled and in place.
    Watcher::Dispatch(MoxEventType::ApplyFpsWeapon, weapon);
    return weapon;
}

void FPSGameWeapon::Init(const Shared<FPSWeaponData>& data, const Ref<Node>& model,
                         const Ref<Node>& player, bool) {
    // Comes first, as WearWeaponNode reads the settings through weapondata.
    weapondata = data;
    pause = 1 / data->atkspeed; // by 0: until the move of the shot is over
    Fill(data->bulletnum, float(data->bulletcapacity));
    if (data->fpsdata)
        WearWeaponNode(model, player);
    Init();
}

void FPSGameWeapon::WearWeaponNode(const Ref<Node>& model, const Ref<Node>& player) {
    const auto& settings = *weapondata->fpsdata;
    Wear(model, player);
    // Used after Wear, so that the settings have the last word on where the gun, its muzzle and
    // its effect are. A place that was not saved leaves its node as it is.
    auto place = [](const Shared<ObjComponentConfig::FpsVector>& at, const Ref<Node>& node) {
        if (at)
            at->Place(*node);
    };
    place(settings.holdGunTransform, model);
    place(settings.muzzleTransform, muzzleTransform);
    place(settings.effectTransform, effectnode);
    Belongings::Keep(model);
    ShowEffect(settings.fxName);
}

// The weapon sits on the model's own node, so the whole gun goes with it and not just this
// component.
void FPSGameWeapon::OnClear() { Destroy(&ThisNode()); }

void FPSGameWeapon::FireDone() {
    constexpr float Range = 100;
    Vector3 muzzle = muzzleTransform ? muzzleTransform->Position() : ThisNode().Position();
    auto target = AimedAt(muzzle, Range, CrossBeforeEyes);
    // The way starts at the muzzle, as the darts do, and not at the eyes: from (0, 1, 0) to a
    // target at (0, 1, 10) it is (0, 0, 1). With nothing in range they go where the camera looks.
    Vector3 way =
        target ? (*target - muzzle).Normalised() : engine::Camera::Main()->ThisNode().Forward();
    for (int i = 0; i < weapondata->atkdensity; ++i)
        Send(way);
    if (weapondata->atktype == 1)
        isfire = false;
    // One for the pull, however many darts it sent: with an atkdensity of 5, five leave and
    // bulletamount falls by 1. It is counted before the event, so listeners find the new number.
    --bulletamount;
    Watcher::Dispatch(MoxEventType::FpsWeaponFire, weapondata);
    if (fireeffect)
        fireeffect->SetActive(true);
}

} // namespace FPSGame
