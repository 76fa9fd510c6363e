/*
 * Maps file names to the bundles that hold them and reads files out of those bundles. Open builds
 * the map once from the package's file list, then corrects it by the group list; Has, Read and
 * Names work from that map. Bundles are opened at the first request for one of their files and
 * stay open as long as the source lives.
 */
#include "assets/update/PackageSource.h"

#include "assets/update/PackageFolder.h"
#include "engine/data/Checksum.h"
#include "engine/files/Files.h"

using engine::Bundle;
using engine::Files;

constexpr std::string_view Root = "Assets/HotUpdateResources/";

// "<Assets/HotUpdateResources/pictures/goods/coin.png|pictures\goods.ab>", one a line: what it is, its
// bundle, and more that isn't needed here.
static std::vector<std::vector<std::string>> Records(const std::string& text) {
    std::vector<std::vector<std::string>> records;
    for (std::string line : engine::Split(text, "\n")) {
        line = engine::Trim(line);
        if (!line.starts_with('<') || !line.ends_with('>'))
            continue;
        auto fields = engine::Split(line.substr(1, line.size() - 2), "|");
        if (fields.size() >= 2)
            records.push_back(fields);
    }
    return records;
}

std::shared_ptr<const PackageSource> PackageSource::Open(const std::string& folder,
                                                         const std::set<std::string>& bundles) {
    auto text = Files::Read(folder + "/" + PackageFolder::Lists[0]);
    auto versions = Files::Read(folder + "/" + PackageFolder::Versions);
    if (!text || !versions) {
        Log::Error(!text ? text.error() : versions.error());
        return {};
    }
    // The identity changes with the version text, which is how PackageUpdate tells a new source
    // from the one it shows already.
    std::shared_ptr<PackageSource> source(
        new PackageSource(folder, Format("{0} {1}", folder, engine::Checksum(*versions))));
    // Only files of kept bundles enter, under names without the root, such as
    // "pictures/goods/coin.png".
    for (const auto& fields : Records(*text))
        if (fields[0].starts_with(Root) && bundles.contains(fields[1]))
            source->files_[fields[0].substr(Root.size())] = fields[1];

    // All files with a certain part in their paths may be in one bundle, whatever the list above says. The
    // first such group has them.
    auto groups = Records(Files::Read(folder + "/" + PackageFolder::Lists[2]).value_or(""));
    // Later entries overwrite earlier ones below, so going backwards lets the first group win: if
    // groups 1 and 3 both match a file, 3 claims it first and 1 then takes it over.
    std::ranges::reverse(groups);
    for (const auto& group : groups) {
        auto isIn = [&](const std::string& file) {
            return (std::string(Root) + file).contains(group[0]);
        };
        // Matching files lose their bundle even if the group's own bundle isn't a kept one,
        // because the list's entry for them doesn't hold. Only names that the group's bundle
        // really has are put back.
        std::erase_if(source->files_, [&](const auto& file) { return isIn(file.first); });
        if (bundles.contains(group[1]))
            if (auto bundle = Bundle::OpenFile(source->PlaceOf(group[1])))
                for (const std::string& file : (*bundle)->Names(""))
                    if (isIn(file))
                        source->files_[file] = group[1];
    }
    return source;
}

std::string PackageSource::PlaceOf(const std::string& bundle) const {
    return folder_ + "/" + engine::Replace(bundle, "\\", "/");
}

const Bundle* PackageSource::BundleOf(const std::string& file) const {
    auto found = files_.find(file);
    if (found == files_.end())
        return nullptr;
    Opened& opened = opened_[found->second];
    // Marked as tried before opening, so a damaged bundle is opened and logged once and gives null
    // from then on.
    if (!std::exchange(opened.isTried, true)) {
        std::string path = PlaceOf(found->second);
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
    // The list may name a file that its bundle lacks, so the bundle is asked as well.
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
    // The map is sorted, so names with the same beginning lie together: the walk starts at the
    // first possible one and stops at the first that differs. An empty folder name gives them all.
    for (auto file = files_.lower_bound(folder);
         file != files_.end() && file->first.starts_with(folder); ++file)
        names.push_back(file->first);
    return names;
}
