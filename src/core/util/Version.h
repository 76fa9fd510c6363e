// Version: a version number of three parts, "1.10.2". Only the numbers count: "1.02.3" is 1.2.3.
// Not in use yet: GetBuildVersion, GetBigVersion, GetLittleVersion, UpgradeBigVersion, UpgradeLittleVersion,
// DecreaseVersion.
#pragma once

#include <array>
#include <compare>
#include <string>
#include <string_view>

namespace brask {

class Version {
public:
    Version() : Version("1.0.1") {}
    explicit Version(std::string_view version) { Parse(version); }
    Version(int buildCode, int bigCode, int littleCode) { Parse(buildCode, bigCode, littleCode); }

    // Further parts are left out. Throws without three whole numbers, and stays as it was.
    void Parse(std::string_view version);
    void Parse(int buildCode, int bigCode, int littleCode);
    void Parse(const std::array<int, 3>& version) { Parse(version[0], version[1], version[2]); }

    const std::string& version() const { return _version; } // as it was given
    const std::string& ToString() const { return _version; }
    int GetBuildVersion() const { return versionNums[0]; }
    int GetBigVersion() const { return versionNums[1]; }
    int GetLittleVersion() const { return versionNums[2]; }

    bool operator==(const Version& other) const { return versionNums == other.versionNums; }
    auto operator<=>(const Version& other) const { return versionNums <=> other.versionNums; }

    void UpgradeBigVersion() { Parse(versionNums[0], versionNums[1] + 1, 0); }
    void UpgradeLittleVersion() { Parse(versionNums[0], versionNums[1], versionNums[2] + 1); }
    Version DecreaseVersion() const { // 1.2.0 gives 1.2.-1
        return {versionNums[0], versionNums[1], versionNums[2] - 1};
    }

private:
    std::string _version;
    std::array<int, 3> versionNums{};
};

} // namespace brask
