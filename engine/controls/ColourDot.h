// ColourDot: shows a colour to choose: one that comes from data, or one of the theme.
//
//   dot->SetColour(hair.colour);
#pragma once

#include "engine/math/Colour.h"
#include "engine/scene/Behaviour.h"

#include <string>

namespace engine {

class Picture;

class ColourDot final : public Behaviour {
    DESCRIBED(ColourDot)

    void SetColour(Colour colour);

protected:
    void Created() override;

private:
    std::string colour_; // "#8A5A3C", or a name of the theme
    Ref<Picture> dot_;
};

} // namespace engine
