// ResourcesMgr: loads what the client brings along, and makes objects and pictures for callers who may
// change their minds:
//
//   mRequest = ResourcesMgr::CreateObjectAsync("Shop/Cell", {this, &ShopView::OnCell});
//   ResourcesMgr::CancelAsyncCreate(mRequest); // OnCell is not called any more
//
// Not in use yet: ClearCreateAsyncReq, CreateObjectAsync, CreateObjectSync, CreateResObjectAsync, CreateSpriteAsync,
// CreateSpriteInSync, ForceUnloadAsset, UnloadWhenSwitchScene, UnloadAsset.
#pragma once

#include "assets/bundles/IAssetLoader.h"

#include <set>

namespace engine {
class Picture;
}

namespace brask::assetmanager {

class ResourcesMgr {
public:
    // -- Of content/, by name; none when it is missing. Of a template comes a new copy -----------------
    static Ref<Object> Load(const Type& type, const std::string& path);
    template <class T = Node>
    static Ref<T> Load(const std::string& path) {
        return Load(T::StaticType(), path).template As<T>();
    }
    static Ref<Node> LoadAndInst(const std::string& path, const Ref<Node>& parent = {});

    // -- Requests that can be cancelled; the first has the id 1 -----------------------------------------
    static int GetUniqueCreateId() { return ++*intReqCreateId; }
    static void AddCreateAsyncReq(int id) { arrayReqCreateIds->insert(id); }
    static void CancelAsyncCreate(int id) { arrayReqCreateIds->erase(id); }
    static void ClearCreateAsyncReq(int id) { CancelAsyncCreate(id); }
    static bool IsCreateReqCancel(int id) { return !arrayReqCreateIds->contains(id); }

    static int CreateObjectAsync(const std::string& path, const LoadCallback& callback,
                                 bool isInst = true, const Any& args = {});
    static void CreateObjectSync(const std::string& path, const Type* type,
                                 const LoadCallback& callback, bool isInst = true,
                                 const Any& args = {});
    // Calls back also when there is nothing at the path.
    static int CreateResObjectAsync(const std::string& path, const Type* type,
                                    const LoadCallback& callback, const Any& args = {},
                                    bool onlyBundle = false);
    // Then the picture is switched off (0) or on (1), or stays as it is.
    static int CreateSpriteAsync(const std::string& path, const Ref<engine::Picture>& image,
                                 int enableMode, const Callback<>& callback = {});
    static void CreateSpriteInSync(const std::string& path, const Ref<engine::Picture>& image,
                                   int enableMode, const Callback<>& callback = {});

    // -- Bundles; see IAssetLoader -----------------------------------------------------------------------
    static void SwitchCheckUnLoadBundlesService(bool turnOn);
    static void ForceUnloadAsset(const std::string& bundlePath, bool alsoUnloadDeps,
                                 bool isForceUnloadBundle);
    static void UnloadWhenSwitchScene();
    static void RetainReferenceCount(const std::string& path);
    static void RetainReferenceCountUseObject(const std::string& path, const Ref<Object>& owner);
    static bool ReleaseReferenceCount(const std::string& path);
    static bool ReleaseReferenceCountUseObject(const std::string& path, const Ref<Object>& owner);
    static bool CheckHasReferenceCount(const std::string& path, bool ignoreTime);
    static void UnloadAsset(const Ref<Object>& asset); // once nobody uses it

private:
    static PerWorld<std::set<int>> arrayReqCreateIds; // those that still want their answer
    static PerWorld<int> intReqCreateId;
};

} // namespace brask::assetmanager
