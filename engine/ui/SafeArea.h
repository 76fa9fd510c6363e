// SafeArea: keeps its node within the part of the screen that no notch, round corner or system bar
// covers. Its parent fills the screen.
#pragma once

#include "engine/scene/Behaviour.h"

namespace engine {

class SafeArea final : public Behaviour {
    DESCRIBED(SafeArea)
    SafeArea();

protected:
    void Enabled() override;
    void LateFrame() override;

private:
    void Fit();
};

} // namespace engine
