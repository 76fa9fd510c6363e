/*
 * Asks for the loading view to close, spawns the saved things and then passes their node and a
 * birth point to LightSceneController.
 */
#include "scene/bundles/NoBakeSceneCtr.h"

#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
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
    // `roomData` is dereferenced, so it must be set once a spawn exists; without a spawn this line
    // isn't reached.
    const auto& room = *LightSceneController::GetInstance()->roomData;
    // If the kind has no `comeIn`, or the scene has no "bornpos", the spawn's own place is used.
    auto own = RoomKind::Of(room).comeIn ? Node::FindInWorld("bornpos") : nullptr;
    return own ? own : sceneSpawn->GetBornPos();
}

void NoBakeSceneCtr::Clear() {
    if (sceneSpawn)
        sceneSpawn->DesBuild();
    sceneSpawn = nullptr;
}
