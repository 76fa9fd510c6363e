// GAssetBundle: an open bundle of GameResourceMgr, and who still needs it.
#pragma once

#include <memory>

class AssetBundle;

namespace brask::assetmanager {

class GAssetBundle final : public Record {
    DESCRIBED(GAssetBundle)

    GAssetBundle(std::string name, const Ref<AssetBundle>& bundle);

    const std::string& fileName() const { return mFileName; }
    const Ref<AssetBundle>& assetBundle() const { return mAssetBundle; } // none once it is closed
    bool CanUnload = true;

    // -- Who needs it ----------------------------------------------------------------------------------
    void Retain() { ++mRefCount; }
    void Release() { --mRefCount; }
    void Retain(const Ref<Object>& owner); // for as long as that lives
    void Release(const Ref<Object>& owner);
    // As long as what this gives is kept, while something is being made from it.
    std::shared_ptr<void> RequiredHoldOn() const { return mHoldOn; }
    void AddDependency(const Shared<GAssetBundle>& needed); // `needed` stays as long as this one
    void ResetUseTime() { mUseTime = Clock::Now(); }

    bool isUnused(); // and hasn't been used for some seconds
    bool isUnusedIgnoreTimeLife();

    // -- What it holds ---------------------------------------------------------------------------------
    bool isStreamedSceneAssetBundle() const;
    // Without a type its main asset, whatever that is. A template comes as a node that is switched off, to
    // be copied. Of a scene comes the path. None, with a line in the log, when it isn't in there.
    Any LoadAsset(const std::string& name, const Type* type = nullptr);

    void Destroy(); // what came from it lives as long as somebody uses it

private:
    bool Needs(const GAssetBundle& other) const;

    static constexpr double mMinLifeTime = 5;

    std::string mFileName;
    Ref<AssetBundle> mAssetBundle;
    int mRefCount = 0;
    std::shared_ptr<void> mHoldOn = std::make_shared<int>();
    double mUseTime = 0;
    std::vector<Shared<GAssetBundle>> mDeps;
    std::vector<Ref<Object>> mReferences;
};

} // namespace brask::assetmanager
