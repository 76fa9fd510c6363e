/*
 * Shrinks what the current target shows by halves, then blurs the smallest copy along each axis
 * and hands it out, leaving the target as it was. Each halving has its own slot in scratch, which
 * later calls fill again, so a caller sees its picture change with the next call.
 */
#include "engine/gfx/BlurredTarget.h"

#include "engine/base/PerWorld.h"
#include "engine/gfx/Backend.h"
#include "engine/gfx/FullPicture.h"
#include "engine/gfx/Material.h"

namespace engine {

namespace {

struct Scratch {
    std::vector<Ref<RenderTexture>> halves;
    Ref<RenderTexture> other;
    Ref<Material> blur;
};
PerWorld<Scratch> scratch;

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
    // Measured in the source's own pixels, so the same spread reaches twice as far on the screen
    // after each halving.
    values.Set("step", Vector4{way.x / from->Width(), way.y / from->Height(), 0, 0});
    Graphics::SetTarget(to);
    DrawFullPicture(*scratch->blur, {.own = &values});
}

} // namespace

Ref<Texture> BlurredTarget(float blur) {
    Ref<RenderTexture> target = Graphics::Target();
    if (!scratch->blur)
        scratch->blur = Create<Material>("blur");
    // The picture is halved until a small blur does: a wide one over all pixels would be slow.
    constexpr float Small = 4;
    float spread = blur / 2; // the Gaussian's
    Ref<RenderTexture> small = target;
    std::size_t level = 0;
    // Spread is halved along with the picture: a blur of 40 gives 20, 10, 5 and ends at 2.5 after
    // three rounds.
    for (; level == 0 || spread > Small; ++level, spread /= 2) {
        if (level == scratch->halves.size())
            scratch->halves.emplace_back();
        // Rounded up, so 801 becomes 401, and a side of 1 stays 1 instead of vanishing.
        Ref<RenderTexture> half =
            Sized(scratch->halves[level], (small->Width() + 1) / 2, (small->Height() + 1) / 2);
        Graphics::GetBackend().CopyTarget(small->TargetHandle(), small->Width(), small->Height(),
                                          half->TargetHandle(), half->Width(), half->Height());
        small = half;
    }
    Ref<RenderTexture> other = Sized(scratch->other, small->Width(), small->Height());
    // Across into other, then upright back into small, which therefore holds the finished picture.
    BlurInto(other, small, spread, {1, 0});
    BlurInto(small, other, spread, {0, 1});
    // The passes have changed the target; the caller goes on drawing where it was.
    Graphics::SetTarget(target);
    return small;
}

} // namespace engine
