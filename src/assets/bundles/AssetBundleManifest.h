// AssetBundleManifest: which bundles each bundle needs. It comes in a bundle of its own, as
// "bundles/AssetBundleManifest.yaml":
//
//   prefabs/cars/bus.ab: [prefabs/cars/wheels.ab, prefabs/signs.ab]
#pragma once

namespace engine {
struct ContentFile;
}

namespace brask::assetmanager {

class AssetBundleManifest final : public Object {
    DESCRIBED(AssetBundleManifest)

    // Directly; none when it doesn't know the bundle.
    std::vector<std::string> GetDirectDependencies(const std::string& bundle) const;

    static Result<Ref<Object>> Load(const std::string& name, const engine::ContentFile& file);

private:
    Map<std::string, std::vector<std::string>> mNeeds;
};

} // namespace brask::assetmanager
