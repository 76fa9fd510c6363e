/*
 * Works out how light becomes a colour of the screen, and stores the answers for a cube of 32 by
 * 32 by 32 lights in a flat texture. Colour runs the whole chain of adjustments for one light;
 * Table calls it for each entry and blends in a lookup picture if there is one. The table is kept
 * with the settings that it was made from, and is made again when they differ. The order of the
 * steps in Colour matters, as several of them clamp or bend the values that the next ones get.
 */
#include "engine/draw/Grading.h"

#include "engine/math/Quaternion.h"

#include <algorithm>
#include <cmath>

namespace engine {

namespace {

constexpr int Side = 32; // as in finish.glsl
constexpr float Brightest = 8;

// Linear and ToScreen are the two directions of the sRGB curve. ToScreen also clamps to 0 to 1, so
// light above 1 doesn't survive a trip there and back.
float Linear(float c) { return c <= 0.04045f ? c / 12.92f : std::pow((c + 0.055f) / 1.055f, 2.4f); }
float ToScreen(float c) {
    c = std::clamp(c, 0.0f, 1.0f);
    return c <= 0.0031308f ? c * 12.92f : 1.055f * std::pow(c, 1 / 2.4f) - 0.055f;
}
Vector3 Each(Vector3 v, float (*f)(float)) { return {f(v.x), f(v.y), f(v.z)}; }
Vector3 Above0(Vector3 v) {
    return {std::max(v.x, 0.0f), std::max(v.y, 0.0f), std::max(v.z, 0.0f)};
}
float Grey(Vector3 c) { return c.x * 0.2126f + c.y * 0.7152f + c.z * 0.0722f; }
// A smooth step from 0 to 1. The smallest width of 1e-4 prevents a division by zero when both
// limits are the same.
float Step(float from, float to, float x) {
    float t = std::clamp((x - from) / std::max(to - from, 1e-4f), 0.0f, 1.0f);
    return t * t * (3 - 2 * t);
}

// Warmer light has more red and less blue in it; the brightness stays.
Vector3 Balance(Vector3 c, float temperature, float tint) {
    float warm = temperature / 100, pink = tint / 100;
    Vector3 gain{std::exp2(warm * 0.45f + pink * 0.15f), std::exp2(-pink * 0.25f),
                 std::exp2(-warm * 0.7f + pink * 0.15f)};
    // Dividing by the grey of the gain keeps white as bright as it was. A temperature of 100 gives
    // gains of about 1.37, 1 and 0.62 with a grey of 1.05, so white becomes about 1.30, 0.95 and
    // 0.59.
    return c * gain / Grey(gain);
}

// The fourth part shifts all three channels alike; {1, 1, 1, 0} yields a plain one.
Vector3 Wheel(Vector4 v) { return Vector3{v.x, v.y, v.z} + Vector3{v.w, v.w, v.w}; }

// Dark tones towards one colour and bright ones towards another, as when papers are tinted.
Vector3 Split(Vector3 c, const ColourLook& look) {
    // A tint of 0.5 gives the base back in both branches, which is why the tints below are mixed
    // from 0.5.
    auto overlay = [](float base, float tint) {
        return base < 0.5f ? 2 * base * tint + base * base * (1 - 2 * tint)
                           : std::sqrt(base) * (2 * tint - 1) + 2 * base * (1 - tint);
    };
    float bright = std::clamp(Grey(c) + look.splitBalance / 100, 0.0f, 1.0f);
    auto tint = [&](float base, float dark, float light) {
        base = std::clamp(base, 0.0f, 1.0f);
        base = overlay(base, std::lerp(0.5f, dark, 1 - bright));
        return overlay(base, std::lerp(0.5f, light, bright));
    };
    return {tint(c.x, look.splitShadows.r, look.splitHighlights.r),
            tint(c.y, look.splitShadows.g, look.splitHighlights.g),
            tint(c.z, look.splitShadows.b, look.splitHighlights.b)};
}

// Greys lie on the axis and stay as they are. Strong colours may get negative parts, which the
// caller cuts off afterwards.
Vector3 TurnHue(Vector3 c, float degrees) {
    if (degrees == 0)
        return c;
    // About the axis of greys.
    Quaternion turn = Quaternion::FromAxis(Vector3{1, 1, 1}.Normalised(), degrees);
    return turn * c;
}

// Unchanged up to 0.7, then ever closer to 1 without passing it: 1 becomes about 0.89.
float SoftEnd(float v) { return v < 0.7f ? v : 0.7f + 0.3f * (1 - std::exp(-(v - 0.7f) / 0.3f)); }
float Film(float v) {
    v *= 0.6f;
    return v * (2.51f * v + 0.03f) / (v * (2.43f * v + 0.59f) + 0.14f);
}

// The colour of a picture of slices, between its nearest entries.
Vector3 LookUp(const std::vector<std::uint8_t>& pixels, int side, Vector3 colour) {
    // Expects a colour from 0 to 1. The eight corners around the place are weighted by nearness,
    // and their weights add up to one.
    float place[3] = {colour.x * float(side - 1), colour.y * float(side - 1),
                      colour.z * float(side - 1)};
    Vector3 sum;
    for (int corner = 0; corner < 8; ++corner) {
        int at[3];
        float weight = 1;
        for (int i = 0; i < 3; ++i) {
            float low = std::floor(place[i]), part = place[i] - low;
            bool isHigh = corner >> i & 1;
            // At a colour of exactly 1 the higher neighbour would lie outside the picture; it is
            // held at the last entry, where its weight is 0 anyway.
            at[i] = std::min(int(low) + isHigh, side - 1);
            weight *= isHigh ? part : 1 - part;
        }
        const std::uint8_t* pixel =
            &pixels[(std::size_t(at[1]) * side * side + at[2] * side + at[0]) * 4];
        sum += Vector3{float(pixel[0]), float(pixel[1]), float(pixel[2])} * (weight / 255);
    }
    return sum;
}

} // namespace

Vector3 Grading::Colour(const ColourLook& look, Vector3 light) {
    Vector3 filter = Each({look.filter.r, look.filter.g, look.filter.b}, &Linear);
    Vector3 c = Balance(light * std::exp2(look.exposure), look.temperature, look.tint);
    // Contrast turns about a middle grey, in steps of brightness.
    if (look.contrast != 0) {
        // A contrast of 100 doubles the distance from 0.18 in powers of two: 0.36, one step above,
        // becomes 0.72, two steps above. The floor of 1e-5 keeps the logarithm away from zero.
        float power = look.contrast / 100 + 1;
        auto turn = [power](float v) {
            return 0.18f * std::exp2(std::log2(std::max(v, 1e-5f) / 0.18f) * power);
        };
        c = {turn(c.x), turn(c.y), turn(c.z)};
    }
    c = Above0(c * filter);
    // Skipped for the usual tints, as the way through screen colours would cut light off at 1 even
    // where the tints change nothing.
    if (look.splitShadows != ColourLook().splitShadows ||
        look.splitHighlights != ColourLook().splitHighlights)
        c = Each(Split(Each(c, &ToScreen), look), &Linear);
    const float* m = look.mixer;
    c = Vector3{m[0] * c.x + m[1] * c.y + m[2] * c.z, m[3] * c.x + m[4] * c.y + m[5] * c.z,
                m[6] * c.x + m[7] * c.y + m[8] * c.z} /
        100;

    float grey = Grey(c);
    // The three weights add up to one. With the usual limits a grey of 0.15 is half shadow and
    // half midtone, with no highlight.
    float dark = 1 - Step(look.toneLimits.x, look.toneLimits.y, grey);
    float bright = Step(look.toneLimits.z, look.toneLimits.w, grey);
    c = c * (Wheel(look.shadows) * dark + Wheel(look.midtones) * (1 - dark - bright) +
             Wheel(look.highlights) * bright);

    // A lift of one is neutral, so one is taken off before it is added as a small shift.
    Vector3 lift = (Wheel(look.lift) - Vector3::One) * 0.15f, gamma = Wheel(look.gamma);
    c = Above0(c * Wheel(look.gain) + lift);
    // Needs values that aren't negative, which Above0 has just ensured; the lower bound keeps the
    // exponent finite.
    auto bend = [](float v, float by) { return std::pow(v, 1 / std::max(by, 0.05f)); };
    c = {bend(c.x, gamma.x), bend(c.y, gamma.y), bend(c.z, gamma.z)};

    c = TurnHue(c, look.hueShift);
    grey = Grey(c);
    bool isNeutral = look.curve == ToneCurve::Neutral;
    float saturation = (1 + look.saturation / 100) * (isNeutral ? 1.06f : 1);
    // Stretches the distance from grey: a saturation of -100 leaves grey alone.
    c = Above0(Vector3{grey, grey, grey} + (c - Vector3{grey, grey, grey}) * saturation);
    if (isNeutral)
        c = Each(c, &SoftEnd);
    else if (look.curve == ToneCurve::Film)
        c = Each(c, &Film);
    return Each(c, &ToScreen);
}

Ref<Texture> Grading::Table(const Look& look) {
    if (look.colours == ColourLook() && look.lookupPart == 0)
        return {};
    // Making the table takes 32768 runs of Colour, so an unchanged look gets the one from before.
    if (isMade_ && table_ && look.colours == made_ && look.lookup == lookup_ &&
        look.lookupPart == lookupPart_)
        return table_;
    made_ = look.colours;
    lookup_ = look.lookup;
    lookupPart_ = look.lookupPart;
    isMade_ = true;

    std::vector<std::uint8_t> picture;
    int side = 0;
    // A lookup picture has to be a row of square slices, such as 1024 by 32. With another shape
    // side stays 0 and the picture is left out.
    if (look.lookup && look.lookupPart > 0 &&
        look.lookup->Width() == look.lookup->Height() * look.lookup->Height()) {
        side = look.lookup->Height();
        picture = look.lookup->Read(Rows::FromTop);
    }
    std::vector<std::uint8_t> pixels(std::size_t(Side) * Side * Side * 4);
    auto light = [](int i) {
        // The cube puts more entries where it is dark: entry 1 stands for about 0.0003, entry 16
        // for 1.1 and entry 31 for 8.
        float v = float(i) / (Side - 1);
        return v * v * v * Brightest;
    };
    for (int g = 0; g < Side; ++g)
        for (int b = 0; b < Side; ++b)
            for (int r = 0; r < Side; ++r) {
                Vector3 colour = Colour(look.colours, {light(r), light(g), light(b)});
                if (side > 1)
                    colour = Vector3::Lerp(colour, LookUp(picture, side, colour), look.lookupPart);
                // Green chooses the row, blue the slice and red the column within it, the same
                // layout that LookUp reads.
                std::uint8_t* pixel = &pixels[(std::size_t(g) * Side * Side + b * Side + r) * 4];
                const float parts[] = {colour.x, colour.y, colour.z, 1};
                for (int i = 0; i < 4; ++i)
                    pixel[i] = std::uint8_t(std::clamp(parts[i], 0.0f, 1.0f) * 255 + 0.5f);
            }
    if (!table_)
        table_ = Create<Texture>(TextureInfo{.width = Side * Side, .height = Side});
    table_->Update(0, 0, Side * Side, Side, pixels);
    return table_;
}

} // namespace engine
