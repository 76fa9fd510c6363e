/*
 * Picks by the kind of an element where its model is looked up and how it is fetched. IsAtHand
 * only asks; Load starts the download and tells `done` whether the model is there.
 */
#include "editor/catalogue/ThingLoading.h"

#include "assets/cache/AssetBundle.h"
#include "assets/cache/ResourceManager.h"
#include "assets/download/DownLoadController.h"
#include "assets/scenebundle/ABLoader.h"
#include "scene/document/ElementData.h"

bool ThingLoading::IsAtHand(const ElementData& entry) {
    auto resources = ResourceManager::GetInstance();
    const std::string name = entry.model_prefab;
    return entry.isobjprefab() ? resources->ContainsObjPath(name) : resources->IsAtHand(name);
}

void ThingLoading::Load(const ElementData& entry, const Callback<bool>& done) {
    const std::string name = entry.model_prefab;
    auto files = DownLoadController::GetInstance();
    // What is neither a sky nor an objprefab comes as an asset bundle, and a null bundle means
    // failure.
    if (entry.isskyobject())
        files->Download(name, done, DownType::Material, true);
    else if (entry.isobjprefab())
        files->DownObjFile(name, done);
    else
        ABLoader::Start(name, [done](const std::string&, const Ref<AssetBundle>& bundle) {
            done(bool(bundle));
        });
}
