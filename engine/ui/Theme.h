// Theme: the values of the house look by name, read once from content/theme/theme.yaml. Lengths are
// pixels of a screen 1080 wide. In code a name does wherever one of the types of ThemeValues.h is
// wanted; everything else is looked up:
//
//   label->SetColour(Theme::Current().colours["ink_soft"]);
#pragma once

#include "engine/base/Map.h"
#include "engine/ui/ThemeValues.h"

#include <string>
#include <string_view>

namespace engine {

// Reading an unknown name throws and names it.
template <class T>
class ThemeTable {
public:
    explicit ThemeTable(std::string_view kind) : kind_(kind) {}
    const T& operator[](std::string_view name) const {
        if (const T* value = Find(name))
            return *value;
        throw Error("the theme has no " + std::string(kind_) + " \"" + std::string(name) + "\"");
    }
    const T* Find(std::string_view name) const { return values_.Get(name); }
    void Add(const std::string& name, T value) { values_[name] = std::move(value); }
    auto begin() const { return values_.begin(); }
    auto end() const { return values_.end(); }

private:
    std::string_view kind_;
    Map<std::string, T> values_;
};

struct Bezier {
    float x1 = 0, y1 = 0, x2 = 1, y2 = 1;
    float At(float t) const; // the part done at time t, both from 0 to 1
};

class Theme {
public:
    static const Theme& Current();

    ThemeTable<Colour> colours{"colour"};
    ThemeTable<Fill> fills{"colour or gradient"};
    ThemeTable<TypeStyle> type{"type style"};
    ThemeTable<float> lengths{"length"}; // of `spacing` and `sizes`; lists go by "head.0"
    ThemeTable<Radius> radii{"radius"};
    ThemeTable<Shadows> shadows{"shadow"};
    ThemeTable<float> times{"time"}; // seconds
    ThemeTable<Bezier> easings{"easing"};

    // Behind heads, goods and missing pictures; the same id always has the same one.
    Fill MoodOf(long long id) const;
};

} // namespace engine
