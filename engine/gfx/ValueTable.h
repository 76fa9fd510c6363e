// ValueTable: named numbers, colours, vectors, matrices and textures, from which shaders take what
// they ask for by name. Materials have one each, Graphics::Shared() is the one that all share.
#pragma once

#include "engine/gfx/Texture.h"
#include "engine/math/Colour.h"
#include "engine/math/Matrix4.h"

#include <optional>
#include <string_view>
#include <variant>
#include <vector>

namespace engine {

// A name as a number. Made from a text by a look-up; keep it where speed matters.
class ValueName {
public:
    ValueName(std::string_view name);
    ValueName(const char* name) : ValueName(std::string_view(name)) {}
    ValueName(const std::string& name) : ValueName(std::string_view(name)) {}

    std::string_view Text() const;
    auto operator<=>(const ValueName&) const = default;

private:
    int number_;
};

// Integers are numbers too; colours are vectors.
using ShaderValue = std::variant<float, Vector4, Matrix4, Ref<Texture>, std::vector<Vector4>>;

class ValueTable {
public:
    void Set(ValueName name, ShaderValue value);
    void Remove(ValueName name);
    const ShaderValue* Find(ValueName name) const;

    // Changes with every change, and no two tables have the same, unless they are copies.
    unsigned Version() const { return version_; }
    void Changed() { version_ = ++lastVersion_; } // for what belongs to them, such as keywords

    // In the order of ValueName.
    const std::vector<std::pair<ValueName, ShaderValue>>& All() const { return values_; }

private:
    std::vector<std::pair<ValueName, ShaderValue>> values_;
    unsigned version_ = 0; // 0: an empty table
    static inline unsigned lastVersion_ = 0;
};

} // namespace engine
