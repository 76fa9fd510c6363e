/*
 * Blends the effects of all given volumes into one set of picture settings. The constructor starts
 * from the usual values, sorts the volumes, and lets each in turn pull the settings towards its
 * own by its weight, so later ones work on the result of those before. Taker does this for a
 * single setting, and Mix decides by type whether it can slide or has to switch.
 */
#include "engine/draw/Look.h"

#include "engine/draw/Volume.h"

#include <algorithm>

namespace engine {

namespace {

float Mix(float a, float b, float t) { return a + (b - a) * t; }
Vector2 Mix(Vector2 a, Vector2 b, float t) { return a + (b - a) * t; }
Colour Mix(Colour a, Colour b, float t) {
    return {Mix(a.r, b.r, t), Mix(a.g, b.g, t), Mix(a.b, b.b, t), Mix(a.a, b.a, t)};
}
Vector4 Mix(Vector4 a, Vector4 b, float t) {
    return {Mix(a.x, b.x, t), Mix(a.y, b.y, t), Mix(a.z, b.z, t), Mix(a.w, b.w, t)};
}
// What can't be mixed changes at once.
template <class T>
T Mix(T, T b, float) {
    // Numbers without fractions, switches, enums and textures end up here, because the plain
    // functions above win for their exact types. Even a weight of 0.01 switches such a value
    // completely.
    return b;
}

// Takes over the settings of one volume.
struct Taker {
    float weight;

    template <class T>
    void operator()(T& value, const Setting<T>& setting) const {
        // The test for weight matters for values that switch at once, which would otherwise change
        // at a weight of 0. For the others, volumes add up in steps: from 0, a setting of 2 and
        // then one of 4, both at 0.5, give 1 and then 2.5.
        if (setting.overrides && weight > 0)
            value = Mix(value, setting.value, weight);
    }
};

// Gives null both for an effect that is missing and for one that is switched off, so callers need
// one test.
template <class E>
const E* Active(const Shared<E>& effect) {
    return effect && effect->active ? effect.Get() : nullptr;
}

void TakeColours(ColourLook& look, const Effects& effects, const Taker& take) {
    if (auto* from = Active(effects.colourAdjustments)) {
        take(look.exposure, from->exposure);
        take(look.contrast, from->contrast);
        take(look.filter, from->filter);
        take(look.hueShift, from->hueShift);
        take(look.saturation, from->saturation);
    }
    if (auto* from = Active(effects.channelMixer)) {
        // The order has to match ColourLook::mixer: three sources for red, then three for green
        // and three for blue.
        const Setting<float>* mixed[] = {
            &from->redFromRed,   &from->redFromGreen,   &from->redFromBlue,
            &from->greenFromRed, &from->greenFromGreen, &from->greenFromBlue,
            &from->blueFromRed,  &from->blueFromGreen,  &from->blueFromBlue};
        for (int i = 0; i < 9; ++i)
            take(look.mixer[i], *mixed[i]);
    }
    if (auto* from = Active(effects.whiteBalance)) {
        take(look.temperature, from->temperature);
        take(look.tint, from->tint);
    }
    if (auto* from = Active(effects.splitToning)) {
        take(look.splitShadows, from->shadows);
        take(look.splitHighlights, from->highlights);
        take(look.splitBalance, from->balance);
    }
    if (auto* from = Active(effects.tonemapping))
        take(look.curve, from->mode);
    if (auto* from = Active(effects.liftGammaGain)) {
        take(look.lift, from->lift);
        take(look.gamma, from->gamma);
        take(look.gain, from->gain);
    }
    if (auto* from = Active(effects.shadowsMidtonesHighlights)) {
        take(look.shadows, from->shadows);
        take(look.midtones, from->midtones);
        take(look.highlights, from->highlights);
        take(look.toneLimits.x, from->shadowsStart);
        take(look.toneLimits.y, from->shadowsEnd);
        take(look.toneLimits.z, from->highlightsStart);
        take(look.toneLimits.w, from->highlightsEnd);
    }
}

} // namespace

Look::Look(std::vector<Volume*> volumes) {
    // A default Bloom supplies the starting values, so that they stay in step with the effect's
    // own.
    const Bloom usual;
    bloomThreshold = usual.threshold.value;
    bloomIntensity = usual.intensity.value;
    bloomScatter = usual.scatter.value;
    bloomClamp = usual.clamp.value;
    bloomSkipped = usual.skippedSteps.value;
    dirtIntensity = usual.dirtIntensity.value;

    // Higher priorities come later and so have the last word. The id settles ties, which keeps the
    // result the same whatever order the volumes arrive in. The vector is a copy, so the caller's
    // order is untouched.
    std::ranges::sort(volumes, {}, [](const Volume* volume) {
        return std::pair(volume->priority, volume->Id());
    });
    for (const Volume* volume : volumes) {
        const Effects& effects = volume->effects;
        Taker take{std::clamp(volume->weight, 0.0f, 1.0f)};
        TakeColours(colours, effects, take);
        if (auto* from = Active(effects.colourLookup);
            from && (from->picture.overrides || from->contribution.overrides)) {
            take(lookup, from->picture);
            // Unlike other numbers this one isn't blended with the part from before: a
            // contribution of 0.8 at a weight of 0.5 gives 0.4. Without a picture it is 0.
            lookupPart = lookup ? from->contribution.value * take.weight : 0;
        }
        if (auto* from = Active(effects.bloom)) {
            take(bloomThreshold, from->threshold);
            take(bloomIntensity, from->intensity);
            take(bloomScatter, from->scatter);
            take(bloomClamp, from->clamp);
            take(bloomTint, from->tint);
            take(bloomSkipped, from->skippedSteps);
            take(dirt, from->dirt);
            take(dirtIntensity, from->dirtIntensity);
        }
        if (auto* from = Active(effects.vignette)) {
            take(vignetteColour, from->colour);
            take(vignetteCentre, from->centre);
            take(vignette, from->intensity);
            take(vignetteSmoothness, from->smoothness);
            take(vignetteIsRound, from->rounded);
        }
        if (auto* from = Active(effects.chromaticAberration))
            take(fringes, from->intensity);
        if (auto* from = Active(effects.lensDistortion))
            take(distortion, from->intensity);
        if (auto* from = Active(effects.panini))
            take(panini, from->distance);
        // Focus has no halfway state and is on at any weight above 0, while its numbers still
        // slide: a distance of 2 at a weight of 0.25 moves the usual 10 to 8.
        if (auto* from = Active(effects.depthOfField); from && take.weight > 0) {
            hasFocus = true;
            take(focusDistance, from->focusDistance);
            take(focalLength, from->focalLength);
            take(aperture, from->aperture);
        }
        if (auto* from = Active(effects.motionBlur)) {
            take(motionQuality, from->quality);
            take(motionBlur, from->intensity);
            take(motionClamp, from->clamp);
        }
    }
}

} // namespace engine
