// Backdrop: what was drawn so far, blurred, for the space behind dialogs.
#pragma once

#include "engine/gfx/RenderTexture.h"

namespace engine {

// Of the current target. `blur` is the spread of the blur in its pixels. Good until the next call.
Ref<Texture> BlurredTarget(float blur);

} // namespace engine
