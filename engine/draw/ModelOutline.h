// ModelOutline: draws a line around everything below its node, as for what is chosen.
#pragma once

#include "engine/base/Enum.h"
#include "engine/math/Colour.h"
#include "engine/scene/Behaviour.h"

namespace engine {

ENUM(OutlineParts, All, Visible)

class ModelOutline final : public Behaviour {
    DESCRIBED(ModelOutline)

    Colour colour;
    float width = 4; // pixels of a picture 1080 high or wide, whichever is less
    OutlineParts parts = OutlineParts::All; // Visible: not where something stands in front

protected:
    void Enabled() override;
    void Disabled() override;
};

} // namespace engine
