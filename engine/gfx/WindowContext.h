// Opens the desktop window that Window speaks for.
#pragma once

#include "engine/gfx/GlContext.h"
#include "engine/gfx/Graphics.h"

namespace engine {

// Where a window of this size, in pixels, shows the screen: all of it, shaped like a phone's, as large
// as there is room, in the middle. From the lower left corner.
struct ScreenPlace {
    int x = 0, y = 0, width = 1, height = 1;
    bool operator==(const ScreenPlace&) const = default;
};
ScreenPlace PlaceScreen(int width, int height, bool isWide);

// Sets the size of the screen to what the window got.
Result<std::unique_ptr<GlContext>> OpenWindow(const Graphics::Settings& settings);

} // namespace engine
