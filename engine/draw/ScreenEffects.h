// ScreenEffects: brings what a camera drew onto its target, with all that a Look does to it. Part
// of the drawing.
#pragma once

#include "engine/draw/Look.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/RenderTexture.h"

namespace engine {

class Camera;

class ScreenEffects {
public:
    // `isLight` tells light from finished colours. The look is left out for the latter.
    void Show(const Camera& camera, const Ref<RenderTexture>& from, bool isLight, const Look& look,
              const Ref<RenderTexture>& target);

    static bool NeedsDepth(const Look& look) { return look.hasFocus || look.motionBlur > 0; }

private:
    Ref<RenderTexture> Glow(const Ref<RenderTexture>& from, const Look& look);

    Ref<Material> show_, bright_, soften_, widen_;
    std::vector<Ref<RenderTexture>> steps_, sums_;
    Matrix4 lastView_;
    ObjectId lastCamera_;
};

} // namespace engine
