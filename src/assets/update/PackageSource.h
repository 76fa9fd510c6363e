// PackageSource: gives Content the files of a package's bundles, which it opens as they are needed. In the
// place of a damaged one comes what was installed with the client.
#pragma once

#include "engine/files/Bundle.h"

#include <set>

class PackageSource final : public engine::ContentSource {
public:
    static std::shared_ptr<const PackageSource> Open(const std::string& folder,
                                                     const std::set<std::string>& bundles);

    bool Has(const std::string& name) const override;
    Result<std::string> Read(const std::string& name) const override;
    std::vector<std::string> Names(const std::string& folder) const override;

private:
    struct Opened {
        std::shared_ptr<const engine::Bundle> bundle;
        bool isTried = false;
    };
    PackageSource(std::string folder, std::string identity)
        : ContentSource(std::move(identity)), folder_(std::move(folder)) {}
    std::string PlaceOf(const std::string& bundle) const;
    const engine::Bundle* BundleOf(const std::string& file) const; // none when it is damaged

    std::string folder_;
    std::map<std::string, std::string> files_; // with their bundles
    mutable std::map<std::string, Opened> opened_;
};
