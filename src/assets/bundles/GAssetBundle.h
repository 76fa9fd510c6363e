// GAssetBundle: an open bundle, and who still needs it.
#pragma once

namespace brask::assetmanager {

class GAssetBundle final : public Record {
    DESCRIBED(GAssetBundle)

    void Retain();
    void Release();
    void Retain(const Ref<Object>& owner); // for as long as that lives
    void Release(const Ref<Object>& owner);

    bool isUnused(); // and hasn't been used for some seconds
    bool isUnusedIgnoreTimeLife();
};

} // namespace brask::assetmanager
