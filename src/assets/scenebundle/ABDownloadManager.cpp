/*
 * Turns the path of a scene's bundle into an order and hands it to a single Downloader, made along
 * with the singleton, which also takes the withdrawals.
 */
#include "assets/scenebundle/ABDownloadManager.h"

#include "assets/download/DownLoadController.h"
#include "assets/download/Downloader.h"
#include "assets/scenebundle/ManifestFormat.h"

DESCRIBE(ABDownloadManager, Singleton<ABDownloadManager>)

void ABDownloadManager::Created() {
    Singleton::Created();
    mDownloads = Create<Downloader>(DownloadKind::SceneBundle);
}

// "prefab/bus" with ".manifest" gets the copy "abload/prefab/bus.manifest", while abname stays
// "prefab/bus".
Shared<TaskInfo> ABDownloadManager::Order(const std::string& path, const std::string& ending) {
    auto task = Create<TaskInfo>();
    task->abname = path;
    task->address = DownLoadController::GetDownUrl(DownType::SceneDef) + path + ending;
    task->copy = "abload/" + path + ending;
    task->downcomtoload = true;
    return task;
}

void ABDownloadManager::StartDownload(const std::string& path,
                                      const Shared<ManifestFormat>& manifest, bool isLoad,
                                      const Callback<bool>& done, const void* who) {
    auto task = Order(path, "");
    task->downcomtoload = isLoad;
    // Without a manifest, or with a CRC of 0, the order carries no checksum from here.
    if (manifest && manifest->CRC != 0)
        task->checksum = std::uint32_t(manifest->CRC);
    mDownloads->Download(task, done, who);
}

void ABDownloadManager::GiveUp(const void* who) { mDownloads->GiveUp(who); }
