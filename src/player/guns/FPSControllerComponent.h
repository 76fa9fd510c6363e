// FPSControllerComponent: a thing in a room that people can take as a toy gun. It stays where it is; whoever takes it has a
// copy in the hand.
#pragma once

#include "components/framework/ComponentUniBase.h"
#include "player/guns/FPSWeaponComponentData.h"

namespace ObjComponentConfig {

class FPSControllerSaveData final : public ComponentData {
    DESCRIBED(FPSControllerSaveData)

    Shared<FpsVector> holdGunTransform; // in the hand
    Shared<FpsVector> muzzleTransform;  // on it
    Text fxName, fxDesc, fxIcon;        // the second one is the effect there
    int shootingMode = 0;               // 0: on and on, 1: three at once, else one for each press
    int shootingRate = 0;               // pulls a second
    int shootingDensity = 0;            // darts a pull
    float shootingDamage = 0;
    int shootingCapacity = 0; // of the magazine
    int totalCapacity = 0;
    float launcherSpeed = 0;
    Text prefab;
};

} // namespace ObjComponentConfig

class FPSControllerComponent final
    : public ComponentUniBase<ObjComponentConfig::FPSControllerSaveData> {
    DESCRIBED(FPSControllerComponent)

    void Play() override; // the user takes it
    void RefreshClick();  // the next tap does so again
    float Pause() const;  // seconds between two pulls
    float Speed() const;  // of its darts
};
