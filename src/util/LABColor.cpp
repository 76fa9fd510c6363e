#include "util/LABColor.h"

#include <cmath>

static float Light(float part) {
    return part <= 0.04045f ? part / 12.92f : std::pow((part + 0.055f) / 1.055f, 2.4f);
}
static float Seen(float part) {
    return part > 216.f / 24389 ? std::cbrt(part) : (24389.f / 27 * part + 16) / 116;
}

LABColor::LABColor(Colour color) {
    float r = Light(color.r), g = Light(color.g), blue = Light(color.b);
    // Of daylight's white.
    float x = Seen((0.4124564f * r + 0.3575761f * g + 0.1804375f * blue) / 0.95047f);
    float y = Seen(0.2126729f * r + 0.7151522f * g + 0.0721750f * blue);
    float z = Seen((0.0193339f * r + 0.1191920f * g + 0.9503041f * blue) / 1.08883f);
    l = 116 * y - 16;
    a = 500 * (x - y);
    b = 200 * (y - z);
}
