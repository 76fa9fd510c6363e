// The values of the house look that widgets take by name, from code and from templates:
//
//   picture->SetFill("accent");
//   label->SetStyle("heading");
//
// An unknown name throws.
#pragma once

#include "engine/base/Value.h"
#include "engine/gfx/PaintShape.h"
#include "engine/math/Colour.h"

#include <string_view>
#include <vector>

namespace engine {

template <class T>
concept Name = std::convertible_to<T, std::string_view>;

// What fills a shape: a colour or a gradient straight down. Where the theme has both under one name,
// "accent" is the colour and "accent gradient" the gradient.
struct Fill {
    Colour top = Colour::Clear, bottom = Colour::Clear;

    constexpr Fill() = default; // nothing
    constexpr Fill(Colour colour) : top(colour), bottom(colour) {}
    constexpr Fill(Colour top, Colour bottom) : top(top), bottom(bottom) {}
    Fill(Name auto name) : Fill(Named(name)) {}
    static Fill Named(std::string_view name);

    bool IsNothing() const { return top.a == 0 && bottom.a == 0; }
    bool operator==(const Fill&) const = default;
};

struct TypeStyle {
    float size = 40, lineHeight = 56;
    bool bold = false;

    TypeStyle() = default;
    TypeStyle(float size, float lineHeight, bool bold)
        : size(size), lineHeight(lineHeight), bold(bold) {}
    TypeStyle(Name auto name) : TypeStyle(Named(name)) {}
    static TypeStyle Named(std::string_view name);

    bool operator==(const TypeStyle&) const = default;
};

// The corners of a shape: "large"; "huge top" rounds only the upper two; "large tail-left" has the
// small corner of a chat bubble at its lower left, "tail-right" at its lower right.
struct Radius {
    static constexpr float Round = -1; // half of the height
    static constexpr float Door = -2;  // half of the width
    float topLeft = 0, topRight = 0, bottomRight = 0, bottomLeft = 0;

    Radius() = default;
    Radius(float all) : Radius(all, all) {}
    Radius(float top, float bottom)
        : topLeft(top), topRight(top), bottomRight(bottom), bottomLeft(bottom) {}
    Radius(Name auto name) : Radius(Named(name)) {}
    static Radius Named(std::string_view name);

    Radii For(Vector2 size) const;
    bool operator==(const Radius&) const = default;
};

struct Shadow {
    float y = 0, blur = 0;
    Colour colour;
    bool operator==(const Shadow&) const = default;
};
struct Shadows {
    std::vector<Shadow> all;

    Shadows() = default;
    explicit Shadows(std::vector<Shadow> all) : all(std::move(all)) {}
    Shadows(Name auto name) : Shadows(Named(name)) {}
    static Shadows Named(std::string_view name);

    bool operator==(const Shadows&) const = default;
};

// A line around a shape, as wide as the look's outlines unless a width follows: "second", "line 3".
struct Outline {
    Colour colour = Colour::Clear;
    float width = 0;

    Outline() = default;
    Outline(Colour colour, float width) : colour(colour), width(width) {}
    Outline(Name auto name) : Outline(Named(name)) {}
    static Outline Named(std::string_view name);

    bool operator==(const Outline&) const = default;
};

template <>
struct ValueTypeFor<Fill> {
    static const ValueType& Instance();
};
template <>
struct ValueTypeFor<TypeStyle> {
    static const ValueType& Instance();
};
template <>
struct ValueTypeFor<Radius> {
    static const ValueType& Instance();
};
template <>
struct ValueTypeFor<Shadows> {
    static const ValueType& Instance();
};
template <>
struct ValueTypeFor<Outline> {
    static const ValueType& Instance();
};

} // namespace engine
