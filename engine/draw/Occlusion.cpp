/*
 * Darkens a picture in three passes over its full area: the first reads the target's depth and
 * writes to a small picture, the second smooths that into another, and the third multiplies the
 * result onto the target. Materials and small pictures are made on first use and kept.
 */
#include "engine/draw/Occlusion.h"

#include "engine/draw/Camera.h"
#include "engine/gfx/FullPicture.h"

#include <cmath>

namespace engine {

void Occlusion::Darken(const Camera& camera, const Ref<RenderTexture>& target) {
    if (!find_) {
        find_ = Create<Material>("occlusion");
        smooth_ = Create<Material>("occlusion");
        smooth_->SetKeyword("SMOOTH", true);
        darken_ = Create<Material>("occlusion");
        darken_->SetKeyword("DARKEN", true);
        // Source times destination plus nothing: the target's colour is multiplied by what is
        // drawn.
        darken_->SetInt("_SrcBlend", int(BlendFactor::DestinationColour));
        darken_->SetInt("_DstBlend", int(BlendFactor::Zero));
    }
    // Half the size, rounded up, so a target 1 wide still gets 1.
    int width = (target->Width() + 1) / 2, height = (target->Height() + 1) / 2;
    for (Ref<RenderTexture>* small : {&found_, &smoothed_}) {
        if (!*small)
            *small = Create<RenderTexture>(width, height, RenderTexture::Depth::None);
        (*small)->Resize(width, height);
    }

    constexpr float Reach = 0.8f, Strength = 4;
    bool isPerspective = camera.projection == Projection::Perspective;
    // Half the height of the view, at distance 1 if in perspective.
    float up = isPerspective ? std::tan(camera.fieldOfView / 2 * DegreesToRadians) : camera.size;
    ValueTable& shared = Graphics::Shared();
    shared.Set("lens", Vector4{up * camera.Aspect(), up, camera.nearest, camera.farthest});
    shared.Set("reach", Vector4{Reach, 1 / (Reach * Reach), Strength, 1 / float(width)});
    find_->SetTexture("depth", target->DepthTexture());
    smooth_->SetTexture("found", found_);
    darken_->SetTexture("found", smoothed_);
    Graphics::SetTarget(found_);
    DrawFullPicture(*find_);
    Graphics::SetTarget(smoothed_);
    DrawFullPicture(*smooth_);
    Graphics::SetTarget(target);
    DrawFullPicture(*darken_);
}

} // namespace engine
