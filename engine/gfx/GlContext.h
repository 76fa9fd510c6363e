// GlContext: where OpenGL ES 3 draws: a window of the desktop, or nowhere with EGL alone.
#pragma once

#include "engine/base/Errors.h"

#include <memory>
#include <optional>

namespace engine {

class GlContext {
public:
    virtual ~GlContext() = default;
    // Where the window shows the lower left corner of the screen; none without a window.
    struct Corner {
        int x = 0, y = 0;
    };
    virtual std::optional<Corner> ScreenCorner() const { return {}; }
    virtual void Present() {}

    static Result<std::unique_ptr<GlContext>> OffScreen();
};

} // namespace engine
