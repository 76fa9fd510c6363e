// LocationManager: where the user is, and how far others are away.
#pragma once

#include "core/Singleton.h"

class LocationManager final : public Singleton<LocationManager> {
    DESCRIBED(LocationManager)

    void UpdateGPSMsg(); // takes the device's last known place
};
