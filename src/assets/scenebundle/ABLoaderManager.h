// ABLoaderManager: downloads the bundles of whole scenes.
#pragma once

#include "core/Singleton.h"

class ABLoaderManager final : public Singleton<ABLoaderManager> {
    DESCRIBED(ABLoaderManager)

    void ClearAllLoadTask();
    // An asset of a package that the client brings along.
    void LoadLocalResource(const std::string& packName, const std::string& assetName,
                           const Callback<Ref<Object>>& callback);
};
