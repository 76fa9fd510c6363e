#include "scene/bundles/NoBakeSceneCtr.h"

#include "room/RoomKind.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "scene/bundles/OtherNBController.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(NoBakeSceneCtr, Singleton<NoBakeSceneCtr>)

void NoBakeSceneCtr::InitScene(const RoomKind& kind, const Shared<CustomScenesData>& scene) {
    bornTran = Node::FindInWorld("bornpos");
    if (!kind.opensItself)
        return OtherNBController::GetInstance()->InitScene(scene);
    if (kind.isBare)
        return LightSceneController::GetInstance()->BringIn(bornTran, nullptr);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    sceneSpawn = Create<Node>("RefreshSceneNode")->Add<LightMapSceneSpawn>();
    sceneSpawn->Inti(scene, {this, &NoBakeSceneCtr::ObjsLoadOk}, LightMapSceneType::nobake);
}

void NoBakeSceneCtr::ObjsLoadOk() {
    if (!bornTran)
        bornTran = sceneSpawn->GetBornPos();
    LightSceneController::GetInstance()->BringIn(bornTran, &sceneSpawn->ThisNode());
}

Ref<Node> NoBakeSceneCtr::GetBornPosition() const {
    return bornTran ? bornTran : OtherNBController::GetInstance()->GetBornPosition();
}

void NoBakeSceneCtr::Clear() {
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
    bornTran = nullptr;
    SendMessage(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, true);
}
