// CropFarmComponent: a farm that stands in a room.
#pragma once

class CropFarmComponent final : public Behaviour {
    DESCRIBED(CropFarmComponent)

    static void RevertInfo(bool isFarmScene); // asks for what grows in those of the scene
};
