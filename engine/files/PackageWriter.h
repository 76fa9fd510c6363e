// PackageWriter: packs a folder like content/ for the content server: a bundle for each folder in it, and
// the lists by which clients learn what has changed.
//
//   PackageWriter main("content", "Main");
//   main.VersionLogs();                // "2026-04-01 12:00|1774958400|false", then a line for each bundle
//   main.Pack("pictures\\goods.ab");   // its bytes
//
// The client asks it too: what was installed with it counts as such bundles.
#pragma once

#include "engine/base/Errors.h"

#include <map>
#include <string>
#include <vector>

namespace engine {

struct PackedBundle {
    std::vector<std::string> files; // names in content/
    long long size = 0;             // packed
    unsigned checksum = 0;
};

class PackageWriter {
public:
    // Everything belongs to "Main", but for what lies in a folder AddOns/NAME/, such as
    // pictures/AddOns/NAME/: that is the package NAME. What only who runs the system decides, such as
    // settings.yaml, is in none.
    PackageWriter(std::string folder, std::string package);

    const std::map<std::string, PackedBundle>& Bundles() const { return bundles_; }
    int Version() const { return version_; } // grows with each change
    Result<std::string> Pack(const std::string& bundle) const;

    std::string VersionLogs() const;
    std::string FileLogs() const;

private:
    void Measure();

    std::string folder_;
    std::map<std::string, PackedBundle> bundles_; // folders are parted by "\" in their names
    int version_ = 0;
};

} // namespace engine
