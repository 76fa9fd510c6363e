// GPoolAssetCfg: how many copies of something the object pool keeps. Bundles bring lists of them, one for
// all scenes and one for each, as a file of "pools/":
//
//   mListCfg:
//     - {uniqueKey: fx/hit/spark, intMaxPoolSize: 20}
#pragma once

namespace engine {
struct ContentFile;
}

namespace brask::assetmanager {

struct GPoolAssetCfg final : Record {
    DESCRIBED(GPoolAssetCfg)
    Text uniqueKey; // the pool's name; also of the template that is loaded ahead
    int uniqueId = 0;
    int initPoolSize = 1;
    int intMinPoolReservedSize = 50;
    int intMaxPoolSize = 80;
    bool autoClearPoolCache = true;
    float fClearPoolTimeDelay = 5;
    int intPerCullCacheCount = 1;
    bool isPreLoadInst = false;
    bool isCacheInGameTime = false;
};

struct GPoolInSceneAssetCfg final : Object {
    DESCRIBED(GPoolInSceneAssetCfg)
    Text mSceneLinkKey = "";
    List<Shared<GPoolAssetCfg>> mListCfg = List<Shared<GPoolAssetCfg>>::Empty();

    static Result<Ref<Object>> Load(const std::string& name, const engine::ContentFile& file);
};

} // namespace brask::assetmanager
