/*
 * Keeps the teams that load groups of bundles, and decides where the bundle of a scene comes from.
 * A team stays in teamDic from before its start until it is complete or given up; BundlesGivenUp
 * and the end of the singleton clear them all. Scenes don't use teams: a baked one is tried from a
 * pack of the store first, if there is one for it, and everything else goes to DownLoadController.
 */
#include "assets/scenebundle/ABLoaderManager.h"

#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABDownloadManager.h"
#include "assets/scenebundle/ABLoaderTeam.h"
#include "config/GameDefine.h"
#include "config/account/MainAccountData.h"
#include "config/tables/CfgManager.h"
#include "config/tables/rows/PackageRows.h"
#include "core/events/Watcher.h"
#include "engine/device/AssetPacks.h"
#include "engine/device/Device.h"

#include <ranges>

DESCRIBE(ABLoaderManager, Singleton<ABLoaderManager>)

// -- Teams -------------------------------------------------------------------------------------------

Shared<ABLoaderTeam> ABLoaderManager::AddABLoadTask(const std::string& teamName,
                                                    const std::vector<std::string>& aBs,
                                                    const Callback<>& completeAction,
                                                    const Callback<std::string>& loadOneComplete,
                                                    AssetSourceFrom assetSourceFrom,
                                                    const std::string& packName, bool autoLoad) {
    auto team = Create<ABLoaderTeam>();
    team->Name = teamName;
    team->bundles = aBs;
    team->LoadCompleteCb = completeAction;
    team->LoadOneCompeteCb = loadOneComplete;
    team->assetFrom = assetSourceFrom;
    team->packName = packName;
    team->autoLoad = autoLoad;
    // Listed before it starts: a team that is over within Start() can then be taken out by
    // ABLoadTaskComplete, where one added afterwards would stay in the list.
    teamDic.push_back(team);
    team->Start();
    return team;
}

void ABLoaderManager::ABLoadTaskComplete(const Shared<ABLoaderTeam>& team) {
    team->Dispose();
    teamDic.Remove(team);
}

void ABLoaderManager::Created() {
    Singleton::Created();
    Watcher::On(DownLoadController::BundlesGivenUp, {this, &ABLoaderManager::ClearAllLoadTask});
}

// A team and its loaders hold each other until it is over.
void ABLoaderManager::Destroyed() {
    // The list is emptied before the first Dispose(), so that nothing a team sets off can change
    // the list being walked.
    for (const auto& team : std::exchange(teamDic, {}))
        team->Dispose();
    Singleton::Destroyed();
}

void ABLoaderManager::GiveUp(const Shared<ABLoaderTeam>& team) {
    team->GiveUp();
    teamDic.Remove(team);
}

void ABLoaderManager::ClearAllLoadTask() {
    // A team added while these are given up lands in the new, empty list and isn't ended with
    // them.
    const auto teams = std::exchange(teamDic, {});
    // The last first: what ends lets the next one begin.
    for (const auto& team : std::views::reverse(teams))
        team->GiveUp();
}

// The size comes as text from the account's table. Without an account, a table or an entry for the
// name, the guess is returned, so a caller can't tell it from a known size.
int ABLoaderManager::GetModelSize(const std::string& name) {
    auto account = MainAccountData::Instance();
    auto sizes = account ? account->modelSize : nullptr;
    if (const std::string* size = sizes ? sizes->model_size.Get(name) : nullptr)
        return engine::ToInt(*size);
    Log::Info("Size No Collect : " + name);
    constexpr int guess = 20480;
    return guess;
}

// -- Scenes ------------------------------------------------------------------------------------------

// None when the content server has it.
static Shared<CFG_Vantor_Google_Package> FindPack(const std::string& scene_id) {
    // Both must hold, the switch and the system; otherwise the table isn't even asked.
    bool usesPacks = GameDefine::LoadFromGoogleSubpackage && engine::Device::System() == "android";
    return usesPacks ? CfgManager::Instance().GetGoogle_Package(scene_id) : nullptr;
}

// An empty name means that there is no pack to use: none was found, or its is_full isn't "1".
// LoadRemoteResource doesn't look at is_full and tries any pack that FindPack gives.
std::string ABLoaderManager::GetGooglePackName(const std::string& scene_id) {
    auto pack = FindPack(scene_id);
    return pack && pack->is_full == "1" ? std::string(pack->package_name) : "";
}

void ABLoaderManager::LoadRemoteResource(const std::string& scene_id, const std::string&,
                                         const std::string& assetName, bool isBakeScene,
                                         const Callback<bool>& loadComplete) {
    // Holds copies of its arguments, because it may run long after this function has returned,
    // when the pack has failed.
    auto download = [=, this] { AddCDNABLoadTask_old(assetName, isBakeScene, loadComplete); };
    auto pack = isBakeScene ? FindPack(scene_id) : nullptr;
    if (!pack)
        return download();
    // A failure of the pack isn't passed on: loadComplete hears true from here, or else whatever
    // the download reports.
    LoadAssetBundleFromPack(pack->package_name, pack->resource_name, {this, [=](bool isThere) {
                                                                          if (isThere)
                                                                              loadComplete(true);
                                                                          else
                                                                              download();
                                                                      }});
}

// Scenes that aren't baked come here directly, baked ones when no pack had them. isBakeScene only
// chooses the DownType, and loadComplete is handed on as it is.
void ABLoaderManager::AddCDNABLoadTask_old(const std::string& assetName, bool isBakeScene,
                                           const Callback<bool>& loadComplete) {
    DownLoadController::GetInstance()->Download(
        assetName, loadComplete, isBakeScene ? DownType::BakeScene : DownType::SceneDef, true);
}
