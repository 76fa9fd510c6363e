// BlurredTarget: what was drawn so far, blurred, for the space behind dialogs.
#pragma once

#include "engine/gfx/RenderTexture.h"

namespace engine {

// Of the current target, as soft as a shadow of the same blur, in its pixels. Good until the next
// call.
Ref<Texture> BlurredTarget(float blur);

} // namespace engine
