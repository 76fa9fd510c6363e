// ABLoaderTeam: bundles that are loaded together, with the loading view telling how far they are. See
// ABLoaderManager::AddABLoadTask().
#pragma once

#include "assets/scenebundle/AssetSourceFrom.h"

class ABLoader;
class AssetBundle;

class ABLoaderTeam final : public Record {
public:
    std::string Name;
    std::vector<std::string> bundles;
    Callback<> LoadCompleteCb;
    Callback<std::string> LoadOneCompeteCb;
    AssetSourceFrom assetFrom = AssetSourceFrom::CDN;
    std::string packName;
    bool autoLoad = true;

    void Start();
    void GiveUp();  // and its downloads, unless others wait for them
    void Dispose(); // nobody is called back

private:
    void ShowChecked();
    void ManifestCheckComplete(const std::vector<std::string>& files);
    void LoadABComplete(const std::string& path, const Ref<AssetBundle>& bundle);
    void UpdateLoadProgress();
    void LoadOneComplete(const std::string& name, const Ref<AssetBundle>& bundle);
    void LoadComplete();

    std::vector<Shared<ABLoader>> LoaderList;
    std::set<std::string> mFiles; // that aren't loaded yet
    int checkedcount = 0, mLoadedCount = 0;
    double totalSize = 0, curLoadedSize = 0; // bytes
    double startTime = 0;
};
