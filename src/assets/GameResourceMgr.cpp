/*
 * Describes GameResourceMgr as a MonoSingleton and sends both its calls to NotYetBuilt().
 */
#include "assets/GameResourceMgr.h"

namespace brask::assetmanager {

DESCRIBE(GameResourceMgr, MonoSingleton<GameResourceMgr>)

void GameResourceMgr::Restart() { NotYetBuilt(); }
void GameResourceMgr::ClearBundlesMemoryCompleteWhenSwitchScene() { NotYetBuilt(); }

} // namespace brask::assetmanager
