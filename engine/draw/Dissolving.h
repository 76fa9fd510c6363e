// Dissolving: how much of a thing is missing in a picture, as dissolve.glsl draws it. Part of the drawing.
#pragma once

#include "engine/math/Box.h"

#include <optional>

namespace engine {

class Renderer;
struct DrawView;

struct Dissolving {
    // 0 if nothing is missing; otherwise a number that all have which look the same.
    static int Of(const Renderer& renderer, const Box& bounds, bool isSkinned,
                  const DrawView& view);
    // The box from the camera to whom it watches: only what reaches into it may give way.
    static std::optional<Box> Way(const DrawView& view);
    // For the shader: how much shows; 1 gives way to whom the camera watches, 2 is the roof over them.
    static Vector4 Value(int number);
};

} // namespace engine
