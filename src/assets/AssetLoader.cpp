/*
 * Builds a UI template from its path and hands the copy to the callback before Load returns,
 * through one shared loader that Inst() makes on first use.
 */
#include "assets/AssetLoader.h"

#include "engine/scene/Template.h"

namespace brask::assetmanager {

DESCRIBE(AssetLoader, Object)

Ref<IAssetLoader> AssetLoader::Inst() {
    if (!mInstance)
        mInstance = Create<AssetLoader>();
    return mInstance;
}

void AssetLoader::Load(const std::string& assetbundlePath, const std::string&, const Type*,
                       const Callback<Any, Any>& callBack, bool, const Any&) {
    std::string path = "UI/" + assetbundlePath;
    Ref<Node> copy = engine::TemplateExists(path) ? engine::BuildTemplate(path) : Ref<Node>();
    if (!copy)
        Log::Error("资源加载 错误:" + path);
    // Runs after a failure too, with an empty Ref.
    callBack(copy, Any());
}

} // namespace brask::assetmanager
