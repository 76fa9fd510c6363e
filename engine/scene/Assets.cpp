#include "engine/scene/Assets.h"

#include "engine/base/Map.h"
#include "engine/base/PerWorld.h"
#include "engine/base/Type.h"

#include <map>

namespace engine {

static std::map<const Type*, AssetLoader>& Loaders() {
    static std::map<const Type*, AssetLoader> loaders;
    return loaders;
}

void RegisterAssets(const Type& type, AssetLoader loader) { Loaders()[&type] = loader; }

bool IsAsset(const Type& type) { return Loaders().contains(&type); }

Result<Ref<Object>> FindAsset(const Type& type, std::string_view name) {
    static PerWorld<std::map<const Type*, Map<std::string, Ref<Object>>>> loaded;
    auto loader = Loaders().find(&type);
    if (loader == Loaders().end())
        return Failure("a " + std::string(type.ShortName()) + " can't be loaded by name");
    auto& known = (*loaded)[&type];
    if (const Ref<Object>* asset = known.Get(name); asset && *asset)
        return *asset;
    auto asset = loader->second(std::string(name));
    if (asset)
        known[std::string(name)] = *asset;
    return asset;
}

} // namespace engine
