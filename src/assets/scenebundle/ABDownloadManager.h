// ABDownloadManager: downloads the bundles of scenes, 20 at once, each once for all who ask. ABLoader brings
// those that a bundle needs too.
#pragma once

#include "core/Singleton.h"
#include "core/events/EventBus.h"

class AssetBundle;
class Downloader;
class ManifestFormat;
class TaskInfo;

class ABDownloadManager final : public Singleton<ABDownloadManager> {
    DESCRIBED(ABDownloadManager)

    // On Watcher: a bundle's path, and the bundle or none, when a loader is done with it.
    static constexpr Event<std::string, Ref<AssetBundle>> LoadABSuccess{"LoadABSuccess"};

    // Its copy on the device stays when it is the one of the manifest, if there is one. With `isLoad` the
    // bundle comes into ResourceManager, under its path.
    void StartDownload(const std::string& path, const Shared<ManifestFormat>& manifest, bool isLoad,
                       const Callback<bool>& done, const void* who = nullptr);
    void GiveUp(const void* who); // who isn't called back; what others wait for comes all the same

    static Shared<TaskInfo> Order(const std::string& path, const std::string& ending);

    void Created() override;

private:
    Ref<Downloader> mDownloads;
};
