/*
 * Turns a YAML map of bundle names to lists into a manifest, and looks names up in it.
 */
#include "assets/bundles/AssetBundleManifest.h"

#include "engine/data/Yaml.h"
#include "engine/files/Content.h"

namespace brask::assetmanager {

DESCRIBE(AssetBundleManifest, Object)

std::vector<std::string> AssetBundleManifest::GetDirectDependencies(
    const std::string& bundle) const {
    const auto* needs = mNeeds.Get(bundle);
    return needs ? *needs : std::vector<std::string>();
}

Result<Ref<Object>> AssetBundleManifest::Load(const std::string& name,
                                              const engine::ContentFile& file) {
    auto text = file.Read();
    // A failed read takes the same shape as a failed parse, so the one check below covers both.
    auto yaml = text ? engine::Yaml::Parse(*text, name + ".yaml") : engine::Failure(text.error());
    if (!yaml)
        return engine::Failure(yaml.error());
    auto manifest = Create<AssetBundleManifest>();
    // A bundle with an empty list gets no entry; lookups answer it like an unknown name.
    for (const auto& bundle : yaml->Members())
        for (const auto& needed : bundle.value.Items())
            manifest->mNeeds[bundle.key].push_back(needed.AsText());
    return manifest;
}

} // namespace brask::assetmanager
