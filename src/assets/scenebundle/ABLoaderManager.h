// ABLoaderManager: where features get the bundles of scenes, whether the content server has them, the store's
// asset packs or the client itself. What was loaded is in ResourceManager.
//
//   auto bundles = ABLoaderManager::GetInstance();
//   bundles->AddABLoadTask("garden", {"tree", "bench"}, {this, &Garden::Build});
#pragma once

#include "assets/download/DownType.h"
#include "assets/scenebundle/AssetSourceFrom.h"
#include "core/Singleton.h"

class ABLoaderTeam;
namespace engine {
class AssetPack;
}

class ABLoaderManager final : public Singleton<ABLoaderManager> {
    DESCRIBED(ABLoaderManager)
    using AssetSourceFrom = ::AssetSourceFrom;

    // -- Several bundles, with what they need -----------------------------------------------------------
    // Those that can't be had are done too. The loading view shows the progress.
    Shared<ABLoaderTeam> AddABLoadTask(const std::string& teamName,
                                       const std::vector<std::string>& aBs,
                                       const Callback<>& completeAction,
                                       const Callback<std::string>& loadOneComplete = {},
                                       AssetSourceFrom assetSourceFrom = AssetSourceFrom::CDN,
                                       const std::string& packName = "", bool autoLoad = true);
    void ABLoadTaskComplete(const Shared<ABLoaderTeam>& team);
    void GiveUp(const Shared<ABLoaderTeam>& team);    // nobody is called back
    void ClearAllLoadTask();                          // gives up all of them
    static int GetModelSize(const std::string& name); // bytes, as the server lists them

    // -- The bundle of a scene; `loadComplete` hears whether it is there ----------------------------------
    void LoadRemoteResource(const std::string& scene_id, const std::string& packName,
                            const std::string& assetName, bool isBakeScene,
                            const Callback<bool>& loadComplete);
    void AddCDNABLoadTask_old(const std::string& assetName, bool isBakeScene,
                              const Callback<bool>& loadComplete);
    // The pack that has all elements of that scene; "" when the content server has them.
    static std::string GetGooglePackName(const std::string& scene_id);

    // -- An asset of a package that the client brings along ------------------------------------------------
    // By its path where it was made, "Assets/.../cap.prefab"; of a template a new copy, none without.
    void LoadLocalResource(const std::string& packName, const std::string& assetName,
                           const Callback<Ref<Object>>& callback);

    // -- The store's asset packs ----------------------------------------------------------------------------
    // These hear whether it worked.
    void DownLoadPack(const std::string& packName, const Callback<bool>& complete);
    void LoadAssetBundleFromPack(const std::string& packName, const std::string& assetName,
                                 const Callback<bool>& complete);
    void LoadTextureFromPack(const std::string& packName, const std::string& assetName,
                             DownType type, const Callback<bool>& complete);
    // The full path of a file in a pack that has come; "" when there is none.
    std::string GetLocalPath(const std::string& packName, const std::string& name) const;

protected:
    void Created() override;
    void Destroyed() override;

private:
    void AddSubpackageABLoadTask(const std::string& packName, const std::string& assetName,
                                 const Callback<Ref<Object>>& callback);
    Routine LoadPackCoroutine(std::string packName);

    List<Shared<ABLoaderTeam>> teamDic;
    Map<std::string, Shared<engine::AssetPack>> PackRequestByName; // that have come
    Map<std::string, Listeners<bool>> GooglePackLoadDic;           // who waits for the others
};
