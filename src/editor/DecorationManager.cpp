/*
 * Runs one editing session on a scene. GetRoomScene() takes over the spawned scene, starts the
 * base manager and sets up the camera; saving and questions about the content are then passed on
 * to mscene, and the guestbook goes to the server. CloseSceneDoor() ends the session, and
 * OnClear() gives up the shared instance together with its node. Several methods accept that there
 * is no scene and return an empty result.
 */
#include "editor/DecorationManager.h"

#include "building/BuildObject.h"
#include "building/EditorBuildManager.h"
#include "core/module/MoxEventType.h"
#include "core/world/Visit.h"
#include "editor/page/DecorationForm.h"
#include "engine/draw/Camera.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "npc/timeline/TimeLineManager.h"
#include "platform/PalluPlatformSDK.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "proto/records/gooddata.h"
#include "proto/records/messagelistdata.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/RoomSceneController.h"
#include "scene/bundles/LightMapSceneSpawn.h"
#include "ugc/create/UgcCreateController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

DESCRIBE(DecorationManager, BuildingManager)

Ref<DecorationManager> DecorationManager::Instance() {
    // Add() leads to OnAwake(), which stores the new object in *instance; that is why the return
    // below can read it right after.
    if (!*instance)
        Create<Node>("DecorationManager")->Add<DecorationManager>();
    return *instance;
}

void DecorationManager::OnInit() {
    BuildingManager::OnInit();
    // buildmanager is a member of the base, so the base's OnInit() goes first.
    buildmanager->ugceditor = true;
}

void DecorationManager::GetRoomScene(const Ref<RefreshSceneSpawn>& scene,
                                     const Ref<LightMapSceneSpawn>& lightmapscene,
                                     const std::string& id, const std::string& origin,
                                     bool isDraft) {
    // Both kinds of spawn end up in the one mscene, so the other methods needn't tell them apart;
    // if both were given, scene would win. The ids and ugcopen are also in place before Init() is
    // called.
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
    LookFromAbove();
}

// From over the avatar's head. What is taken from the catalogue stands in the middle of the picture, which is floor then.
void DecorationManager::LookFromAbove() {
    heldCamera.Hold();
    Node& camera = CameraController::GetInstance()->GetPlayerCamera()->GetCamera()->ThisNode();
    // Added to the present position, so a camera at height 2 ends at 3.5. It builds on what
    // InitCameraPos() did just before.
    camera.SetPosition(camera.Position() + Vector3::Up * 1.5f);
}

Ref<BuildingSite> DecorationManager::Site() const { return mscene; }
Shared<CustomScenesData> DecorationManager::Place() const { return mscene->sceneData(); }

void DecorationManager::OnChangeView(int view) {
    // View 0 gets a field of 90 and view 1 one of 40, while view 2 keeps the field it finds.
    if (view != 2) // from high above, things would be too small to be drawn
        CameraController::GetInstance()->GetPlayerCamera()->SetField(view == 0 ? 90 : 40);
    auto story = TimeLineManager::GetInstance();
    // The timeline plays in view 2 alone. Any other view ends it, so OnEnd() also comes when going
    // from 0 to 1, with nothing played in between.
    view == 2 ? story->OnPlay() : story->OnEnd();
}

// -- What is in it --------------------------------------------------------------------------------------------------

void DecorationManager::NextFloor(int floor) {
    if (mscene)
        mscene->ChangeFloor(floor);
}
int DecorationManager::GetSceneElementFaces() const {
    return mscene ? mscene->GetSceneElementFaces() : 0;
}

bool DecorationManager::cansave() const {
    const auto& chosen = buildmanager->getcurbuild();
    return chosen && chosen->curred();
}

std::string DecorationManager::getusebuilds() const {
    return mscene ? mscene->Document()["element_ids"] : "";
}

// -- To the server ----------------------------------------------------------------------------------------------------

SharedCall::Form DecorationManager::UnsavedForm() {
    // The false is the `open` flag that SaveScene() passes on. Without a scene the form is empty.
    return mscene ? mscene->SaveForm(false) : SharedCall::Form();
}

