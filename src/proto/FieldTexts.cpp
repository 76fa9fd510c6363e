#include "proto/FieldTexts.h"

#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace Protos {

std::string FlagText(bool value) { return value ? "1" : "0"; }
bool ReadFlag(std::string_view text) { return text == "1"; }

std::string VectorText(engine::Vector3 value) {
    return engine::Format("{0},{1},{2}", value.x, value.y, value.z);
}
std::optional<engine::Vector3> ReadVector(std::string_view text) {
    float numbers[3];
    auto parts = engine::Split(text, ",");
    if (parts.size() != std::size(numbers))
        return std::nullopt;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        numbers[i] = engine::ToFloat(parts[i], NAN);
        if (!std::isfinite(numbers[i]))
            return std::nullopt;
    }
    return engine::Vector3(numbers[0], numbers[1], numbers[2]);
}

float RoundForSync(float value) { return static_cast<float>(std::round(value * 1000.0) / 1000); }
engine::Vector3 RoundForSync(engine::Vector3 value) {
    return {RoundForSync(value.x), RoundForSync(value.y), RoundForSync(value.z)};
}

} // namespace Protos
