#include "assets/pool/GPoolAssetCfg.h"

namespace brask::assetmanager {

DESCRIBE(GPoolAssetCfg, Record,
         FIELDS(uniqueKey, uniqueId, initPoolSize, intMinPoolReservedSize, intMaxPoolSize,
                autoClearPoolCache, fClearPoolTimeDelay, intPerCullCacheCount, isPreLoadInst,
                isCacheInGameTime))
DESCRIBE(GPoolInSceneAssetCfg, Record, FIELDS(mSceneLinkKey, mListCfg))

} // namespace brask::assetmanager
