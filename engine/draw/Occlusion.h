// Occlusion: darkens corners and creases in what a camera drew so far. Part of the drawing.
#pragma once

#include "engine/gfx/Material.h"
#include "engine/gfx/RenderTexture.h"

namespace engine {

class Camera;

class Occlusion {
public:
    // The target must have a readable depth; it is the current one afterwards.
    void Darken(const Camera& camera, const Ref<RenderTexture>& target);

private:
    Ref<Material> find_, smooth_, darken_;
    Ref<RenderTexture> found_, smoothed_;
};

} // namespace engine
