// FullPicture: draws one triangle over the whole target, for materials that work on pictures. Part
// of the drawing.
#pragma once

#include "engine/gfx/Graphics.h"

namespace engine {

void DrawFullPicture(const Material& material, const Graphics::DrawCall& call = {});

} // namespace engine
