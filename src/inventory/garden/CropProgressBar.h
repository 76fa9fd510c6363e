// CropProgressBar: how far a plant of a bed at home is, over the plant.
#pragma once

#include "inventory/garden/HealthBar.h"

class LandObject;

class CropProgressBar final : public HealthBar {
    DESCRIBED(CropProgressBar)

    static Ref<CropProgressBar> Make(const Ref<LandObject>& land, const Ref<Node>& plant,
                                     const Ref<Node>& parent);

protected:
    void Enabled() override { StartRoutine(IGrowLoop()); }

private:
    void Refresh();
    Routine IGrowLoop();

    Ref<LandObject> land;
};
