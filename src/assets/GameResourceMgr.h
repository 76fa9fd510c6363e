// GameResourceMgr: loads bundles and counts who uses them.
#pragma once

#include "core/Singleton.h"

namespace brask::assetmanager {

class GameResourceMgr final : public MonoSingleton<GameResourceMgr> {
    DESCRIBED(GameResourceMgr)

    void Restart();
    void ClearBundlesMemoryCompleteWhenSwitchScene();
};

} // namespace brask::assetmanager
