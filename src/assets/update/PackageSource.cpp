#include "assets/update/PackageSource.h"

#include "assets/update/PackageFolder.h"
#include "engine/data/Checksum.h"
#include "engine/files/Files.h"

using engine::Bundle;
using engine::Files;

constexpr std::string_view Root = "Assets/HotUpdateResources/";

std::shared_ptr<const PackageSource> PackageSource::Open(const std::string& folder,
                                                         const std::set<std::string>& bundles) {
    // "<Assets/HotUpdateResources/pictures/goods/coin.png|pictures\goods.ab>", one a line
    auto text = Files::Read(folder + "/" + PackageFolder::Lists[0]);
    auto versions = Files::Read(folder + "/" + PackageFolder::Versions);
    if (!text || !versions) {
        Log::Error(!text ? text.error() : versions.error());
        return {};
    }
    std::shared_ptr<PackageSource> source(
        new PackageSource(folder, Format("{0} {1}", folder, engine::Checksum(*versions))));
    for (std::string line : engine::Split(*text, "\n")) {
        line = engine::Trim(line);
        if (!line.starts_with("<" + std::string(Root)) || !line.ends_with('>'))
            continue;
        line = line.substr(Root.size() + 1, line.size() - Root.size() - 2);
        auto fields = engine::Split(line, "|");
        if (fields.size() >= 2 && bundles.contains(fields[1]))
            source->files_[fields[0]] = fields[1];
    }
    return source;
}

const Bundle* PackageSource::BundleOf(const std::string& file) const {
    auto found = files_.find(file);
    if (found == files_.end())
        return nullptr;
    Opened& opened = opened_[found->second];
    if (!std::exchange(opened.isTried, true)) {
        std::string path = folder_ + "/" + engine::Replace(found->second, "\\", "/");
        if (auto bundle = Bundle::OpenFile(path))
            opened.bundle = *bundle;
        else
            Log::Error(path + " is passed over: " + bundle.error());
    }
    return opened.bundle.get();
}

bool PackageSource::Has(const std::string& name) const {
    if (name.ends_with('/'))
        return !Names(name).empty();
    const Bundle* bundle = BundleOf(name);
    return bundle && bundle->Has(name);
}

Result<std::string> PackageSource::Read(const std::string& name) const {
    const Bundle* bundle = BundleOf(name);
    auto bytes = bundle ? bundle->Read(name) : engine::Failure("there is no file " + name);
    if (bytes || !bundle)
        return bytes;
    Log::Error(name + " is damaged: " + bytes.error());
    return Files::Read(Files::ContentFolder() + "/" + name);
}

std::vector<std::string> PackageSource::Names(const std::string& folder) const {
    std::vector<std::string> names;
    for (auto file = files_.lower_bound(folder);
         file != files_.end() && file->first.starts_with(folder); ++file)
        names.push_back(file->first);
    return names;
}
