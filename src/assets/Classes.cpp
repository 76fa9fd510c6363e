#include "assets/Classes.h"

#include "assets/bundles/AssetBundleManifest.h"
#include "assets/bundles/PackedAssets.h"
#include "assets/cache/ResDataShow.h"
#include "assets/cache/StatisticsTest.h"
#include "assets/packing/ExportSceneZipTool.h"
#include "assets/pool/GPoolAssetCfg.h"
#include "assets/update/UpdateScreen.h"
#include "engine/scene/Assets.h"

using namespace brask::assetmanager;

void RegisterAssetsClasses() {
    engine::RegisterTypes<ExportSceneZipTool, ExportSubpackageTool, ResDataShow, StatisticsTest,
                          Updater, UpdateScreen>();
    engine::RegisterAssets(AssetBundleManifest::StaticType(),
                           {"list of bundles", "bundles/", {".yaml"}, &AssetBundleManifest::Load});
    engine::RegisterAssets(GPoolInSceneAssetCfg::StaticType(),
                           {"pools' settings", "pools/", {".yaml"}, &GPoolInSceneAssetCfg::Load});
    engine::RegisterAssets(
        brask::ABundleHashList::StaticType(),
        {"list of versions", "versions/", {".yaml"}, &brask::ABundleHashList::Load});
}
