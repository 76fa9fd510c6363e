/*
 * Copies the current target into ever smaller textures, blurs the smallest in two passes, across
 * and then upright, and returns it. The textures, the material and the triangle stay in scratch
 * for the next call, which draws over the picture returned before.
 */
#include "engine/gfx/Backdrop.h"

#include "engine/base/PerWorld.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/Graphics.h"
#include "engine/gfx/Material.h"

#include <array>

namespace engine {

namespace {

// One triangle over the whole target.
struct FullTarget {
    MeshBuffer mesh{{{0, 2, VertexField::Type::Float, 0}}, 2 * sizeof(float)};

    FullTarget() {
        // The square from -1 to 1 lies wholly inside this triangle, whose long side just touches
        // its corner (1, 1). What sticks out is clipped.
        const float corners[] = {-1, -1, -1, 3, 3, -1};
        const std::uint32_t indices[] = {0, 1, 2};
        mesh.SetVertices(std::as_bytes(std::span(corners)));
        mesh.SetIndices(indices);
    }
};

struct Scratch {
    std::vector<Ref<RenderTexture>> halves;
    Ref<RenderTexture> other;
    Ref<Material> blur;
    std::unique_ptr<FullTarget> full;
};
PerWorld<Scratch> scratch;

// Takes the slot itself, so that a texture made here stays in it for later calls.
Ref<RenderTexture> Sized(Ref<RenderTexture>& texture, int width, int height) {
    if (!texture)
        texture = Create<RenderTexture>(width, height, RenderTexture::Depth::None);
    texture->Resize(width, height);
    return texture;
}

void BlurInto(const Ref<RenderTexture>& to, const Ref<RenderTexture>& from, float spread,
              Vector2 way) {
    ValueTable values;
    values.Set("picture", Ref<Texture>(from));
    values.Set("spread", spread);
    // One pixel of the source in the direction of way: for a width of 480 and {1, 0} that is 1/480
    // and 0.
    values.Set("step", Vector4{way.x / from->Width(), way.y / from->Height(), 0, 0});
    Graphics::SetTarget(to);
    Graphics::Draw(scratch->full->mesh, *scratch->blur, &values);
}

} // namespace

Ref<Texture> BlurredTarget(float blur) {
    Ref<RenderTexture> target = Graphics::Target();
    if (!scratch->blur) {
        scratch->blur = Create<Material>("blur");
        scratch->full = std::make_unique<FullTarget>();
    }
    // The picture is halved until a small blur does: a wide one over all pixels would be slow.
    constexpr float Small = 4;
    float spread = blur / 2; // the Gaussian's
    Ref<RenderTexture> small = target;
    std::size_t level = 0;
    // A blur of 20 starts with a spread of 10, then 5, then 2.5: two halvings, 1920x1080 to
    // 480x270. The first one happens for any blur, so that small is never the target itself, which
    // the last pass would overwrite.
    for (; level == 0 || spread > Small; ++level, spread /= 2) {
        if (level == scratch->halves.size())
            scratch->halves.emplace_back();
        Ref<RenderTexture> half =
            Sized(scratch->halves[level], (small->Width() + 1) / 2, (small->Height() + 1) / 2);
        Graphics::GetBackend().CopyTarget(small->TargetHandle(), small->Width(), small->Height(),
                                          half->TargetHandle(), half->Width(), half->Height());
        small = half;
    }
    // A texture can't be read while it is drawn to, so the passes go to other and back.
    Ref<RenderTexture> other = Sized(scratch->other, small->Width(), small->Height());
    BlurInto(other, small, spread, {1, 0});
    BlurInto(small, other, spread, {0, 1});
    Graphics::SetTarget(target);
    return small;
}

} // namespace engine
