// CropFarmClick: the icon over a plot of a farm: what can be done there, and how far it is.
#pragma once

#include "components/icons/ScreenIcon.h"

namespace engine {
class TimeRing;
}

class CropFarmClick final : public ScreenIcon {
    DESCRIBED(CropFarmClick)

    // Guarded: it is ripe, but not yet for this user.
    enum class Offer { Nothing, Sow, Grow, Pick, Guarded };

    static Ref<CropFarmClick> Init(const std::string& uiName, const Ref<Node>& plot,
                                   const Callback<>& tapped,
                                   const Ref<Node>& parent); // none without a place on the screen
    void Show(Offer offer, bool isNear);
    void PrograssFunc(float progress); // of what it waits for

private:
    std::optional<Vector3> Place() const override;
    void OnTap() override { FingerEvent(); }

    Ref<Node> Sow, Grow, Pick, Guarded;
    Ref<engine::TimeRing> GrowRing, GuardedRing;
    Ref<Node> m_iconGame; // over which it floats
    Callback<> FingerEvent;
};
