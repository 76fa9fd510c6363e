// SizeFitter: gives its node the size that its text, picture or layout wishes for.
#pragma once

#include "engine/base/Enum.h"
#include "engine/layout/Measured.h"
#include "engine/scene/Behaviour.h"

namespace engine {

ENUM(Fit, Free, Least, Preferred) // Free: the size is somebody else's business

class SizeFitter final : public Behaviour {
    DESCRIBED(SizeFitter)
    SizeFitter();

    Fit Width() const { return width_; }
    Fit Height() const { return height_; }
    void SetWidth(Fit fit);
    void SetHeight(Fit fit);

    void Apply(Axis axis); // for Layout.cpp

protected:
    void FieldsChanged() override { Mark(); }
    void Enabled() override;
    void Disabled() override;

private:
    void Mark();

    Fit width_ = Fit::Free, height_ = Fit::Free;
};

} // namespace engine
