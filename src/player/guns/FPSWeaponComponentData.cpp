/*
 * Describes the settings of a placed gun by the names of their fields, and puts a node at a stored
 * pose relative to its parent.
 */
#include "player/guns/FPSWeaponComponentData.h"

namespace ObjComponentConfig {

DESCRIBE(FpsVector, Record, FIELDS(pos, rot, scale))
DESCRIBE(FPSWeaponComponentData, ComponentData,
         FIELDS(holdGunTransform, muzzleTransform, effectTransform, fxName, fxDesc, fxIcon,
                shootingMode, shootingRate, shootingDensity, shootingDamage, shootingCapacity,
                totalCapacity, launcherSpeed, prefab))

void FpsVector::Place(Node& node, bool isScaled) const {
    node.SetLocalPosition(pos);
    node.SetLocalAngles(rot);
    // Without isScaled the node keeps the scale it has.
    if (isScaled)
        node.SetLocalScale(scale);
}

} // namespace ObjComponentConfig
