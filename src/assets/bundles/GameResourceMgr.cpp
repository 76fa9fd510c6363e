#include "assets/bundles/GameResourceMgr.h"

#include "assets/bundles/GAssetBundle.h"

namespace brask::assetmanager {

DESCRIBE(GameResourceMgr, MonoSingleton<GameResourceMgr>)

void GameResourceMgr::Restart() { NotYetBuilt(); }
void GameResourceMgr::LoadResourceSyncInEditor(const std::string&, const Type*, const LoadCallback&,
                                               bool, const Any&) {
    NotYetBuilt();
}
Shared<GAssetBundle> GameResourceMgr::FindAssetBundle(const std::string&) { return NotYetBuilt(); }
bool GameResourceMgr::IsAssetbundleLoaded(const std::string&) { return NotYetBuilt(); }
void GameResourceMgr::AddMemRes(const std::string&) { NotYetBuilt(); }
void GameResourceMgr::RemoveCacheObject(const std::string&) { NotYetBuilt(); }
void GameResourceMgr::UnloadAssetBundle(const std::string&, bool, bool) { NotYetBuilt(); }
bool GameResourceMgr::ReleaseBundleAndCacheAssetObject(const std::string&, bool, bool, bool) {
    return NotYetBuilt();
}
int GameResourceMgr::RecursionClearPrefabDepsAssetMemory(const std::string&, bool, bool) {
    return NotYetBuilt();
}
void GameResourceMgr::ClearBundlesMemoryCompleteWhenSwitchScene() { NotYetBuilt(); }
void GameResourceMgr::SwitchCheckUnLoadBundlesService(bool) { NotYetBuilt(); }

} // namespace brask::assetmanager
