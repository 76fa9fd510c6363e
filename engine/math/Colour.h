// Colour: red, green, blue and opacity, each from 0 to 1.
#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Holds a colour as four floats, with conversions from bytes and to and from hex text. Arithmetic
// works on opacity just like on the other parts, and values outside 0 to 1 are kept until Lerp's
// `t` or ToHex limits something.
struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    static const Colour White, Black, Clear;

    static constexpr Colour FromBytes(unsigned r, unsigned g, unsigned b, unsigned a = 255) {
        return {r / 255.0f, g / 255.0f, b / 255.0f, a / 255.0f};
    }
    // "#RRGGBB" or "#RRGGBBAA"; the "#" may be missing.
    static std::optional<Colour> Parse(std::string_view text);
    std::string ToHex() const; // "RRGGBBAA"

    constexpr Colour WithAlpha(float alpha) const { return {r, g, b, alpha}; }
    // White leaves the other colour as it is, so this serves for tinting.
    constexpr Colour operator*(Colour c) const { return {r * c.r, g * c.g, b * c.b, a * c.a}; }
    constexpr bool operator==(const Colour&) const = default;

    static constexpr Colour Lerp(Colour from, Colour to, float t) {
        t = t < 0 ? 0 : t > 1 ? 1 : t;
        return {from.r + (to.r - from.r) * t, from.g + (to.g - from.g) * t,
                from.b + (to.b - from.b) * t, from.a + (to.a - from.a) * t};
    }
};
// Defined out here because the struct isn't complete inside its own body.
inline constexpr Colour Colour::White{1, 1, 1, 1}, Colour::Black{0, 0, 0, 1},
    Colour::Clear{0, 0, 0, 0};

} // namespace engine
