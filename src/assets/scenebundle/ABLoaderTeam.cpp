/*
 * Loads a group of bundles in two rounds. Start() makes a loader for each distinct name and lets
 * them check their manifests; the last answer fixes the total size and lets the downloads go on.
 * From then on two counts run side by side: bytes, fed by the event for loaded bundles, move the
 * progress bar, while the loaders' own callbacks decide when the team is done. The end goes
 * through ABLoaderManager first and then to whoever ordered the team.
 */
#include "assets/scenebundle/ABLoaderTeam.h"

#include "assets/cache/AssetBundle.h"
#include "assets/scenebundle/ABDownloadManager.h"
#include "assets/scenebundle/ABLoader.h"
#include "assets/scenebundle/ABLoaderManager.h"
#include "config/language/MultipleLanguageManager.h"
#include "core/events/LoadWatcher.h"
#include "core/events/MessageTypes.h"
#include "core/events/Watcher.h"

#include <cmath>
#include <ranges>

void ABLoaderTeam::Start() {
    Shared<ABLoaderTeam> self(this); // stays alive until the end, which may come at once
    startTime = Clock::SinceStart();
    std::set<std::string> known;
    for (const std::string& name : bundles)
        if (known.insert(name).second)
            LoaderList.push_back(
                Create<ABLoader>(name, true, ABLoader::Loaded(this, &ABLoaderTeam::LoadOneComplete),
                                 ABLoader::Checked(this, &ABLoaderTeam::ManifestCheckComplete),
                                 assetFrom, packName, autoLoad));
    // Without loaders no callback would ever come, so an empty list is finished here.
    if (LoaderList.empty())
        return LoadComplete();
    ShowChecked();
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressDes, "");
    // A loop over a copy, because a loader may answer at once and Dispose() empties LoaderList.
    auto loaders = LoaderList;
    for (const auto& loader : loaders)
        loader->StartCheckManifest();
}

void ABLoaderTeam::ShowChecked() {
    Watcher::Dispatch(
        MessageTypes::loadprogressdes,
        Format("{0}{1}/{2}", Translated("Checking Resources..."), checkedcount, LoaderList.size()));
}

void ABLoaderTeam::ManifestCheckComplete(const std::vector<std::string>& files) {
    ++checkedcount;
    ShowChecked();
    mFiles.insert(files.begin(), files.end());
    // All loaders are in the list before the first one starts, so its size is final even when
    // answers come at once.
    if (checkedcount < int(LoaderList.size()))
        return;
    // mFiles is a set: what two bundles both need is counted once.
    for (const std::string& file : mFiles)
        totalSize += ABLoaderManager::GetModelSize(file);
    Watcher::Dispatch(MessageTypes::loadprogressdes, Translated("Check Resources Complete..."));
    UpdateLoadProgress();
    Watcher::On(ABDownloadManager::LoadABSuccess, {this, &ABLoaderTeam::LoadABComplete});
    auto loaders = LoaderList;
    for (const auto& loader : loaders)
        loader->ContinueDownload();
}

// Hears of all bundles, also of those that others load.
void ABLoaderTeam::LoadABComplete(const std::string& path, const Ref<AssetBundle>&) {
    // Taking the path out both skips the bundles of others and keeps a second report from being
    // counted again.
    if (mFiles.erase(path) == 0)
        return;
    curLoadedSize += ABLoaderManager::GetModelSize(path);
    UpdateLoadProgress();
}

void ABLoaderTeam::UpdateLoadProgress() {
    auto megabytes = [](double bytes) { return std::nearbyint(bytes / 1024 / 1024 * 100) / 100; };
    // With nothing to load the bar is full, and nothing is divided by zero.
    float part = float(totalSize > 0 ? curLoadedSize / totalSize : 1);
    // A pack has filled the bar up to its middle before.
    bool isPack = assetFrom == AssetSourceFrom::GooglePack;
    // Half loaded gives 0.6 from the server and 0.8 from a pack; the ends are 0.9 and 0.95.
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressValue,
                          isPack ? part * 0.3f + 0.65f : part * 0.6f + 0.3f);
    const double total = megabytes(totalSize);
    LoadWatcher::Dispatch(LoadWatcher::LoadProgressDes,
                          total == 0 ? ""
                                     : Format("{0}{1}M/{2}M", Translated("Loading Progress:"),
                                              megabytes(curLoadedSize), total));
}

void ABLoaderTeam::LoadOneComplete(const std::string& name, const Ref<AssetBundle>&) {
    ++mLoadedCount;
    LoadOneCompeteCb(name);
    if (mLoadedCount == int(LoaderList.size()))
        LoadComplete();
}

void ABLoaderTeam::LoadComplete() {
    Log::Info(Format("{0}: {1} bundles in {2} s", Name, LoaderList.size(),
                     engine::ToFixed(Clock::SinceStart() - startTime, 2)));
    // Copied, since Dispose() clears the field; it is called last, when the manager has already
    // been told.
    auto complete = LoadCompleteCb;
    ABLoaderManager::GetInstance()->ABLoadTaskComplete(Shared<ABLoaderTeam>(this));
    complete();
}

void ABLoaderTeam::GiveUp() {
    // Dispose() empties the list, but the loaders are still needed afterwards to give up.
    auto loaders = LoaderList;
    Dispose();
    // The last first: what ends lets the next one begin.
    for (const auto& loader : std::views::reverse(loaders))
        loader->GiveUp();
}

void ABLoaderTeam::Dispose() {
    Watcher::Off(ABDownloadManager::LoadABSuccess, {this, &ABLoaderTeam::LoadABComplete});
    LoadCompleteCb = {};
    LoadOneCompeteCb = {};
    for (const auto& loader : std::exchange(LoaderList, {}))
        loader->Dispose();
}
