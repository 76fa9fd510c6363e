/*
 * Spawns the saved things, then hands them their light map places and finally passes the birth
 * point and the spawn's node to LightSceneController.
 */
#include "scene/bundles/BakeSceneCtr.h"

#include "scene/LightSceneController.h"
#include "scene/bundles/LightMapDeserial.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomScenesData.h"

DESCRIBE(BakeSceneCtr, Singleton<BakeSceneCtr>)

void BakeSceneCtr::InitScene(const Shared<CustomScenesData>& scene) {
    auto node = Node::FindInWorld("scenenode");
    // Without a "scenenode" this stays null, and ObjsLoadOk skips the light maps but still goes on
    // to SetRole.
    mapDeserial = node ? node->GetOrAdd<LightMapDeserial>() : nullptr;
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &BakeSceneCtr::ObjsLoadOk}, LightMapSceneType::bake);
}

void BakeSceneCtr::ObjsLoadOk() {
    // Waits until the things are built, because places are matched to renderers by their order.
    if (mapDeserial)
        mapDeserial->SetObjLightmapIndex(&sceneSpawn->ThisNode());
    LightSceneController::GetInstance()->SetRole(GetBornPosition(), &sceneSpawn->ThisNode());
}

Ref<Node> BakeSceneCtr::GetBornPosition() const {
    return sceneSpawn ? sceneSpawn->GetBornPos() : nullptr;
}

void BakeSceneCtr::Clear() {
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
    mapDeserial = nullptr;
}
