#include "scene/bundles/NoBakeSceneCtr.h"

#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomScenesData.h"

DESCRIBE(NoBakeSceneCtr, Singleton<NoBakeSceneCtr>)

void NoBakeSceneCtr::InitScene(const Shared<CustomScenesData>& scene) {
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &NoBakeSceneCtr::ObjsLoadOk}, LightMapSceneType::nobake);
}

void NoBakeSceneCtr::ObjsLoadOk() {
    LightSceneController::GetInstance()->SetRole(GetBornPosition(), &sceneSpawn->ThisNode());
}

Ref<Node> NoBakeSceneCtr::GetBornPosition() const {
    if (!sceneSpawn)
        return {};
    auto placed = sceneSpawn->GetBornPos();
    return placed ? placed : Node::FindInWorld("bornpos");
}

void NoBakeSceneCtr::Clear() {
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
}
