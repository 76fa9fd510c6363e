// Opens the desktop window that Window speaks for.
#pragma once

#include "engine/gfx/GlContext.h"
#include "engine/gfx/Graphics.h"

namespace engine {

// Sets the size of the screen to what the window got.
Result<std::unique_ptr<GlContext>> OpenWindow(const Graphics::Settings& settings);

} // namespace engine
