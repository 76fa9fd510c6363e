#include "assets/cache/AssetUtility.h"

namespace VantaClient {

template <std::size_t Count>
static std::array<float, Count> Read(const char* function, const std::string& from) {
    std::array<float, Count> parts{};
    auto texts = engine::Split(from, ",");
    if (texts.size() != Count) {
        Log::Info(Format("{0} :{1}  长度不对", function, from));
        return parts;
    }
    for (std::size_t i = 0; i < Count; ++i)
        parts[i] = engine::ToFloat(texts[i]) / 255;
    return parts;
}

Vector4 AssetUtility::Str2Vector4(const std::string& from) {
    auto [x, y, z, w] = Read<4>("Str2Vector4", from);
    return {x, y, z, w};
}

Vector3 AssetUtility::Str2Vector3(const std::string& from) {
    auto [x, y, z] = Read<3>("Str2Vector3", from);
    return {x, y, z};
}

} // namespace VantaClient
