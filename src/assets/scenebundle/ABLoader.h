// ABLoader: brings a bundle of the content server, or of the store's asset packs, into ResourceManager, and
// before it all that it needs.
//
//   ABLoader::Start("bus", {this, &Garage::OnBus});
//
// It lives until it has called back; Dispose() ends it before, and GiveUp() its downloads too.
#pragma once

#include "assets/scenebundle/AssetSourceFrom.h"

class AssetBundle;
class ManifestFormat;

class ABLoader final : public Record {
public:
    using Loaded = Callback<std::string, Ref<AssetBundle>>; // the name; none when it can't be had
    using Checked = Callback<std::vector<std::string>>;     // the paths of all that it brings

    // With `orginab` it lies in the folder "prefab/". With `checkComplete` it waits for
    // ContinueDownload() once it knows what there is to load. Without `autoLoad` it only downloads.
    ABLoader(std::string resName, bool orginab, Loaded loadComplete, Checked checkComplete = {},
             AssetSourceFrom assetFrom = AssetSourceFrom::CDN, std::string packName = "",
             bool autoLoad = true);

    // One of the folder "prefab/", at once.
    static Shared<ABLoader> Start(const std::string& resName, const Loaded& loadComplete,
                                  AssetSourceFrom assetFrom = AssetSourceFrom::CDN,
                                  const std::string& packName = "");
    // For what stands in the world: it is asked for again, less and less often, while somebody waits.
    static void WhenThere(const std::string& resName, const Callback<>& there, int timesAsked = 0);

    void StartCheckManifest();
    void ContinueDownload();
    void GiveUp();
    void Dispose();

private:
    void Check(const std::string& path);
    void TakeManifest(const std::string& path, const Shared<ManifestFormat>& manifest);
    void Load(const std::string& path);
    void LoadFromPack(const std::string& path);
    void Finish(const std::string& path);
    void Report();

    std::string ResName, path;
    Loaded LoadCompleteCallback;
    Checked CheckManifestCompleteCb;
    AssetSourceFrom assetFrom;
    std::string packName;
    bool autoLoad;
    // By the paths of this one and all it needs.
    Map<std::string, Shared<ManifestFormat>> mManifests;
    int mLeft = 0; // to be checked, or to be loaded
    bool isDisposed = false;
};
