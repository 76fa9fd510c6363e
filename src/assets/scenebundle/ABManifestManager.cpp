/*
 * Answers from a map of manifests by bundle path and downloads those that it lacks. AddManifest()
 * fills the map, and when a download reports back the answer is read from there.
 */
#include "assets/scenebundle/ABManifestManager.h"

#include "assets/download/Downloader.h"
#include "assets/scenebundle/ABDownloadManager.h"

DESCRIBE(ABManifestManager, CSingletion<ABManifestManager>)

ABManifestManager::ABManifestManager() : mDownloads(Create<Downloader>(DownloadKind::Manifest)) {}

void ABManifestManager::CheckManifest(const std::string& path,
                                      const Callback<Shared<ManifestFormat>>& done,
                                      const void* who) {
    if (const auto* known = mDependentDic.Get(path))
        return done(*known);
    auto task = ABDownloadManager::Order(path, ".manifest");
    auto answered = [=, this](bool isAnswered) {
        // The map goes first, whatever the download reports. The empty manifest isn't put into it,
        // so the next check asks again.
        if (const auto* manifest = mDependentDic.Get(path))
            done(*manifest);
        else
            done(isAnswered ? nullptr : Unknown(path));
    };
    mDownloads->Download(task, {this, answered}, who);
}

void ABManifestManager::GiveUp(const void* who) { mDownloads->GiveUp(who); }

Shared<ManifestFormat> ABManifestManager::Unknown(const std::string& path) {
    unknown_.insert(path);
    return Create<ManifestFormat>();
}

// This also takes back the mark that Unknown() has set; RemoveManifest() leaves that mark alone.
void ABManifestManager::AddManifest(const std::string& path,
                                    const Shared<ManifestFormat>& manifest) {
    mDependentDic[path] = manifest;
    unknown_.erase(path);
}

void ABManifestManager::RemoveManifest(const std::string& path) { mDependentDic.erase(path); }
