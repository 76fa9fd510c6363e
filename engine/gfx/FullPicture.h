// FullPicture: draws one triangle over the whole target, for materials that work on pictures. Their
// shaders include `full-picture` behind #vertex.
#pragma once

#include "engine/gfx/Graphics.h"

namespace engine {

void DrawFullPicture(const Material& material, const Graphics::DrawCall& call = {});

} // namespace engine
