#include "editor/DecorationManager.h"

#include "core/events/MessageTypes.h"
#include "editor/EditorBuildManager.h"
#include "home/manager/BuildObject.h"
#include "home/manager/texturedata.h"
#include "hub/HomeTab.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/gooddata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(DecorationManager, BuildingManager)

Ref<DecorationManager> DecorationManager::Instance() {
    if (!*instance)
        Create<Node>("DecorationManager")->Add<DecorationManager>();
    return *instance;
}

void DecorationManager::OnInit() {
    BuildingManager::OnInit();
    buildmanager->ugceditor = true;
}

void DecorationManager::GetRoomScene(const Ref<RefreshSceneSpawn>& scene,
                                     const Ref<LightMapSceneSpawn>& lightmapscene,
                                     const std::string& id, const std::string& origin,
                                     bool isDraft) {
    mscene = scene ? scene : lightmapscene.As<RefreshSceneSpawn>();
    sceneid = id;
    scene_id_origin = origin;
    ugcopen = isDraft;
    Init();
    if (ugcopen)
        PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent("start_scene_model",
                                                           Json::Object({{"model_name", sceneid}}));
    entertime = Clock::SinceStart();
    InitCameraPos();
}

Ref<BuildingSite> DecorationManager::Site() const { return mscene; }
Text& DecorationManager::SkyOfPlace() { return mscene->sceneData()->scene_data->sceneskymaterial; }

// -- What is in it --------------------------------------------------------------------------------------------------

bool DecorationManager::BuildUseing(const ElementData& element) const {
    return mscene && mscene->BuildUseing(element);
}
void DecorationManager::NextFloor(int floor) {
    if (mscene)
        mscene->ChangeFloor(floor);
}
int DecorationManager::GetSceneElementFaces() const {
    return mscene ? mscene->GetSceneElementFaces() : 0;
}

bool DecorationManager::getdecorate() const {
    return buildmanager->openeditor || (mscene && mscene->HasChanges()) ||
           usematerialdic.Count() > 0;
}

bool DecorationManager::cansave() const {
    const auto& chosen = buildmanager->getcurbuild();
    return chosen && chosen->curred();
}

std::string DecorationManager::getusebuilds() const {
    return mscene ? std::string(mscene->sceneData()->scene_data->ids) : "";
}

std::string DecorationManager::getusematerials() const {
    std::vector<std::string> ids;
    for (const auto& material : usematerialdic.m_base_TValue())
        ids.push_back(material->mapping_id);
    return engine::Join(ids, ",");
}

void DecorationManager::UseShopMaterial(const std::string& key, const Shared<texturedata>& data,
                                        bool add) {
    if (add)
        usematerialdic.TryAdd(key, data);
    else
        usematerialdic.Remove(key);
}

// -- To the server ----------------------------------------------------------------------------------------------------

// Without a picture it is saved all the same, and keeps the one before.
void DecorationManager::SaveScene(bool open, const Callback<Json>& action) {
    TakeCover({this, [=, this](const std::string& address) {
                   if (mscene)
                       mscene->SaveScene(address, open, action);
                   else
                       action(Json());
               }});
}

void DecorationManager::SaveReleaseScene(const savescenedata& about,
                                         const Callback<bool>& complete) {
    buildmanager->ClearGizm();
    if (mscene)
        mscene->SaveScene(about, complete);
}

void DecorationManager::ClearDecorateData() {
    if (mscene)
        mscene->ClearDecorateData();
    usematerialdic.Clear();
    buildmanager->openeditor = false;
}

// -- Out ---------------------------------------------------------------------------------------------------------------

void DecorationManager::CloseSceneDoor(bool backview, const Callback<>& clearCom,
                                       bool isscenentoscene) {
    Watcher::Dispatch(MessageTypes::camerastophandle, true);
    HomeTab tab = ugcopen ? HomeTab::buildcenter : HomeTab::my;
    Clear();
    auto left = [=] {
        if (backview)
            brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_HOME_VIEW, tab);
        clearCom();
    };
    RoomSceneController::GetInstance()->_BackOnlyScene(left, isscenentoscene);
}

void DecorationManager::OnClear() {
    BuildingManager::OnClear();
    if (ugcopen) {
        int duration = int(Clock::SinceStart() - entertime);
        PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
            "end_scene_model",
            Json::Object({{"duration", ToText(duration)}, {"model_name", sceneid}}));
    }
    *instance = nullptr;
    Destroy(&ThisNode());
}
