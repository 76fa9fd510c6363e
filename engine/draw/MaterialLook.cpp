/*
 * Condenses materials into 64-bit numbers by which they can be compared quickly. LookOf takes in
 * the whole material, LookIn the part that matters to one program; both start at 0 and feed one
 * piece after another to Mix. Equal numbers make equal looks very likely but don't prove them.
 */
#include "engine/draw/MaterialLook.h"

#include "engine/gfx/Backend.h"

#include <algorithm>

namespace engine {

// Multiplying after each piece makes the order count, so the same pieces in another order give
// another number.
static void Mix(std::uint64_t& look, std::string_view bytes) {
    look = (look ^ std::hash<std::string_view>()(bytes)) * 0x9E3779B97F4A7C15ull;
}

template <class T>
static void Mix(std::uint64_t& look, const T* values, std::size_t count = 1) {
    // Padding bytes could make equal values differ, so types that may have them are refused.
    // Floats are let in by their bits, which sets 0 and -0 apart.
    static_assert(std::has_unique_object_representations_v<T> || std::is_floating_point_v<T>);
    Mix(look, std::string_view(reinterpret_cast<const char*>(values), count * sizeof(T)));
}

static void Mix(std::uint64_t& look, ValueName name, const ShaderValue& value) {
    Mix(look, &name);
    if (const auto* number = std::get_if<float>(&value)) {
        Mix(look, number);
    } else if (const auto* vector = std::get_if<Vector4>(&value)) {
        // Relies on the four parts of the vector lying directly behind one another.
        Mix(look, &vector->x, 4);
    } else if (const auto* matrix = std::get_if<Matrix4>(&value)) {
        Mix(look, matrix->m, 16);
    } else if (const auto* list = std::get_if<std::vector<Vector4>>(&value)) {
        for (const Vector4& one : *list)
            Mix(look, &one.x, 4);
    } else {
        // Textures count by their id, so new pixels in the same texture don't change the look.
        ObjectId texture = std::get<Ref<Texture>>(value).Id();
        Mix(look, &texture);
    }
}

std::uint64_t LookOf(const Material& material) {
    std::uint64_t look = 0;
    Ref<Shader> shader = material.GetShader();
    ObjectId id = shader.Id();
    Mix(look, &id);
    for (const std::string& keyword : material.Keywords())
        Mix(look, keyword);
    if (shader)
        for (const ShaderPass& pass : shader->Passes())
            if (!material.HasPass(pass.name))
                Mix(look, pass.name);
    for (const auto& [name, value] : material.Values().All())
        Mix(look, name, value);
    return look;
}

std::uint64_t LookIn(const ShaderProgram& program, const Material& material) {
    std::uint64_t look = 0;
    // The address stands for the program, so the number means something just while that program
    // exists.
    const ShaderProgram* which = &program;
    Mix(look, &which);
    for (const auto& [name, value] : material.Values().All())
        if (std::holds_alternative<float>(value) || // it may be a state, for which no program asks
            std::ranges::find(program.uniforms, name, &Uniform::name) != program.uniforms.end())
            Mix(look, name, value);
    return look;
}

} // namespace engine
