// MaterialLook: a number that is the same for all materials that look alike, as copies do: what shows them can be drawn
// at once. Part of the drawing.
#pragma once

#include "engine/gfx/Material.h"

namespace engine {

std::uint64_t LookOf(const Material& material);

// The same, but only for what a program of its shader asks for.
std::uint64_t LookIn(const ShaderProgram& program, const Material& material);

} // namespace engine
