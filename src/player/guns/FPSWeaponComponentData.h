// FPSWeaponComponentData: how a gun that lies in a room is held, and how it shoots.
#pragma once

#include "components/framework/ComponentData.h"

namespace ObjComponentConfig {

class FpsVector final : public Record {
    DESCRIBED(FpsVector)

    Vector3 pos, rot, scale = Vector3::One;
    void Place(Node& node, bool isScaled = true) const;
};

class FPSWeaponComponentData final : public ComponentData {
    DESCRIBED(FPSWeaponComponentData)

    Shared<FpsVector> holdGunTransform = Create<FpsVector>(); // in the hand
    Shared<FpsVector> muzzleTransform = Create<FpsVector>();  // on the gun
    Shared<FpsVector> effectTransform = Create<FpsVector>();  // at the muzzle
    Text fxName, fxDesc, fxIcon;                              // the effect there
    int shootingMode = 0;                                     // 1: once for each press
    int shootingRate = 0;                                     // shots a second
    int shootingDensity = 0;                                  // darts a shot
    float shootingDamage = 0;
    int shootingCapacity = 0; // of the magazine
    int totalCapacity = 0;
    float launcherSpeed = 0;
    Text prefab; // its looks
};

} // namespace ObjComponentConfig