void DecorationManager::SaveScene(bool open, const Callback<Json>& action) {
    // The form is built when SaveWithCover() calls this, not now, and mscene is tested at that
    // moment. `open` is copied, since this method may have returned by then.
    auto write = [=, this] { return mscene ? mscene->SaveForm(open) : SharedCall::Form(); };
    SaveWithCover(write, RefreshSceneSpawn::Saved(action));
}

void DecorationManager::SaveReleaseScene(const savescenedata& about,
                                         const Callback<bool>& complete) {
    buildmanager->ClearGizm();
    if (mscene)
        mscene->SaveScene(about, complete);
}

void DecorationManager::Save(const Callback<bool>& done) {
    DecorationForm::Instance()->TrySave(done);
}

// -- The guestbook -----------------------------------------------------------------------------------------------------

void DecorationManager::SaveDecorationMessage(const std::string& message) {
    // The empty argument stands where other calls put their receiver, so the page isn't told how
    // the sending went.
    SharedCall::Ask(PROTOCOLS::sceneMessageLeave,
                    {{"scene_id", sceneid}, {"message_content", message}}, {}, &SharedCall::Ignore);
}

void DecorationManager::GetDecorationMessage() {
    // The list is replaced before the event goes out, so listeners already read the new messages.
    // A failed call goes to Ignore: the old list stays and no event is raised.
    Callback<List<Shared<messagelistdata>>> came(this, [this](const auto& messages) {
        scenemessage = messages;
        Watcher::Dispatch(MoxEventType::GetMessage);
    });
    SharedCall::Ask(PROTOCOLS::sceneMessageList,
                    {{"scene_id", sceneid}, {"message_content", "1"}, {"pageSize", "100"}},
                    SharedCall::Read("message_list.list", came), &SharedCall::Ignore);
}

void DecorationManager::GetScene(const std::string& sceneid, const Callback<Json>& callback) {
    SharedCall::Ask(PROTOCOLS::sceneMineData, {{"scene_id", sceneid}}, callback,
                    &SharedCall::Ignore);
}

// -- Out ---------------------------------------------------------------------------------------------------------------

void DecorationManager::CloseSceneDoor(bool backview, const Callback<>& clearCom,
                                       bool isscenentoscene) {
    const bool isDraft = ugcopen; // for later: this object goes with the scene
    Clear();
    Visit::End();
    // Works on copies only and touches no member, as it can run after this manager is gone. With
    // backview a draft returns to UgcCreateController and a room to the hub's own tab; without it
    // neither opens. clearCom comes last in all cases.
    auto left = [=] {
        if (backview && isDraft)
            UgcCreateController::ComeBack();
        else if (backview)
            brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_HOME_VIEW,
                                                              HomeTab::my);
        clearCom();
    };
    RoomSceneController::GetInstance()->Return(left, isscenentoscene);
}

void DecorationManager::Leave(const Callback<>& left) {
    // The loading view is asked for before the pages close and the scene goes.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    for (auto page :
         {GameCustomEvent::CLOSE_Decoration_VIEW, GameCustomEvent::CLOSE_RELEASESCENE_VIEW,
          GameCustomEvent::CLOSE_SCENEPRE_VIEW})
        SendMessage(page);
    // No backview, so no page of the hub opens; `left` takes the part of clearCom.
    CloseSceneDoor(false, left, true);
}

void DecorationManager::OnClear() {
    BuildingManager::OnClear();
    if (ugcopen) {
        // Pairs with the start event in GetRoomScene(), which is sent for drafts only as well. The
        // cast drops the fraction: 75.8 is sent as "75".
        int duration = int(Clock::SinceStart() - entertime);
        PalluSDK::PalluPlatformSDK::GetInstance()->TaEvent(
            "end_scene_model",
            Json::Object({{"duration", ToText(duration)}, {"model_name", sceneid}}));
    }
    *instance = nullptr;
    // Takes the whole node, which Instance() made for this manager. With the instance emptied
    // first, the next Instance() builds a new one.
    Destroy(&ThisNode());
}
