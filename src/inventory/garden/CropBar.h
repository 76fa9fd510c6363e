// CropBar: the icon over a bed at home: what it needs next. A tap does it, for who stands there; others see it from afar.
#pragma once

#include "editor/tools/FollowBar.h"

enum class planttooltype { nullland, water, worm, reap }; // nullland: nothing grows there

class CropBar final : public FollowBar {
    DESCRIBED(CropBar)

    static Ref<CropBar> Make(const Ref<Node>& land, const Ref<Node>& parent,
                             const Callback<>& tapped);
    void InitPlant(planttooltype type);
    void SetReachable(bool isReachable);

private:
    void OnTap() { tapped_(); }

    Ref<Node> plantimg, droopimg, wormimg, haverstimg;
    Callback<> tapped_;
};
