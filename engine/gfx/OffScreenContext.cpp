/*
 * Makes an OpenGL ES context through EGL that needs neither window nor surface, and leaves it
 * current on the calling thread. The object owns the context from its creation, so an early return
 * cleans up through the destructor.
 */
#include "engine/base/Numbers.h"
#include "engine/gfx/GlContext.h"

#include <EGL/egl.h>
#include <EGL/eglext.h>

namespace engine {

namespace {

class OffScreenContext final : public GlContext {
public:
    // The display stays initialised: starting it again would load the driver again.
    ~OffScreenContext() override {
        if (context == EGL_NO_CONTEXT)
            return;
        // Let go first, because EGL puts off destroying a context while it is current.
        eglMakeCurrent(display, EGL_NO_SURFACE, EGL_NO_SURFACE, EGL_NO_CONTEXT);
        eglDestroyContext(display, context);
    }

    EGLDisplay display = EGL_NO_DISPLAY;
    EGLContext context = EGL_NO_CONTEXT;
};

// Has to come straight after the failed call, since eglGetError tells only of the latest one.
std::unexpected<std::string> EglFailure(const char* what) {
    return Failure(
        Format("no picture off screen: {0} failed with EGL error {1}", what, int(eglGetError())));
}

} // namespace

Result<std::unique_ptr<GlContext>> GlContext::OffScreen() {
    auto made = std::make_unique<OffScreenContext>();
    made->display =
        eglGetPlatformDisplay(EGL_PLATFORM_SURFACELESS_MESA, EGL_DEFAULT_DISPLAY, nullptr);
    if (!eglInitialize(made->display, nullptr, nullptr))
        return EglFailure("eglInitialize");
    eglBindAPI(EGL_OPENGL_ES_API);

    // Surface type 0 is said outright because EGL otherwise asks for configurations that can draw
    // into windows.
    const EGLint wanted[] = {EGL_RENDERABLE_TYPE, EGL_OPENGL_ES3_BIT, EGL_SURFACE_TYPE, 0,
                             EGL_NONE};
    EGLConfig config;
    EGLint count = 0;
    // The call also succeeds when nothing matches, hence the count.
    if (!eglChooseConfig(made->display, wanted, &config, 1, &count) || count == 0)
        return EglFailure("eglChooseConfig");

    const EGLint version[] = {EGL_CONTEXT_MAJOR_VERSION, 3, EGL_NONE};
    made->context = eglCreateContext(made->display, config, EGL_NO_CONTEXT, version);
    if (made->context == EGL_NO_CONTEXT)
        return EglFailure("eglCreateContext");
    if (!eglMakeCurrent(made->display, EGL_NO_SURFACE, EGL_NO_SURFACE, made->context))
        return EglFailure("eglMakeCurrent");
    return made;
}

} // namespace engine
