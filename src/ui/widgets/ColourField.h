// ColourField: the colours that pickers offer, on a strip of hues and a square of shades.
#pragma once

namespace engine {
class Texture;
}

namespace ColourField {

// Red, magenta, blue, cyan, green, yellow and red again, from 0 to 1.
Colour Hue(float y);
// Both from 0 to 1: `x` from white to the hue itself, `y` to black.
Colour Shade(Colour hue, float x, float y);

// `colour` says what stands at a pixel, counted from the upper left corner.
Ref<engine::Texture> Paint(int width, int height,
                           const std::function<Colour(int x, int y)>& colour);

} // namespace ColourField
