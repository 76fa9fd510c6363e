/*
 * Brings one bundle and all that its manifests name, in two rounds that share mManifests and the
 * counter mLeft. The first goes from Check to TakeManifest and back for each newly named bundle,
 * until no answer is awaited. The second, begun by ContinueDownload, loads the needed bundles and
 * then the bundle itself, each ending in Finish. Report then calls back once. The callbacks hold
 * the loader alive, and after Dispose late answers no longer move it on.
 */
#include "assets/scenebundle/ABLoader.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/Downloader.h"
#include "assets/scenebundle/ABDownloadManager.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "assets/scenebundle/ABManifestManager.h"
#include "core/events/Watcher.h"
#include "engine/files/Files.h"
#include "engine/scene/Tween.h"

using engine::Files;

// path is built from the member ResName, as the parameter has been moved from by then; ResName
// must therefore stay declared before path. "bus" with orginab gives "prefab/bus".
ABLoader::ABLoader(std::string resName, bool orginab, Loaded loadComplete, Checked checkComplete,
                   AssetSourceFrom assetFrom, std::string packName, bool autoLoad)
    : ResName(std::move(resName)), path((orginab ? "prefab/" : "") + ResName),
      LoadCompleteCallback(std::move(loadComplete)),
      CheckManifestCompleteCb(std::move(checkComplete)), assetFrom(assetFrom),
      packName(std::move(packName)), autoLoad(autoLoad) {}

// The result may be dropped, as pending requests hold the loader. If everything is at hand,
// loadComplete runs before this returns.
Shared<ABLoader> ABLoader::Start(const std::string& resName, const Loaded& loadComplete,
                                 AssetSourceFrom assetFrom, const std::string& packName) {
    auto loader = Create<ABLoader>(resName, true, loadComplete, Checked(), assetFrom, packName);
    loader->StartCheckManifest();
    return loader;
}

void ABLoader::WhenThere(const std::string& resName, const Callback<>& there, int timesAsked) {
    auto came = [=](const std::string&, const Ref<AssetBundle>& bundle) {
        if (bundle)
            return there();
        auto askAgain = [=] {
            if (there.IsAlive())
                WhenThere(resName, there, timesAsked + 1);
        };
        // Without a pause from PauseAfter the asking ends for good. Whether somebody still waits
        // is looked at only after the pause, just before the next attempt.
        if (const auto pause = DownloadKind::PauseAfter(timesAsked))
            engine::CallLater(ABLoaderManager::GetInstance(), *pause, askAgain);
    };
    Start(resName, came);
}

void ABLoader::GiveUp() {
    // First, so that nothing which happens during the withdrawals reaches the callbacks. The two
    // managers know the requests by `this`, which was passed along with each.
    Dispose();
    ABManifestManager::Instance()->GiveUp(this);
    ABDownloadManager::GetInstance()->GiveUp(this);
}

void ABLoader::Dispose() {
    isDisposed = true;
    LoadCompleteCallback = {};
    CheckManifestCompleteCb = {};
}

// -- What there is to load ---------------------------------------------------------------------------

void ABLoader::StartCheckManifest() { Check(path); }

void ABLoader::Check(const std::string& file) {
    // Counted and entered before asking, since the answer may come within this call. The empty
    // entry keeps a bundle that several need from being checked twice.
    ++mLeft;
    mManifests.emplace(file);
    // The bundle itself is looked for under ResName, where Finish files it, and the others under
    // their paths.
    if (!ABManifestManager::Instance()->IsUnknown(file) &&
        ResourceManager::GetInstance()->IsAtHand(file == path ? ResName : file))
        return TakeManifest(file, Create<ManifestFormat>());
    if (assetFrom != AssetSourceFrom::GooglePack)
        return ABManifestManager::Instance()->CheckManifest(
            file,
            [self = Shared<ABLoader>(this), file](const Shared<ManifestFormat>& manifest) {
                self->TakeManifest(file, manifest);
            },
            this);
    // In a pack the manifest lies beside its bundle and is read at once, so the whole round may
    // end within StartCheckManifest(). One that can't be read or parsed counts as none.
    auto text =
        Files::Read(ABLoaderManager::GetInstance()->GetLocalPath(packName, file + ".manifest"));
    auto manifest = text ? ManifestFormat::Parse(*text) : engine::Failure(text.error());
    TakeManifest(file, manifest.value_or(nullptr));
}

