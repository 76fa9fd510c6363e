/*
 * Finds assets by class and name, loads them from their files and remembers them. A class first
 * has to be registered with its AssetKind; FindAsset then turns a name into a file, and LoadAsset
 * returns the remembered asset of that file or has the kind load it. The memory is keyed by class
 * and file, so two names that lead to one file share one asset.
 */
#include "engine/scene/Assets.h"

#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"
#include "engine/files/Files.h"
#include "engine/scene/Clock.h"

#include <map>

namespace engine {

// Inside a function, so the map exists however early the first registration comes.
static std::map<const Type*, AssetKind>& Kinds() {
    static std::map<const Type*, AssetKind> kinds;
    return kinds;
}

static PerWorld<std::map<std::pair<const Type*, std::string>, LoadedAsset>> loaded;

void RegisterAssets(const Type& type, AssetKind kind) { Kinds()[&type] = std::move(kind); }

bool IsAsset(const Type& type) { return Kinds().contains(&type); }

const AssetKind* FindAssetKind(const Type& type) {
    auto kind = Kinds().find(&type);
    return kind == Kinds().end() ? nullptr : &kind->second;
}

Result<Ref<Object>> FindAsset(const Type& type, std::string_view name) {
    const AssetKind* kind = FindAssetKind(type);
    if (!kind)
        return Failure("a " + std::string(type.ShortName()) + " can't be loaded by name");
    // A name that this check turns down ends here, before a path is made from it.
    if (auto safe = Files::Below("", name); !safe)
        return Failure(safe.error());
    auto file = Content::Find(std::string(kind->folder) + std::string(name), kind->endings);
    if (!file)
        return Failure(Format("there is no {0} \"{1}\"", kind->word, name));
    return LoadAsset(type, std::string(name), *file);
}

Result<Ref<Object>> LoadAsset(const Type& type, const std::string& name, const ContentFile& file) {
    if (Ref<Object> known = LoadedAssetOf(type, file))
        return known;
    // Throws for a class that isn't registered; FindAsset has ruled that out already.
    const AssetKind& kind = Kinds().at(&type);
    auto asset = kind.load(name, file);
    if (!asset)
        return Failure(
            Format("the {0} \"{1}\" can't be read: {2}", kind.word, name, asset.error()));
    AddAsset(type, file, *asset);
    return asset;
}

Ref<Object> LoadedAssetOf(const Type& type, const ContentFile& file) {
    auto known = loaded->find({&type, file.Id()});
    if (known == loaded->end() || !known->second.asset)
        return {};
    // Each request renews the frame, so askedFor tells how long nobody has wanted the asset.
    known->second.askedFor = Clock::FrameCount();
    return known->second.asset;
}

void AddAsset(const Type& type, const ContentFile& file, const Ref<Object>& asset) {
    (*loaded)[{&type, file.Id()}] = {asset, Kinds().at(&type).stays, Clock::FrameCount()};
}

std::vector<LoadedAsset> LoadedAssets() {
    // An entry can outlive its asset. LoadedAssetOf treats such an entry as unknown, and here it
    // is dropped.
    std::erase_if(*loaded, [](const auto& entry) { return !entry.second.asset; });
    std::vector<LoadedAsset> all;
    for (const auto& [key, asset] : *loaded)
        all.push_back(asset);
    return all;
}

} // namespace engine
