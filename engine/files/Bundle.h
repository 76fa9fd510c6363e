// Bundle: files of content/ that arrive together: a zip archive with the files under their names and
// "bundle.yaml", which says what it is. BundleWriter makes them.
//
//   auto bundle = Bundle::Open(bytes);
//   if (bundle)
//       Content::Add(*bundle, Content::Place::AfterInstalled);
#pragma once

#include "engine/data/Zip.h"
#include "engine/files/Content.h"

#include <map>

namespace engine {

struct BundleInfo {
    // The file that the others are there for: "models/cars/bus.yaml"; may be "".
    std::string main = {};
    // By which it may be asked for too, in lower case: "assets/cars/bus.prefab".
    std::string path = {};
    std::vector<std::string> needs = {}; // names of other bundles
};

class Bundle final : public ContentSource {
public:
    static constexpr std::string_view InfoFile = "bundle.yaml";

    // An error when it is damaged, or has a name that leads out of content/.
    static Result<std::shared_ptr<const Bundle>> Open(std::string bytes);
    static Result<std::shared_ptr<const Bundle>> OpenFile(const std::string& path);

    const BundleInfo& Info() const { return info_; }

    bool Has(const std::string& name) const override;
    Result<std::string> Read(const std::string& name) const override;
    std::vector<std::string> Names(const std::string& folder) const override;

private:
    static Result<std::shared_ptr<const Bundle>> Make(Result<ZipReader> archive);
    Bundle(ZipReader archive, std::string identity);

    ZipReader archive_;
    std::map<std::string, std::size_t> entries_;
    BundleInfo info_;
};

} // namespace engine
