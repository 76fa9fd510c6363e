// GlContext: where OpenGL ES 3 draws: a window of the desktop, or nowhere with EGL alone.
#pragma once

#include "engine/base/Errors.h"

#include <memory>

namespace engine {

class GlContext {
public:
    virtual ~GlContext() = default;
    virtual bool HasScreen() const { return false; }
    virtual void Present() {}

    static Result<std::unique_ptr<GlContext>> OffScreen();
};

} // namespace engine
