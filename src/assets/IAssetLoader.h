// IAssetLoader: how the UI and the pools load what they show.
#pragma once

namespace brask::assetmanager {

class IAssetLoader {
public:
    virtual ~IAssetLoader() = default;

    // Makes a new copy of the template at `assetbundlePath` and hands it to `callBack` before it
    // returns; nothing when there is none. The other arguments are not used.
    virtual void Load(const std::string& assetbundlePath, const std::string& assetName,
                      const Type* resType, const Callback<Any, Any>& callBack, bool isInst = true,
                      const Any& args = {}) = 0;
};

} // namespace brask::assetmanager
