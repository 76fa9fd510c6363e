#include "core/util/Version.h"

namespace brask {

void Version::Parse(std::string_view version) {
    auto parts = engine::Split(version, ".");
    std::array<int, 3> numbers{};
    for (std::size_t i = 0; i < numbers.size(); ++i) {
        auto number = i < parts.size() ? engine::ParseInteger(parts[i]) : std::nullopt;
        if (!number || !std::in_range<int>(*number))
            throw Error("\"" + std::string(version) + "\" is no version");
        numbers[i] = int(*number);
    }
    _version = version;
    versionNums = numbers;
}

void Version::Parse(int buildCode, int bigCode, int littleCode) {
    versionNums = {buildCode, bigCode, littleCode};
    _version = Format("{0}.{1}.{2}", buildCode, bigCode, littleCode);
}

} // namespace brask
