// Flags and vectors as they stand in the text fields of messages, and the rounding of what is sent
// over and over. Numbers there are those of engine::ToText.
#pragma once

#include "engine/math/Vector.h"

#include <optional>
#include <string>
#include <string_view>

namespace Protos {

std::string FlagText(bool value);              // "1" or "0"
bool ReadFlag(std::string_view text);          // whatever isn't "1" is a no
std::string VectorText(engine::Vector3 value); // "1,-2.5,0"
// None unless these are three numbers.
std::optional<engine::Vector3> ReadVector(std::string_view text);

// To the nearest thousandth: a place that trembles by less is no news to the room.
float RoundForSync(float value);
engine::Vector3 RoundForSync(engine::Vector3 value);

} // namespace Protos
