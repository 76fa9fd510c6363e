/*
 * Brings a camera's picture to its target in one last full-screen pass, with the look's effects
 * switched by keywords. When there is bloom, Show() first has Glow() shrink the bright parts step
 * by step and add them up again, and hands the result to that pass. Textures and materials are
 * kept between calls, and so are the last view and camera, which motion blur compares with the
 * present ones.
 */
#include "engine/draw/ScreenEffects.h"

#include "engine/draw/Camera.h"
#include "engine/draw/DrawView.h"
#include "engine/gfx/FullPicture.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

// Each number keeps its texture from call to call; it is made when first needed and then only
// resized.
Ref<RenderTexture> Sized(std::vector<Ref<RenderTexture>>& textures, std::size_t number, int width,
                         int height) {
    if (number >= textures.size())
        textures.resize(number + 1);
    if (!textures[number])
        textures[number] =
            Create<RenderTexture>(width, height,
                                  RenderTexture::Kind{.format = TextureInfo::Format::Half,
                                                      .depth = RenderTexture::Depth::None});
    textures[number]->Resize(width, height);
    return textures[number];
}

void Draw(const Ref<RenderTexture>& to, const Material& material, const Ref<RenderTexture>& from,
          const Ref<RenderTexture>& wider = {}) {
    ValueTable values;
    values.Set("picture", Ref<Texture>(from));
    if (wider)
        values.Set("wider", Ref<Texture>(wider));
    // The shader steps by pixels of the texture that is spread out: the coarser one when two are
    // joined.
    const Ref<RenderTexture>& spread = wider ? wider : from;
    values.Set("pixel", Vector4{1 / float(spread->Width()), 1 / float(spread->Height())});
    Graphics::SetTarget(to);
    DrawFullPicture(material, {.own = &values});
}

} // namespace

Ref<RenderTexture> ScreenEffects::Glow(const Ref<RenderTexture>& from, const Look& look) {
    if (!bright_) {
        bright_ = Create<Material>("glow");
        bright_->SetKeyword("BRIGHT", true);
        soften_ = Create<Material>("glow");
        widen_ = Create<Material>("glow");
        widen_->SetKeyword("WIDEN", true);
    }
    // Keeps the scatter between 0.05 and 0.95, so neither of the extremes is ever reached.
    float scatter = std::clamp(look.bloomScatter, 0.0f, 1.0f) * 0.9f + 0.05f;
    Vector4 threshold{look.bloomThreshold, look.bloomThreshold / 2, look.bloomClamp, scatter};
    Graphics::Shared().Set("threshold", threshold);

    // Halved as often as leaves something to look at.
    int width = from->Width() / 4, height = from->Height() / 4;
    // From 1920 x 1080 the first step is 480 x 270. The logarithm of 480 is 8 when cut off, less
    // at least 1 leaves 7 steps, the last 7 x 4. Tiny pictures still get one.
    int most = int(std::log2(float(std::max({width, height, 2})))) - std::max(look.bloomSkipped, 1);
    std::size_t count = 0;
    Ref<RenderTexture> last = from;
    for (; int(count) < std::clamp(most, 1, 7); ++count) {
        Ref<RenderTexture> step =
            Sized(steps_, count, std::max(width >> count, 1), std::max(height >> count, 1));
        Draw(step, count == 0 ? *bright_ : *soften_, last);
        last = step;
    }
    // Goes back from the second smallest step to the largest, joining each with the sum so far.
    // The sums have textures of their own, since a step can't be read and drawn to at once. With a
    // single step the loop doesn't run, and that step is the glow.
    for (std::size_t i = count - 1; i-- > 0;) {
        Ref<RenderTexture> sum = Sized(sums_, i, steps_[i]->Width(), steps_[i]->Height());
        Draw(sum, *widen_, steps_[i], last);
        last = sum;
    }
    return last;
}

// Colours are chosen as the screen shows them, but the picture is still light here, so a power of
// 2.2 brings them near to that.
static Vector3 Linear(Colour c) {
    return {std::pow(c.r, 2.2f), std::pow(c.g, 2.2f), std::pow(c.b, 2.2f)};
}

void ScreenEffects::Show(const Camera& camera, const Ref<RenderTexture>& from, bool isLight,
                         const Look& look, const Ref<RenderTexture>& target) {
    if (!show_)
        show_ = Create<Material>("show");
    Material& show = *show_;
    bool glows = isLight && look.bloomIntensity > 0;
    // Glow() sets render targets of its own, so it has to run before the final target is set
    // below.
    if (glows) {
        show.SetTexture("glow", Glow(from, look));
        Vector3 tint = Linear(look.bloomTint) * look.bloomIntensity;
        show.SetVector("glowTint", {tint.x, tint.y, tint.z, look.dirt ? look.dirtIntensity : 0});
        show.SetTexture("dirt", look.dirt);
    }
    // The material is kept, so each keyword is set either way in every call, or the last look's
    // effects would linger.
    show.SetKeyword("LIGHT", isLight);
    show.SetKeyword("GLOW", glows);

    bool hasVignette = isLight && look.vignette > 0;
    show.SetKeyword("VIGNETTE", hasVignette);
    if (hasVignette) {
        Vector3 colour = Linear(look.vignetteColour);
        show.SetVector("vignette", {look.vignetteCentre.x, look.vignetteCentre.y, look.vignette * 3,
                                    std::max(look.vignetteSmoothness, 0.01f) * 5});
        show.SetVector("vignetteColour",
                       {colour.x, colour.y, colour.z, look.vignetteIsRound ? camera.Aspect() : 1});
    }

    show.SetKeyword("BENT", isLight && (look.distortion != 0 || look.panini > 0));
    show.SetKeyword("FRINGES", isLight && look.fringes > 0);
    show.SetVector("bend", {look.distortion, look.panini, look.fringes, 0});

    Ref<Texture> depth = from->DepthTexture();
    DrawView view = camera.View();
    // The last view only says something about movement if it came from the same camera; the first
    // picture after a change has no motion blur.
    bool moved = isLight && depth && look.motionBlur > 0 && lastCamera_ == camera.Id();
    show.SetKeyword("MOTION", moved);
    // Focus gives way while motion blur runs; the two are not shown together.
    show.SetKeyword("FOCUS", isLight && depth && look.hasFocus && !moved);
    show.SetTexture("depth", depth);
    // A lens's blur in parts of a film 24 mm high.
    float wide = look.focalLength * look.focalLength / std::max(look.aperture, 0.1f) /
                 std::max(look.focusDistance * 1000 - look.focalLength, 1.0f) / 24;
    // A 50 mm lens at aperture 5, focused at 10.05 m, gives 2500 / 5 / 10000 / 24, about 0.002 of
    // the picture's height. The lower limits keep the divisors above 0, even when the focus is
    // nearer than the focal length.
    show.SetVector("lens", {camera.nearest, camera.farthest, look.focusDistance, wide});
    // Leads from where a point is in this picture to where it was in the last one, so lastView_
    // may only be replaced afterwards.
    show.SetMatrix("toLastView", lastView_ * view.toView.Inverse());
    show.SetVector("motion",
                   {look.motionBlur, look.motionClamp, float(4 + 4 * int(look.motionQuality)), 0});
    lastView_ = view.toView;
    lastCamera_ = camera.Id();

    show.SetTexture("picture", from);
    Graphics::SetTarget(target);
    Graphics::DrawCall call;
    // Set on this call alone, so the material's own keywords stay as they are.
    if (Graphics::Shared().Find("grading"))
        call.keywords = show.GetShader()->KeywordBit("GRADED");
    DrawFullPicture(show, call);
}

} // namespace engine
