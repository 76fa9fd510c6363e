// Grading: the colour that each light gets in the picture, worked out once for all in a small table
// that finish.glsl reads. Part of the drawing.
#pragma once

#include "engine/draw/Look.h"

namespace engine {

class Grading {
public:
    // The table; none while the look is the usual one.
    Ref<Texture> Table(const Look& look);

    // One entry: light in, colour of the screen out.
    static Vector3 Colour(const ColourLook& look, Vector3 light);

private:
    Ref<Texture> table_;
    ColourLook made_;
    Ref<Texture> lookup_;
    float lookupPart_ = 0;
    bool isMade_ = false;
};

} // namespace engine
