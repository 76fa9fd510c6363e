/*
 * Makes the asset code known to the engine: two types by template, three kinds of YAML-backed
 * assets with their folders and loader functions, and the clean-up to run when a visit ends.
 */
#include "assets/Classes.h"

#include "assets/bundles/AssetBundleManifest.h"
#include "assets/bundles/PackedAssets.h"
#include "assets/cache/LoadTextureMain.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/pool/GPoolAssetCfg.h"
#include "assets/update/Updater.h"
#include "core/world/Visit.h"
#include "engine/scene/Assets.h"

using namespace brask::assetmanager;

void RegisterAssetsClasses() {
    engine::RegisterTypes<LoadTextureMain, Updater>();
    // Handles of bundles go at the end of a scene, while textures and cached resources wait for
    // the end of Kept. The singletons are fetched inside the lambdas, so registering doesn't ask
    // for them.
    Visit::Ends(Visit::Scene, [] { DownLoadController::GetInstance()->RemoveAllABHandle(); });
    Visit::Ends(Visit::Kept, [] {
        DownLoadController::GetInstance()->TexTureRemoveAllDown();
        ResourceManager::GetInstance()->ClearResource();
    });
    engine::RegisterAssets(AssetBundleManifest::StaticType(),
                           {"list of bundles", "bundles/", {".yaml"}, &AssetBundleManifest::Load});
    engine::RegisterAssets(GPoolInSceneAssetCfg::StaticType(),
                           {"pools' settings", "pools/", {".yaml"}, &GPoolInSceneAssetCfg::Load});
    engine::RegisterAssets(
        brask::ABundleHashList::StaticType(),
        {"list of versions", "versions/", {".yaml"}, &brask::ABundleHashList::Load});
}
