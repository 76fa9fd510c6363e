// GPoolAssetCfg: how many copies of something the object pool keeps. A scene's bundle brings a list.
#pragma once

namespace brask::assetmanager {

struct GPoolAssetCfg final : Record {
    DESCRIBED(GPoolAssetCfg)
    Text uniqueKey;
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

struct GPoolInSceneAssetCfg final : Record {
    DESCRIBED(GPoolInSceneAssetCfg)
    Text mSceneLinkKey = "";
    List<Shared<GPoolAssetCfg>> mListCfg = List<Shared<GPoolAssetCfg>>::Empty();
};

} // namespace brask::assetmanager
