/*
 * Works out the colours of a strip of hues and of a square of shades, and paints a colour function
 * into a new texture, pixel by pixel.
 */
#include "ui/widgets/ColourField.h"

#include "engine/gfx/TextureImage.h"

#include <algorithm>
#include <cmath>

Colour ColourField::Hue(float y) {
    // How far it is from each colour's place, where 0 and 1 are the same.
    auto part = [&](float place) {
        float away = std::abs(std::clamp(y, 0.f, 1.f) - place);
        // At y = 0.5 red is 0.5 away and gets 2 - 3, cut to 0, while green and blue are a sixth
        // away and get 1, which makes cyan.
        return std::clamp(2 - 6 * std::min(away, 1 - away), 0.f, 1.f);
    };
    return {part(0), part(2 / 3.f), part(1 / 3.f), 1};
}

Colour ColourField::Shade(Colour hue, float x, float y) {
    // First towards white, then towards black: a part of 0 at x = 0.25 rises to 0.75, and y = 0.5
    // halves that to 0.375.
    auto mix = [&](float part) { return (part + (1 - x) * (1 - part)) * (1 - y); };
    return {mix(hue.r), mix(hue.g), mix(hue.b), 1};
}

Ref<engine::Texture> ColourField::Paint(int width, int height,
                                        const std::function<Colour(int x, int y)>& colour) {
    engine::Image image(width, height);
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x) {
            const Colour c = colour(x, y);
            const float parts[] = {c.r, c.g, c.b, c.a};
            for (int i = 0; i < 4; ++i)
                image.At(x, y)[i] = std::uint8_t(std::lround(255 * parts[i]));
        }
    return engine::MakeTexture(image);
}
