// ExtraPasses: what is drawn once more after everything solid: the passes that a camera has
// switched on, and outlines. Part of the drawing.
#pragma once

#include "engine/draw/DrawList.h"
#include "engine/gfx/RenderTexture.h"

#include <memory>

namespace engine {

class Camera;
class ModelOutline;

class ExtraPasses {
public:
    // Before the numbers are sent.
    void Prepare(const Camera& camera, const std::vector<int>& seen, const ViewLights& lights,
                 DrawNumbers& numbers);
    void DrawPasses(std::span<const std::string_view> keywords);
    // Over everything; the target is the current one afterwards.
    void DrawOutlines(const Ref<RenderTexture>& target);

private:
    DrawList& Next();

    std::vector<std::unique_ptr<DrawList>> lists_;
    std::size_t used_ = 0, passes_ = 0;
    std::vector<Ref<ModelOutline>> outlines_; // of the lists behind those of passes
    Ref<Material> fill_, line_;
    Ref<RenderTexture> filled_;
};

} // namespace engine
