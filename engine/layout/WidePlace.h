// WidePlace: gives its node another place while the screen is wider than high. Templates write it as
// the word `wide`.
#pragma once

#include "engine/layout/SizeFitter.h"
#include "engine/math/Vector.h"
#include "engine/scene/Behaviour.h"

namespace engine {

class WidePlace final : public Behaviour {
    DESCRIBED(WidePlace)
    WidePlace();

    void Take(); // the node's place of now, in place of the own one

protected:
    void Enabled() override;
    void LateFrame() override;

private:
    void Follow();

    // The place that isn't in use.
    Vector2 anchorMin_, anchorMax_, pivot_, anchoredPosition_, sizeDelta_;
    Fit width_ = Fit::Free, height_ = Fit::Free;
    bool isWide_ = false;
};

} // namespace engine
