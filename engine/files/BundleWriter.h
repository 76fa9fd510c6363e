// BundleWriter: puts files of content/ into a Bundle. The same files always make the same bytes, so that
// clients download only what has changed.
//
//   BundleWriter bus({.main = "models/cars/bus.yaml"});
//   bus.Add("models/cars/bus.yaml", text);
//   bus.Add("models/cars/bus.glb", bytes);
//   auto bundle = bus.Finish();
#pragma once

#include "engine/files/Bundle.h"

namespace engine {

class BundleWriter {
public:
    explicit BundleWriter(BundleInfo info = {}) : info_(std::move(info)) {}

    void Add(const std::string& name, std::string bytes) { files_[name] = std::move(bytes); }
    Result<std::string> Finish();

private:
    BundleInfo info_;
    std::map<std::string, std::string> files_;
};

} // namespace engine
