// Dots: three dots that take turns, while something is on its way.
#pragma once

#include "engine/layout/Measured.h"
#include "engine/ui/Visual.h"

namespace engine {

class Dots final : public Visual, public Measured {
    DESCRIBED(Dots)
    Dots();

    SizeWish Wish(Axis axis) const override;

protected:
    void Enabled() override;
    void PerFrame() override;
    void Draw(Paint& paint) override;

private:
    int step_ = 0;
    double started_ = 0;
};

} // namespace engine
