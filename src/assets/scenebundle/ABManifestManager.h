// ABManifestManager: the manifests of bundles: whether the device's copy is still good, and what else is
// needed. Each is asked for once a run.
#pragma once

#include "assets/scenebundle/ManifestFormat.h"
#include "core/Singleton.h"

class Downloader;

class ABManifestManager final : public CSingletion<ABManifestManager> {
    DESCRIBED(ABManifestManager)
    ABManifestManager();

    // The server's, or the device's when that can't be had. None when the server has none, and an empty one
    // when nobody could say: the bundle may come all the same.
    void CheckManifest(const std::string& path, const Callback<Shared<ManifestFormat>>& done,
                       const void* who);
    void GiveUp(const void* who); // who isn't called back; what others wait for comes all the same
    void AddManifest(const std::string& path, const Shared<ManifestFormat>& manifest);
    void RemoveManifest(const std::string& path); // it is asked for again
    // Nobody could say what it needs, so that may be lacking.
    bool IsUnknown(const std::string& path) const { return unknown_.contains(path); }

private:
    Shared<ManifestFormat> Unknown(const std::string& path);

    Map<std::string, Shared<ManifestFormat>> mDependentDic;
    std::set<std::string> unknown_;
    Ref<Downloader> mDownloads;
};
