// AssetUtility: reads the colours that tables and servers write as "255,128,0,255".
#pragma once

namespace VantaClient {

class AssetUtility {
public:
    // Each part from 0 to 1; all 0, with a line in the log, when there aren't four (three) numbers.
    static Vector4 Str2Vector4(const std::string& from);
    static Vector3 Str2Vector3(const std::string& from);
};

} // namespace VantaClient
