/*
 * Gives the rest of the program one place to ask for assets, copies of templates and sprites, and
 * to say which bundles it still needs. Loading goes through AssetLoader, except for Load and
 * LoadAndInst, which go straight to the engine. A request that can be cancelled gets an id, which
 * is registered before loading starts and checked when the answer comes. The calls for bundles are
 * handed on to AssetLoader or GameResourceMgr.
 */
#include "assets/bundles/ResourcesMgr.h"

#include "assets/bundles/AssetLoader.h"
#include "assets/bundles/GameResourceMgr.h"
#include "core/util/MacroDefine.h"
#include "core/world/GameMonitor.h"
#include "engine/AssetUse.h"
#include "engine/scene/Assets.h"
#include "engine/templates/Template.h"
#include "engine/ui/Picture.h"

namespace brask::assetmanager {

using engine::Picture;
using engine::Sprite;

// The ids of requests that still wait for their answer, kept for each world apart. An answer whose
// id has been cancelled is dropped.
PerWorld<std::set<int>> ResourcesMgr::arrayReqCreateIds;
PerWorld<int> ResourcesMgr::intReqCreateId;

// For a Node each call builds a new copy of the template; for other types the asset itself is
// given. Either way the result is none when nothing is found.
Ref<Object> ResourcesMgr::Load(const Type& type, const std::string& path) {
    if (type.Is(Node::StaticType()))
        return LoadAndInst(path);
    auto asset = engine::FindAsset(type, path);
    return asset ? *asset : Ref<Object>();
}

Ref<Node> ResourcesMgr::LoadAndInst(const std::string& path, const Ref<Node>& parent) {
    return engine::TemplateExists(path) ? engine::BuildTemplate(path, parent) : Ref<Node>();
}

// -- Requests ----------------------------------------------------------------------------------------

int ResourcesMgr::CreateObjectAsync(const std::string& path, const LoadCallback& callback,
                                    bool isInst, const Any& args) {
    // The id is registered before Load, because Load may call `answer` before it returns. The
    // caller can therefore get its callback before it knows the id.
    int id = GetUniqueCreateId();
    AddCreateAsyncReq(id);
    auto answer = [=](const Any& object, const Any& given) {
        if (IsCreateReqCancel(id) || !object)
            return;
        // The request is over before the callback runs, so the callback can start new ones without
        // this one still counting as waiting.
        CancelAsyncCreate(id);
        callback(object, given);
    };
    AssetLoader::Inst()->Load(path, "", &Object::StaticType(), answer, isInst, args);
    return id;
}

// There is no id here, so the caller can't cancel. The callback is left out when nothing was
// found.
void ResourcesMgr::CreateObjectSync(const std::string& path, const Type* type,
                                    const LoadCallback& callback, bool isInst, const Any& args) {
    auto answer = [=](const Any& object, const Any& given) {
        if (object)
            callback(object, given);
    };
    AssetLoader::Inst()->Load(path, "", type, answer, isInst, args);
}

int ResourcesMgr::CreateResObjectAsync(const std::string& path, const Type* type,
                                       const LoadCallback& callback, const Any& args,
                                       bool onlyBundle) {
    int id = GetUniqueCreateId();
    AddCreateAsyncReq(id);
    // Unlike in CreateObjectAsync, the callback also runs with an empty object, so the caller has
    // to check what it gets.
    auto answer = [=](const Any& object, const Any& given) {
        if (IsCreateReqCancel(id))
            return;
        CancelAsyncCreate(id);
        callback(object, given);
    };
    // `onlyBundle` counts only in asset bundle mode; otherwise the asset itself is loaded, and
    // never as a copy.
    if (onlyBundle && MacroDefine::mIsUseAssetBundleMode)
        AssetLoader::Inst()->LoadBundle(path, answer, args);
    else
        AssetLoader::Inst()->Load(path, "", type, answer, false, args);
    return id;
}

// Makes the answer that both sprite requests share. The id must be registered already, or the
// answer is taken for a cancelled one.
static LoadCallback ShowSprite(int id, const Ref<Picture>& image, int enableMode,
                               const Callback<>& callback) {
    return [=](const Any& object, const Any&) {
        if (ResourcesMgr::IsCreateReqCancel(id) || !object)
            return;
        ResourcesMgr::CancelAsyncCreate(id);
        // The picture may be gone by the time the sprite comes. The request is finished all the
        // same, but `callback` isn't called.
        if (!image)
            return;
        // Something that isn't a Sprite puts an empty sprite into the picture instead of failing.
        image->SetSprite(object.TryAs<Ref<Sprite>>().value_or(nullptr));
        // With 0 the picture is switched off, with 1 it is switched on, and from 2 on it stays as
        // it was.
        if (enableMode < 2)
            image->SetEnabled(enableMode == 1);
        callback();
    };
}

int ResourcesMgr::CreateSpriteAsync(const std::string& path, const Ref<Picture>& image,
                                    int enableMode, const Callback<>& callback) {
    int id = GetUniqueCreateId();
    AddCreateAsyncReq(id);
    AssetLoader::Inst()->Load(path, "", &Sprite::StaticType(),
                              ShowSprite(id, image, enableMode, callback), false);
    return id;
}

// The id is never handed out, but ShowSprite needs a registered one to let the answer through.
void ResourcesMgr::CreateSpriteInSync(const std::string& path, const Ref<Picture>& image,
                                      int enableMode, const Callback<>& callback) {
    int id = GetUniqueCreateId();
    AddCreateAsyncReq(id);
    AssetLoader::Inst()->LoadSync(path, "", &Sprite::StaticType(),
                                  ShowSprite(id, image, enableMode, callback), false);
}

// -- Bundles -----------------------------------------------------------------------------------------

void ResourcesMgr::SwitchCheckUnLoadBundlesService(bool turnOn) {
    GameResourceMgr::Instance()->SwitchCheckUnLoadBundlesService(turnOn);
}

void ResourcesMgr::ForceUnloadAsset(const std::string& bundlePath, bool alsoUnloadDeps,
                                    bool isForceUnloadBundle) {
    // The bundle itself goes first: as long as it is open it counts as one who needs its
    // dependencies, and they would not be found unused.
    AssetLoader::Inst()->ForceReleaseAssetMemoryImmediate(bundlePath, isForceUnloadBundle);
    if (alsoUnloadDeps)
        AssetLoader::Inst()->RecursionClearPrefabDepsAssetMemory(bundlePath, isForceUnloadBundle);
}

void ResourcesMgr::UnloadWhenSwitchScene() {
    GameResourceMgr::Instance()->ClearBundlesMemoryCompleteWhenSwitchScene();
    opt::GameMonitor::Instance()->ExcutLuaAndResClear();
}

void ResourcesMgr::RetainReferenceCount(const std::string& path) {
    AssetLoader::Inst()->RetainReferenceCount(path);
}
void ResourcesMgr::RetainReferenceCountUseObject(const std::string& path,
                                                 const Ref<Object>& owner) {
    AssetLoader::Inst()->RetainReferenceCountUseObject(path, owner);
}
bool ResourcesMgr::ReleaseReferenceCount(const std::string& path) {
    return AssetLoader::Inst()->ReleaseReferenceCount(path);
}
bool ResourcesMgr::ReleaseReferenceCountUseObject(const std::string& path,
                                                  const Ref<Object>& owner) {
    return AssetLoader::Inst()->ReleaseReferenceCountUseObject(path, owner);
}
bool ResourcesMgr::CheckHasReferenceCount(const std::string& path, bool ignoreTime) {
    return AssetLoader::Inst()->CheckHasReferenceCount(path, ignoreTime);
}
// Lets go of this one asset only; the bundle it came from and the counts on that bundle aren't
// touched here.
void ResourcesMgr::UnloadAsset(const Ref<Object>& asset) { engine::LetGoOf(asset); }

} // namespace brask::assetmanager
