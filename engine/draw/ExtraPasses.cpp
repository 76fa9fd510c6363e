/*
 * Collects draw lists for a camera's own passes and for outlines, and draws them later in two
 * separate steps. Prepare starts the shared pool of lists again, fills it with the passes first
 * and the outlines behind them, and has to run before DrawPasses and DrawOutlines, which find
 * their lists by position. An outline is made in two stages: its renderers are filled into a
 * picture of their own, then a full-screen draw turns that picture into a line on the target.
 */
#include "engine/draw/ExtraPasses.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawWorld.h"
#include "engine/draw/ModelOutline.h"
#include "engine/draw/Renderer.h"
#include "engine/gfx/FullPicture.h"

namespace engine {

// The pool grows but never shrinks, so lists are reused from one Prepare to the next. The pointers
// keep a list in place when the vector has to move.
DrawList& ExtraPasses::Next() {
    if (used_ == lists_.size())
        lists_.push_back(std::make_unique<DrawList>());
    return *lists_[used_++];
}

void ExtraPasses::Prepare(const Camera& camera, const std::vector<int>& seen,
                          const ViewLights& lights, DrawNumbers& numbers) {
    used_ = 0;
    outlines_.clear();
    DrawView view = camera.View();
    auto gather = [&](const Ref<Material>& material, auto&& wanted) {
        DrawList& list = Next();
        list.Begin(DrawList::Kind::Picture, view, &lights, numbers, material);
        for (int slot : seen)
            if (Renderer& renderer = DrawWorld::Now().At(slot); wanted(renderer))
                renderer.AddTo(list);
        list.Finish();
    };
    if (camera.passes)
        for (const DrawPass& pass : camera.passes->passes)
            if (pass.active && pass.material)
                gather(pass.material, [&](const Renderer& renderer) {
                    return pass.layers >> renderer.ThisNode().Layer() & 1;
                });
    // Taken after the passes and before the outlines: outline i later finds its list at passes_ +
    // i.
    passes_ = used_;

    for (ModelOutline* outline : DrawWorld::Now().outlines) {
        if (!fill_) {
            fill_ = Create<Material>("outline");
            fill_->SetKeyword("FILL", true);
            line_ = Create<Material>("outline");
            line_->SetInt("_SrcBlend", int(BlendFactor::SourceAlpha));
            line_->SetInt("_DstBlend", int(BlendFactor::OneMinusSourceAlpha));
        }
        outlines_.emplace_back(outline);
        gather(fill_, [&](const Renderer& renderer) {
            // What neither casts nor takes shadows counts as a mere shade and gets no outline.
            const bool isShade = !renderer.CastsShadows() && !renderer.TakesShadows();
            return !isShade && renderer.ThisNode().IsUnder(outline->ThisNode());
        });
    }
}

void ExtraPasses::DrawPasses(std::span<const std::string_view> keywords) {
    for (std::size_t i = 0; i < passes_; ++i)
        lists_[i]->Draw(0, 1'000'000, keywords);
}

void ExtraPasses::DrawOutlines(const Ref<RenderTexture>& target) {
    if (outlines_.empty())
        return;
    int width = target->Width(), height = target->Height();
    if (!filled_)
        filled_ = Create<RenderTexture>(width, height);
    filled_->Resize(width, height);
    Ref<Texture> depth = target->DepthTexture();
    // All outlines share one filled picture and two materials, so each is filled and put on the
    // target before the next begins.
    for (std::size_t i = 0; i < outlines_.size(); ++i) {
        const ModelOutline& outline = *outlines_[i];
        fill_->SetTexture("depth", depth);
        fill_->SetKeyword("HIDDEN", depth && outline.parts == OutlineParts::Visible);
        Graphics::SetTarget(filled_);
        Graphics::Clear(Colour::Clear);
        lists_[passes_ + i]->Draw(0, 1'000'000, {});
        line_->SetColour("_BaseColor", outline.colour);
        // Widths are meant for a shorter side of 1080 pixels: 3 becomes 4 pixels on 2560 by 1440,
        // then a fraction of each side.
        float wide = outline.width * float(std::min(width, height)) / 1080;
        line_->SetVector("wide", {wide / float(width), wide / float(height)});
        line_->SetTexture("filled", filled_);
        Graphics::SetTarget(target);
        DrawFullPicture(*line_);
    }
}

} // namespace engine
