// Dissolving: how much of a thing is missing in a picture, as dissolve.glsl draws it. Part of the drawing.
#pragma once

#include "engine/math/Box.h"

#include <optional>

namespace engine {

class Renderer;
struct DrawView;

struct Dissolving {
    // 0: nothing. Else a number for all that look the same.
    static int Of(const Renderer& renderer, const Box& bounds, bool isSkinned,
                  const DrawView& view);
    // All that may give way is in there, if there is a camera that watches somebody.
    static std::optional<Box> Way(const DrawView& view);
    // For the shader: how much shows; 1 gives way to whom the camera watches, 2 is the roof over them.
    static Vector4 Value(int number);
};

} // namespace engine
