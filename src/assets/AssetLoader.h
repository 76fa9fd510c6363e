// AssetLoader: the client's loader of templates: the built-in ones first, then those that updates
// brought.
#pragma once

#include "assets/IAssetLoader.h"

namespace brask::assetmanager {

class AssetLoader final : public Object, public IAssetLoader {
    DESCRIBED(AssetLoader)

    static Ref<IAssetLoader> Inst();

    void Load(const std::string& assetbundlePath, const std::string& assetName, const Type* resType,
              const Callback<Any, Any>& callBack, bool isInst = true, const Any& args = {}) override;

private:
    static inline Ref<AssetLoader> mInstance;
};

} // namespace brask::assetmanager
