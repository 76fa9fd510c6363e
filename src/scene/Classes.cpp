/*
 * Registers the scene classes with the engine and ties the scenes to the visit: LeaveScenes is
 * handed to Visit as what ends Visit::Scene. Both controllers that open rooms register themselves
 * here as well. LeaveScenes takes down the shown scene first, then the documents, then the
 * bundle's room, and last the hub's reference to it.
 */
#include "scene/Classes.h"

#include "core/world/Visit.h"
#include "hub/HomeController.h"
#include "room/RoomSync.h"
#include "scene/LightSceneController.h"
#include "scene/LoadController.h"
#include "scene/RefreshGI.h"
#include "scene/RefreshSceneController.h"
#include "scene/RefreshSceneProxy.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapDeserial.h"
#include "scene/light/D2NController.h"
#include "scene/light/DayAndNightLightManager.h"
#include "scene/light/SceneVolume.h"
#include "scene/loading/FallStage.h"
#include "scene/loading/LoadJumpView.h"
#include "scene/loading/LoadMaskView.h"
#include "scene/loading/LoadSceneCont.h"
#include "scene/loading/LoadScenePagController.h"
#include "scene/loading/LoadScenePagView.h"
#include "scene/loading/LoadView.h"
#include "scene/loading/OpenPagController.h"
#include "scene/loading/OpenPagView.h"
#include "scene/quality/LodExtendSet.h"
#include "scene/quality/LodGroupBatchProcess.h"
#include "scene/quality/PerformmanceTest.h"
#include "scene/quality/QualityView.h"
#include "scene/quality/TestCrowd.h"
#include "scene/transitions/SceneChangeShader.h"

// Ends all scenes, also one that still loads. What rooms have open closes by itself when it hears of that.
static void LeaveScenes() {
    if (auto shown = RoomSceneController::GetInstance())
        shown->Forget();
    SceneVolume::GetInstance()->HideVolume();
    SceneVolume::GetInstance()->SetDefSkyBox();
    auto documents = RefreshSceneController::GetInstance();
    // Over a backdrop, or without documents, only the shown scene, the volume and the sky are
    // reset; the room's records stay as they are.
    if (Visit::IsBackdrop() || !documents)
        return;
    // Asked before ClearRefresh, so that the clearing can't change the answer. Either an open
    // document or joined room data counts as a room.
    const bool isRoom = documents->refreshScene || RoomSync::GetInstance()->GetRoomData();
    documents->ClearRefresh();
    if (isRoom)
        Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    // Follows the notice, so a listener that runs during Dispatch still finds the bundle's
    // roomData. It also drops the callbacks of a bundle that is still loading.
    LightSceneController::GetInstance()->Forget();
    if (auto hub = HomeController::GetInstance())
        hub->roomData = nullptr;
}

void RegisterSceneClasses() {
    engine::RegisterTypes<D2NController, DayAndNightLightManager, LoadController, LodExtendSet,
                          LodGroupBatchProcess, PerformmanceTest, QualityView, RefreshGI,
                          RefreshSceneController, RefreshSceneProxy, RoomSceneController,
                          SceneChangeShader, SceneLightingMapData, TestCrowd>();
    engine::RegisterTypes<FallStage, LoadJumpView, LoadMaskView, LoadSceneCont,
                          LoadScenePagController, LoadScenePagView, LoadView, OpenPagController,
                          OpenPagView>();
    // A plain function pointer: LeaveScenes holds no state and gets each controller anew, checking
    // those that may be none.
    Visit::Ends(Visit::Scene, &LeaveScenes);
    LightSceneController::Register();
    RefreshSceneController::Register();
}
