/*
 * Maps a tween's progress from 0 to 1 onto a curve. Eased clamps the progress, answers the special
 * eases itself and gets the others from In, which knows only the curves that start from the In
 * side; their Out and InOut forms are made by mirroring.
 */
#include "engine/scene/Tween.h"

namespace engine {

static float In(Ease curve, float t) {
    constexpr float overshoot = 1.70158f;
    switch (curve) {
    case Ease::InSine: return 1 - std::cos(t * Pi / 2);
    case Ease::InQuad: return t * t;
    case Ease::InCubic: return t * t * t;
    case Ease::InQuart: return t * t * t * t;
    case Ease::InQuint: return t * t * t * t * t;
    case Ease::InExpo: return t == 0 ? 0 : std::pow(2.0f, 10 * (t - 1));
    case Ease::InCirc: return 1 - std::sqrt(1 - t * t);
    case Ease::InElastic:
        return t == 0 || t == 1
                   ? t
                   : -std::pow(2.0f, 10 * (t - 1)) * std::sin((t - 1.075f) * 2 * Pi / 0.3f);
    // Dips below 0 first: about -0.088 at 0.5.
    case Ease::InBack: return t * t * ((overshoot + 1) * t - overshoot);
    case Ease::InBounce: {
        float u = 1 - t; // the bounce seen backwards
        if (u < 1 / 2.75f)
            return 1 - 7.5625f * u * u;
        float middle = u < 2 / 2.75f ? 1.5f : u < 2.5f / 2.75f ? 2.25f : 2.625f;
        float height = u < 2 / 2.75f ? 0.75f : u < 2.5f / 2.75f ? 0.9375f : 0.984375f;
        u -= middle / 2.75f;
        // At t = 0, u starts as 1 and the last arc gives 0.015625 + 0.984375, so the result is 0.
        return 1 - (7.5625f * u * u + height);
    }
    default: return t;
    }
}

// There, back and there again.
static float Flash(float t) {
    // Each third of the time is one way: 0.5 becomes 1.5, which is halfway back.
    float way = t * 3;
    return way < 1 ? way : way < 2 ? 2 - way : way - 2;
}

float Eased(Ease ease, float t) {
    t = std::clamp(t, 0.0f, 1.0f);
    switch (ease) {
    case Ease::Unset: return Eased(Ease::OutQuad, t);
    case Ease::Linear:
    case Ease::INTERNAL_Custom: return t;
    case Ease::INTERNAL_Zero: return 1;
    case Ease::Flash: return Flash(t);
    case Ease::InFlash: return Flash(t * t);
    case Ease::OutFlash: return Flash(1 - (1 - t) * (1 - t));
    case Ease::InOutFlash: return Flash(t * t * (3 - 2 * t));
    default: break;
    }
    // The others come in threes: In, Out, InOut.
    int number = int(ease) - int(Ease::InSine);
    if (number < 0 || ease > Ease::InOutBounce) // from a damaged file
        return t;
    Ease curve = Ease(int(ease) - number % 3);
    switch (number % 3) {
    case 0: return In(curve, t);
    // Out is In turned by half a circle: quad at 0.5 gives 1 - 0.25 = 0.75.
    case 1: return 1 - In(curve, 1 - t);
    // The two halves meet at 0.5, as In gives 1 at its end.
    default: return t < 0.5f ? In(curve, 2 * t) / 2 : 1 - In(curve, 2 - 2 * t) / 2;
    }
}

} // namespace engine
