#include "engine/ui/ThemeValues.h"

#include "engine/ui/Theme.h"

namespace engine {

Fill Fill::Named(std::string_view name) {
    return name == "none" ? Fill() : Theme::Current().fills[name];
}

TypeStyle TypeStyle::Named(std::string_view name) { return Theme::Current().type[name]; }

Radius Radius::Named(std::string_view name) {
    const auto& radii = Theme::Current().radii;
    // Without a space this is npos: substr(0, npos) is then the whole name, and no part follows.
    std::size_t space = name.find(' ');
    Radius radius = radii[name.substr(0, space)];
    std::string_view part = space == std::string_view::npos ? "" : name.substr(space + 1);
    if (part == "top")
        radius.bottomLeft = radius.bottomRight = 0;
    else if (part == "bottom")
        radius.topLeft = radius.topRight = 0;
    else if (part == "tail-left")
        radius.bottomLeft = radii["tail"].bottomLeft;
    else if (part == "tail-right")
        radius.bottomRight = radii["tail"].bottomRight;
    else if (!part.empty())
        throw Error("corners are top, bottom, tail-left or tail-right, not \"" + std::string(part) +
                    "\"");
    return radius;
}

Radii Radius::For(Vector2 size) const {
    // A door 120 wide with feet of 24 gets upper corners of 60 and lower ones of 12; at 200 wide
    // they are 100 and 24. The test for radius >= 0 keeps the marks themselves from being halved.
    auto length = [&](float radius) {
        // Small doors keep their shape with smaller feet.
        if (topLeft == Door && radius >= 0 && size.x < 160)
            return radius / 2;
        return radius == Round ? size.y / 2 : radius == Door ? size.x / 2 : radius;
    };
    return {length(topLeft), length(topRight), length(bottomRight), length(bottomLeft)};
}

Shadows Shadows::Named(std::string_view name) { return Theme::Current().shadows[name]; }

Outline Outline::Named(std::string_view name) {
    if (name == "none")
        return {};
    const Theme& theme = Theme::Current();
    std::size_t space = name.find(' ');
    // Looked up even where a width follows, so the theme must have the length "outline".
    float width = theme.lengths["outline"];
    if (space != std::string_view::npos) {
        auto number = ParseNumber(name.substr(space + 1));
        if (!number)
            throw Error("an outline is a colour and a width, not \"" + std::string(name) + "\"");
        width = float(*number);
    }
    return {theme.colours[name.substr(0, space)], width};
}

namespace {

// Templates hold these values by name only, so that they can't set any by hand.
template <class T>
class NamedValue final : public TypedValue<ValueType, T> {
public:
    // The value doesn't remember its name, so there is none to write.
    Json Write(const void*) const override { return {}; }
    bool Read(void* value, const Json& json) const override {
        *static_cast<T*>(value) = T::Named(json.AsText());
        return true;
    }
    void Copy(void* to, const void* from) const override {
        *static_cast<T*>(to) = *static_cast<const T*>(from);
    }
    // A T is taken as it is, text as a name. Anything else gives false, while an unknown name
    // throws.
    bool Set(void* value, const Any& from) const override {
        if (TypedValue<ValueType, T>::Set(value, from))
            return true;
        auto name = from.TryAs<std::string>();
        return name && Read(value, Json(*name));
    }
};

template <class T>
const ValueType& NamedValueOf() {
    // One for each T, made at first use; it stays, as ValueTypeFor hands out references to it.
    static const NamedValue<T> value;
    return value;
}

} // namespace

const ValueType& ValueTypeFor<Fill>::Instance() { return NamedValueOf<Fill>(); }
const ValueType& ValueTypeFor<TypeStyle>::Instance() { return NamedValueOf<TypeStyle>(); }
const ValueType& ValueTypeFor<Radius>::Instance() { return NamedValueOf<Radius>(); }
const ValueType& ValueTypeFor<Shadows>::Instance() { return NamedValueOf<Shadows>(); }
const ValueType& ValueTypeFor<Outline>::Instance() { return NamedValueOf<Outline>(); }

} // namespace engine
