/*
 * Converts flags and vectors to field texts and back, and rounds numbers to thousandths.
 */
#include "proto/FieldTexts.h"

namespace Protos {

std::string FlagText(bool value) { return value ? "1" : "0"; }
bool ReadFlag(std::string_view text) { return text == "1"; }

std::string VectorText(engine::Vector3 value) { return engine::ToText(value); }
std::optional<engine::Vector3> ReadVector(std::string_view text) {
    return engine::Vector3::Parse(text);
}

// Calculated in double, with halves going away from zero: 1.2346 becomes 1234.6, then 1235, then
// 1.235.
float RoundForSync(float value) { return static_cast<float>(std::round(value * 1000.0) / 1000); }
engine::Vector3 RoundForSync(engine::Vector3 value) {
    return {RoundForSync(value.x), RoundForSync(value.y), RoundForSync(value.z)};
}

} // namespace Protos
