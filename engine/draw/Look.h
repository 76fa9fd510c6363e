// Look: what all running volumes together make of the picture. Part of the drawing.
#pragma once

#include "engine/draw/Effects.h"

#include <vector>

namespace engine {

class Volume;

// How colours change, whatever their place in the picture.
struct ColourLook {
    // Zero changes nothing in any of these. Exposure counts in doublings of light; contrast and
    // saturation are in hundredths.
    float exposure = 0, contrast = 0, hueShift = 0, saturation = 0;
    Colour filter;
    // In percent, one row of three sources for each resulting channel; the usual rows keep each
    // channel as it is.
    float mixer[9] = {100, 0, 0, 0, 100, 0, 0, 0, 100};
    float temperature = 0, tint = 0;
    Colour splitShadows{0.5f, 0.5f, 0.5f, 1}, splitHighlights{0.5f, 0.5f, 0.5f, 1};
    float splitBalance = 0;
    ToneCurve curve = ToneCurve::Neutral;
    Vector4 lift{1, 1, 1, 0}, gamma{1, 1, 1, 0}, gain{1, 1, 1, 0};
    Vector4 shadows{1, 1, 1, 0}, midtones{1, 1, 1, 0}, highlights{1, 1, 1, 0};
    // Shadows fade out between the first two, highlights come in between the last two.
    Vector4 toneLimits{0, 0.3f, 0.55f, 1};
    // Grading compares whole looks to tell whether its table still fits; being defaulted, this
    // covers new fields too.
    bool operator==(const ColourLook&) const = default;
};

struct Look {
    explicit Look(std::vector<Volume*> volumes);

    ColourLook colours;
    Ref<Texture> lookup;
    float lookupPart = 0;

    // These have no values here because the constructor takes them from a default Bloom.
    float bloomThreshold, bloomIntensity, bloomScatter, bloomClamp, dirtIntensity;
    int bloomSkipped;
    Colour bloomTint;
    Ref<Texture> dirt;

    float vignette = 0, vignetteSmoothness = 0.2f;
    Colour vignetteColour = Colour::Black;
    Vector2 vignetteCentre{0.5f, 0.5f};
    bool vignetteIsRound = false;

    float fringes = 0, distortion = 0, panini = 0;
    bool hasFocus = false;
    float focusDistance = 10, focalLength = 50, aperture = 5.6f;
    float motionBlur = 0, motionClamp = 0.05f;
    MotionBlurQuality motionQuality = MotionBlurQuality::Low;
};

} // namespace engine
