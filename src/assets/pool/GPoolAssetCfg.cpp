/*
 * Turns a YAML file into a list of pool settings. Load() passes a failure to read or to parse on
 * to the caller; after that it succeeds, even with an empty list.
 */
#include "assets/pool/GPoolAssetCfg.h"

#include "engine/data/Yaml.h"
#include "engine/files/Content.h"

namespace brask::assetmanager {

DESCRIBE(GPoolAssetCfg, Record,
         FIELDS(uniqueKey, uniqueId, initPoolSize, intMinPoolReservedSize, intMaxPoolSize,
                autoClearPoolCache, fClearPoolTimeDelay, intPerCullCacheCount, isPreLoadInst,
                isCacheInGameTime))
DESCRIBE(GPoolInSceneAssetCfg, Object, FIELDS(mSceneLinkKey, mListCfg))

Result<Ref<Object>> GPoolInSceneAssetCfg::Load(const std::string& name,
                                               const engine::ContentFile& file) {
    auto text = file.Read();
    auto yaml = text ? engine::Yaml::Parse(*text, name + ".yaml") : engine::Failure(text.error());
    if (!yaml)
        return engine::Failure(yaml.error());
    auto settings = Create<GPoolInSceneAssetCfg>();
    settings->mSceneLinkKey = (*yaml)["mSceneLinkKey"].AsText();
    // An item that gives no settings is left out; the rest still counts.
    for (const auto& item : (*yaml)["mListCfg"].Items())
        if (auto pool = engine::FromJson<GPoolAssetCfg>(item.ToJson()))
            settings->mListCfg.push_back(pool);
    return settings;
}

} // namespace brask::assetmanager
