/*
 * Starts a loader for each name in ResList on creation and keeps it in mLoaders; LoadResComplete
 * logs each result and builds the robot from bundles that arrived.
 */
#include "devtools/panels/TestLoad.h"

#include "assets/cache/AssetBundle.h"
#include "assets/scenebundle/ABLoader.h"

DESCRIBE(TestLoad, Behaviour, FIELDS(ResList))

void TestLoad::DownloadRes() {
    for (const auto& name : ResList)
        mLoaders.push_back(ABLoader::Start(name, {this, &TestLoad::LoadResComplete}));
}

void TestLoad::LoadResComplete(const std::string& name, const Ref<AssetBundle>& bundle) {
    if (!bundle)
        return Log::Warning("资源名" + name + ":加载失败");
    Log::Info("资源名" + name + ":加载成功");
    bundle->Build("sswd_robot", &ThisNode()); // if it has one
}
