// Effects: what a Volume does to the picture of cameras. Each can be there or not, be active or
// not, and changes only those of its settings that override the usual.
//
//   auto& bloom = UseEffect(volume->effects.bloom);
//   bloom.intensity.Set(0.4f);
#pragma once

#include "engine/base/Create.h"
#include "engine/base/Enum.h"
#include "engine/gfx/Texture.h"
#include "engine/math/Colour.h"

namespace engine {

template <class T>
struct Setting {
    T value;
    bool overrides = false;
    void Set(T to) {
        value = std::move(to);
        overrides = true;
    }
};

struct Effect : Record {
    DESCRIBED(Effect)
    bool active = true;
};

// Bright things glow.
struct Bloom final : Effect {
    Setting<float> threshold{1.8f}, intensity{0.5f};
    Setting<float> scatter{0.7f}; // how far, 0 to 1
    Setting<Colour> tint{Colour::White};
    Setting<float> clamp{65472};      // brighter light glows no more
    Setting<bool> highQuality{false}; // changes nothing: it is always smooth
    Setting<int> skippedSteps{1};     // more: quicker and less wide
    Setting<Ref<Texture>> dirt{};
    Setting<float> dirtIntensity{0};
};

// Each colour that goes out is made of so many percent of those that come in.
struct ChannelMixer final : Effect {
    Setting<float> redFromRed{100}, redFromGreen{0}, redFromBlue{0};
    Setting<float> greenFromRed{0}, greenFromGreen{100}, greenFromBlue{0};
    Setting<float> blueFromRed{0}, blueFromGreen{0}, blueFromBlue{100};
};

struct ColourAdjustments final : Effect {
    Setting<float> exposure{0}; // each 1 doubles the light
    Setting<float> contrast{0}; // -100 to 100
    Setting<Colour> filter{Colour::White};
    Setting<float> hueShift{0};   // degrees
    Setting<float> saturation{0}; // -100 to 100
};

struct WhiteBalance final : Effect {
    Setting<float> temperature{0}, tint{0}; // -100 to 100
};

struct SplitToning final : Effect {
    Setting<Colour> shadows{{0.5f, 0.5f, 0.5f, 1}}, highlights{{0.5f, 0.5f, 0.5f, 1}};
    Setting<float> balance{0}; // -100 to 100
};

ENUM(ToneCurve, None, Neutral, Film)
struct Tonemapping final : Effect {
    Setting<ToneCurve> mode{ToneCurve::Neutral};
};

// Colours around 1, and a brightness that is added to them.
struct LiftGammaGain final : Effect {
    Setting<Vector4> lift{{1, 1, 1, 0}}, gamma{{1, 1, 1, 0}}, gain{{1, 1, 1, 0}};
};

struct ShadowsMidtonesHighlights final : Effect {
    Setting<Vector4> shadows{{1, 1, 1, 0}}, midtones{{1, 1, 1, 0}}, highlights{{1, 1, 1, 0}};
    Setting<float> shadowsStart{0}, shadowsEnd{0.3f}, highlightsStart{0.55f}, highlightsEnd{1};
};

// Colours are looked up in a picture of n squares side by side, n * n wide and n high: red grows to
// the right in each, green downwards and blue from one to the next.
struct ColourLookup final : Effect {
    Setting<Ref<Texture>> picture{};
    Setting<float> contribution{1};
};

struct Vignette final : Effect {
    Setting<Colour> colour{Colour::Black};
    Setting<Vector2> centre{{0.5f, 0.5f}};
    Setting<float> intensity{0}, smoothness{0.2f};
    Setting<bool> rounded{false};
};

struct ChromaticAberration final : Effect {
    DESCRIBED(ChromaticAberration)
    Setting<float> intensity{0};
};

struct LensDistortion final : Effect {
    DESCRIBED(LensDistortion)
    Setting<float> intensity{0}; // -1 to 1: a barrel or a cushion
};

struct PaniniProjection final : Effect {
    DESCRIBED(PaniniProjection)
    Setting<float> distance{0};
};

// The lens as photographers know it; lengths in millimetres, the distance in the world.
struct DepthOfField final : Effect {
    DESCRIBED(DepthOfField)
    Setting<float> focusDistance{10}, focalLength{50}, aperture{5.6f};
};

ENUM(MotionBlurQuality, Low, Medium, High)
struct MotionBlur final : Effect {
    Setting<MotionBlurQuality> quality{MotionBlurQuality::Low};
    Setting<float> intensity{0}, clamp{0.05f};
};

// Those that are missing change nothing.
struct Effects {
    Shared<Bloom> bloom;
    Shared<ChannelMixer> channelMixer;
    Shared<ColourAdjustments> colourAdjustments;
    Shared<WhiteBalance> whiteBalance;
    Shared<SplitToning> splitToning;
    Shared<Tonemapping> tonemapping;
    Shared<LiftGammaGain> liftGammaGain;
    Shared<ShadowsMidtonesHighlights> shadowsMidtonesHighlights;
    Shared<ColourLookup> colourLookup;
    Shared<Vignette> vignette;
    Shared<ChromaticAberration> chromaticAberration;
    Shared<LensDistortion> lensDistortion;
    Shared<PaniniProjection> panini;
    Shared<DepthOfField> depthOfField;
    Shared<MotionBlur> motionBlur;
};

// The effect; made first where it is missing.
template <class E>
E& UseEffect(Shared<E>& effect) {
    if (!effect)
        effect = Create<E>();
    return *effect;
}

} // namespace engine
