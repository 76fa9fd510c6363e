/*
 * Spawns a room's saved things and brings the user in once the spawn reports back. It listens for
 * the scene change itself and then takes its things away, so nobody outside has to call for that.
 */
#include "scene/bundles/OtherNBController.h"

#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/document/CustomScenesData.h"

DESCRIBE(OtherNBController, Singleton<OtherNBController>)

void OtherNBController::InitScene(const Shared<CustomScenesData>& scene) {
    // Ends an earlier room first: its things go and its listener is removed, so that repeated
    // calls don't pile up either of them.
    ClearSceneInfo();
    Watcher::On(RefreshSceneController::Refreshscene_scenechange,
                {this, &OtherNBController::ClearSceneInfo});
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &OtherNBController::ObjsLoadOk}, LightMapSceneType::nobake);
}

void OtherNBController::ObjsLoadOk() {
    LightSceneController::GetInstance()->BringIn(GetBornPosition(), &sceneSpawn->ThisNode());
}

Ref<Node> OtherNBController::GetBornPosition() const {
    return sceneSpawn ? sceneSpawn->GetBornPos() : nullptr;
}

void OtherNBController::ClearSceneInfo() {
    // Stops listening here too, so that a later scene change finds nothing left to do.
    Watcher::Off(RefreshSceneController::Refreshscene_scenechange,
                 {this, &OtherNBController::ClearSceneInfo});
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
}