void ABLoader::TakeManifest(const std::string& file, const Shared<ManifestFormat>& manifest) {
    if (isDisposed)
        return;
    if (manifest) {
        mManifests[file] = manifest;
        for (const std::string& needed : manifest->Needs())
            if (!mManifests.contains(needed)) // several may need it, or each other
                Check(needed);
    } else if (file == path) { // older bundles have none and lie in no folder
        // The key must change along with path, because ContinueDownload tells the bundle itself
        // from the others by comparing the two. A needed bundle without a manifest keeps its empty
        // entry and is loaded all the same.
        mManifests.erase(path);
        path = ResName;
        mManifests.emplace(path);
    }
    // Lowered only after the needed ones were counted, so it can't reach 0 too early: a bundle
    // that needs two others goes from 1 to 3, then to 2, and to 0 with the last answer.
    if (--mLeft > 0)
        return;
    if (!CheckManifestCompleteCb)
        return ContinueDownload();
    std::vector<std::string> files;
    for (const auto& [name, known] : mManifests)
        files.push_back(name);
    // Taken out of the member first, so that the function may call ContinueDownload() or Dispose()
    // while it runs.
    std::exchange(CheckManifestCompleteCb, {})(files);
}

// -- Loading -----------------------------------------------------------------------------------------

void ABLoader::ContinueDownload() {
    Shared<ABLoader> self(this); // stays alive until the end, which may come at once
    if (isDisposed)
        return;
    // Set before the loop, as Load may finish at once. With three bundles the two needed ones
    // bring it from 3 to 1, and at 1 Finish loads the bundle itself.
    mLeft = int(mManifests.size());
    for (const auto& [file, manifest] : mManifests)
        if (file != path)
            Load(file);
    if (mManifests.size() == 1) // otherwise the last of the others starts it
        Load(path);
}

void ABLoader::Load(const std::string& file) {
    if (isDisposed)
        return;
    auto cache = ResourceManager::GetInstance();
    if (cache->ContainsBundle(file == path ? ResName : file))
        return Finish(file);
    if (assetFrom == AssetSourceFrom::GooglePack) {
        LoadFromPack(file);
        return Finish(file);
    }
    ABDownloadManager::GetInstance()->StartDownload(
        file, mManifests[file], autoLoad,
        [self = Shared<ABLoader>(this), file](bool isThere) {
            if (!isThere) // the manifest may be out of date
                ABManifestManager::Instance()->RemoveManifest(file);
            self->Finish(file);
        },
        this);
}

// Without autoLoad nothing is opened, and that is no error. Load calls Finish in either case.
void ABLoader::LoadFromPack(const std::string& file) {
    std::string local = ABLoaderManager::GetInstance()->GetLocalPath(packName, file);
    auto bundle = autoLoad && !local.empty() ? AssetBundle::OpenFile(local) : Ref<AssetBundle>();
    if (bundle)
        ResourceManager::GetInstance()->AddSceneBundle(file, bundle);
    else if (autoLoad)
        Log::Error("LoadAB From Google Pack Fail :" + file);
}

// What can't be had is done too: the others may still show something.
void ABLoader::Finish(const std::string& file) {
    if (isDisposed)
        return;
    auto cache = ResourceManager::GetInstance();
    // Whoever asked knows the bundle as "bus", not "prefab/bus", so it is filed under both names.
    // After the fallback to ResName the two are the same.
    if (file == path && file != ResName && cache->ContainsBundle(file))
        cache->AddSceneBundle(ResName, cache->GetAssetBundle(file));
    Watcher::Dispatch(ABDownloadManager::LoadABSuccess, file,
                      cache->GetAssetBundle(file == path ? ResName : file));
    --mLeft;
    if (file == path)
        Report();
    else if (mLeft == 1)
        Load(path);
}

void ABLoader::Report() {
    // Copied because Dispose() empties the member. The loader is over before the call, so the
    // callback can't set it going again.
    auto loaded = LoadCompleteCallback;
    Dispose();
    loaded(ResName, ResourceManager::GetInstance()->GetAssetBundle(ResName));
}
