/*
 * Averages red, green and blue over every fourth pixel, across and down, of the screen inside a
 * circle; without arguments, the circle is wide enough for the whole picture.
 */
#include "tour/Brightness.h"

#include "engine/gfx/Graphics.h"
#include "engine/gfx/RenderTexture.h"
#include "engine/gfx/TextureImage.h"

using engine::Graphics;

float Brightness() {
    return Brightness(Vector2(float(Graphics::Width()), float(Graphics::Height())) / 2, 1e5f);
}

float Brightness(Vector2 middle, float radius) {
    const engine::Image picture = engine::ReadImage(*Graphics::Screen());
    constexpr int step = 4, channels = 3; // every pixel would take longer, and say the same
    double sum = 0;
    int count = 0;
    // Rows count from the top but middle from below, hence Height() - y.
    for (int y = 0; y < picture.Height(); y += step)
        for (int x = 0; x < picture.Width(); x += step)
            if ((Vector2(float(x), float(picture.Height() - y)) - middle).Length() < radius)
                for (int i = 0; i < channels; ++i, ++count)
                    sum += picture.At(x, y)[i];
    // count is of channels, not pixels; 0 when the circle meets no sampled pixel.
    return count > 0 ? float(sum / count / 255) : 0;
}
