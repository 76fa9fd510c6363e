/*
 * Takes the user's home from opening to closing and passes most of the work on to a
 * SceneHomeSpawn. CreateScene turns the screen and opens the land, OnLand makes the spawn, and its
 * answer decides whether one room for the guide or the whole home is built. From then on floors,
 * views, places to buy and saving go through that spawn, so those calls have to wait for OnLand.
 * Every way out clears the manager first; OnClear then forgets the single instance and destroys
 * the node, and a later home starts with a new one.
 */
#include "home/manager/SceneHomeManager.h"

#include "building/EditorBuildManager.h"
#include "building/HomeTasks.h"
#include "building/ThridPlayerCameraController.h"
#include "config/account/MainAccountData.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "core/world/Visit.h"
#include "engine/draw/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "engine/physics/Physics.h"
#include "home/manager/SceneHomeSpawn.h"
#include "home/page/SceneHomeForm.h"
#include "hub/HomeTab.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "proto/records/savescenedata.h"
#include "room/RoomDoors.h"
#include "scene/LoadController.h"
#include "scene/MoxSceneConfig.h"
#include "scene/RoomSceneController.h"
#include "tasks/Deeds.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/LandScapeChange.h"

DESCRIBE(SceneHomeManager, BuildingManager)

using Mox_HL::EventType;

static Node& CameraNode() { return CameraController::GetInstance()->GetCamera()->ThisNode(); }

// -- In ------------------------------------------------------------------------------------------------------------

void SceneHomeManager::InitManagerEntity() {
    // An open home is kept, so a second reply from the server reaches the same manager, where
    // CreateScene turns it away.
    if (!*instance)
        *instance = Create<Node>("SceneHomeManager")->Add<SceneHomeManager>();
    (*instance)->ThisNode().Persist(); // the land comes as a scene of its own
}

void SceneHomeManager::GetfamilyData() {
    // Two requests in a row: the first gives the id of the home's scene, the second its contents.
    // The manager is made only in the second answer, so nothing is left behind if one of them
    // doesn't come.
    auto ask = [](const Json& reply) {
        Callback<Shared<CustomScenesData>> open =
            [id = reply["scene_id"].AsText()](const auto& scene) {
                SendMessage(GameCustomEvent::NewbieGuide_InitTriggerGuide, "UserHome");
                InitManagerEntity();
                Instance()->CreateScene(scene, id);
                SendMessage(GameCustomEvent::CLOSE_BeginnerTask_VIEW);
            };
        RoomDoors::Ask(PROTOCOLS::sceneMineData, {{"scene_id", reply["scene_id"].AsText()}},
                       SharedCall::Read("scene", open));
    };
    RoomDoors::Ask(PROTOCOLS::family_familySceneId, {}, ask);
}

void SceneHomeManager::OnInit() {
    BuildingManager::OnInit();
    buildmanager->ugceditor = false;
}

void SceneHomeManager::Listen(bool on) {
    BuildingManager::Listen(on);
    Hearing(this, on)(EventType::CompleteHomeTask, &SceneHomeManager::OnCompleteHomeTask);
}

void SceneHomeManager::CreateScene(const Shared<CustomScenesData>& scene,
                                   const std::string& sceneId) {
    // curscenesData doubles as the mark that opening has begun. It is set below before the screen
    // turns, so a call during the wait ends here too.
    if (curscenesData)
        return;                   // a second tap
    // Nothing is built yet, so there is nothing to clear. The way back is dropped as well, or it
    // would lead out of some later home.
    if (Whereabouts::Current()) { // the user went elsewhere meanwhile
        *instance = nullptr;
        *closeback = {};
        return Destroy(&ThisNode());
    }
    sceneid = sceneId;
    Init();
    scene_id_origin = scene->scene_id_origin;
    curscenesData = scene;
    Deeds::Tell(TaskFunID::DressUserHomeTimes);
    for (auto page : {GameCustomEvent::CLOSE_HOME_VIEW, GameCustomEvent::CLOSE_MAIN_VIEW,
                      GameCustomEvent::CLOSE_SHOP_VIEW, GameCustomEvent::CLOSE_MYCENTER_VIEW})
        SendMessage(page, true);
    // Needs sceneid, which is set above.
    InitPhotoList();
    // Runs once the screen has turned. The second callback undoes the start: it clears the manager
    // and leads back to where the user came from.
    auto open = [this] {
        RoomSceneController::GetInstance()->OpenLand(
            curscenesData, {this, &SceneHomeManager::OnLand}, {this, [this] {
                                                                   Clear();
                                                                   LeadBack();
                                                               }});
    };
    LandScapeChange::ScreenOrientation(true, {this, open});
}

void SceneHomeManager::InitPhotoList() {
    photos_.Ask(PROTOCOLS::scenePhotoList, {{"scene_id", sceneid}},
                &Mox_HL::MoxSceneConfig::ScenePhotoInit);
}

void SceneHomeManager::OnLand() {
    // From here on there is a spawn. curfloor, FloorLevel and the saving calls use it without a
    // check.
    sceneHomeSpawn = Create<Node>("scenenode", &ThisNode())->Add<SceneHomeSpawn>();
    sceneHomeSpawn->Init(curscenesData, {this, &SceneHomeManager::OnSceneHomeSpawnInit});
}

void SceneHomeManager::OnSceneHomeSpawnInit(bool known) {
    if (!known)
        return CloseSceneDoor(true, [] { Toast("加载失败"); }, false);
    const auto& home = *sceneHomeSpawn->mfamilyscene;
    curguideindex = home.family_guide;
    *MainAccountData::guide_home = home.isguide();
    // Must come before the test for Growth, so that a home under the guide doesn't also open with
    // the view for buying areas.
    if (home.isguide()) // the guide leads by itself
        *HomeTasks::way = "";
    if (*HomeTasks::way == HomeTasks::Growth) {
        HomeTasks::way->clear();
        *autoopenareabuildview = true;
    }
    if (home.isguide())
        Watcher::Dispatch(NewHomeOpens);
    // Up to task 3 the guide needs only area 1; at task 4 the whole home is built, as for
    // everybody else. The short way skips InitCameraPos and OnOpenSceneHome, so the home's page
    // isn't opened there.
    constexpr int lastOfOneRoom = 3;
    if (home.isguide() && curguideindex <= lastOfOneRoom)
        sceneHomeSpawn->LoadGuideArea(1, {this, &SceneHomeManager::OnOpenGuideSceneHome});
    else
        sceneHomeSpawn->CreateCombinFamilyArea({this, &SceneHomeManager::InitCameraPos},
                                               {this, &SceneHomeManager::OnOpenSceneHome});
}

void SceneHomeManager::OnOpenSceneHome() {
    if (clear) // the home was closed while the avatar came
        return;
    SendMessage(GameCustomEvent::OPEN_SCENEHOME_VIEW);
    // The exchange uses the wish up, so it holds for one opening. The page is used without a
    // check, so the message above has to have opened it.
    if (std::exchange(*autoopenareabuildview, false))
        SceneHomeForm::Instance()->ShowUnlockArea();
    OnOpenGuideSceneHome();
}

// Both ways of opening end here: the loading view goes, the avatar can walk, and whoever waits for
// HomeStands hears of it.
void SceneHomeManager::OnOpenGuideSceneHome() {
    LoadController::GetInstance()->PreLoadOk(false);
    PlayerController::GetInstance()->EnableCharacterController(true);
    Watcher::Dispatch(HomeStands);
}

// In the middle of the first room, seen from the side where its door is.
void SceneHomeManager::InitCameraPos() {
    constexpr float Door = 293;
    // The avatar is put in its place before the camera is updated.
    PlayerController::GetInstance()->SetRolePosition(Vector3());
    Watcher::Dispatch(MessageTypes::camerastartpos);
    Watcher::Dispatch(MessageTypes::cameratargerotatey, Door);
    CameraController::GetInstance()->GetPlayerCamera()->UpdataCameraPos();
    BuildingManager::InitCameraPos();
    ChangeNegative(2);
}

// -- Out -----------------------------------------------------------------------------------------------------------

void SceneHomeManager::CloseSceneDoor(bool backview, const Callback<>& clearCom,
                                      bool isscenetoscene) {
    Clear();
    Visit::End();
    // The manager may be gone by the time this is called. The callback therefore holds copies of
    // its arguments and uses LeadBack, which is static. clearCom runs first, so that its message
    // or next step comes before the way back.
    RoomSceneController::GetInstance()->Return(
        [=] {
            clearCom();
            if (backview)
                LeadBack();
        },
        isscenetoscene);
}

void SceneHomeManager::Leave(const Callback<>& left) {
    *closeback = {};
    // The loading view comes up before the pages close, so that the bare scene isn't seen between
    // them.
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    for (auto page :
         {GameCustomEvent::CLOSE_SCENEHOME_VIEW, GameCustomEvent::CLOSE_SCENEHOMEGUIDE_VIEW,
          GameCustomEvent::CLOSE_SCENEPRE_VIEW})
        SendMessage(page);
    // backview is false, as `left` decides where the user goes next; LeadBack would open the hub
    // over it.
    CloseSceneDoor(false, left, true);
}

void SceneHomeManager::LeadBack() {
    LoadController::GetInstance()->CloseView();
    // Emptied before it is called, so each way back serves once, and one set during the call isn't
    // lost.
    if (auto way = std::exchange(*closeback, {}))
        way();
    else
        SendMessage(GameCustomEvent::OPEN_HOME_VIEW, HomeTab::my);
}

void SceneHomeManager::OnClear() {
    // The boxes and the area being tried out go first, while the rest of the home still stands.
    // There is no spawn if the land never opened, hence the check.
    ClearUnlockAreaBox();
    if (sceneHomeSpawn)
        sceneHomeSpawn->ClearEditorBuild();
    BuildingManager::OnClear();
    PlayerController::GetInstance()->HidePlayer();
    *instance = nullptr;
    Destroy(&ThisNode());
}

// -- Floors and views ------------------------------------------------------------------------------------------------

Ref<BuildingSite> SceneHomeManager::Site() const { return sceneHomeSpawn; }

int SceneHomeManager::curfloor() const { return sceneHomeSpawn->curfloor; }

float SceneHomeManager::FloorLevel() const {
    return BuildingManager::FloorLevel() + sceneHomeSpawn->CurFloorHeight();
}

void SceneHomeManager::ChangeSceneFloor(int floor) {
    // With floors 5 high, going from 1 to 3 gives 10, and back gives -10. The camera moves by the
    // same amount, so the user sees the new floor from the same angle. On the same floor nothing
    // is done.
    float rise = SceneHomeSpawn::homesize.y * float(floor - curfloor());
    if (rise == 0)
        return;
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    sceneHomeSpawn->ChangeSceneFloor(floor);
    RefreshLockAreaBox();
    // In the avatar's view the camera itself moves; in the others it is the node of thridcamera.
    Node& moved = negativeindex == 2 ? CameraNode() : thridcamera->ThisNode();
    moved.SetPosition(moved.Position() + Vector3::Up * rise);
}

// Leaving the avatar's view, the floor is that on which it stands. Seen from above, areas can be bought.
void SceneHomeManager::ChangeNegative(int view) {
    if (negativeindex == 2 && view != 2) {
        // The 0.25 lets an avatar standing slightly below floor level count for that floor. With
        // floors 5 high, 4.9 gives 5.15 / 5 = 1, so floor 2; anything below ground gives 1 through
        // max.
        float height = PlayerController::GetInstance()->GetRolePosition().y + 0.25f;
        int floor = std::max(int(height / SceneHomeSpawn::homesize.y) + 1, 1);
        // Set directly, since ChangeSceneFloor would also move the camera. It must come before the
        // view changes, as OnChangeView shows floors by curfloor.
        sceneHomeSpawn->curfloor = floor;
    }
    BuildingManager::ChangeNegative(view);
    buildmanager->isClosed = view == 1;
}

void SceneHomeManager::OnChangeView(int view) {
    // View 2 is the avatar's, and it can look from one floor to another, so all of them show.
    // Other views show one floor, with the boxes that belong to it.
    if (view == 2)
        return sceneHomeSpawn->ShowAllBuilds();
    sceneHomeSpawn->RefreshFloorBuilds();
    RefreshLockAreaBox();
}

// Over the middle of what stands there and can be bought, so that no controls lie over any of it.
Vector3 SceneHomeManager::PlaceAbove(Vector3) const {
    // The point passed in isn't used. Places to buy count only on this floor, rooms on all floors.
    std::vector<Vector3> places = sceneHomeSpawn->GetUnlockArea(curfloor());
    for (const auto& [id, area] : sceneHomeSpawn->areabuilddic())
        places.push_back(area.node->Position());
    if (places.empty())
        return BuildingManager::PlaceAbove({});
    // The middle of the outer edges, not the average: for x of -10, 0 and 20 it is 5. One far room
    // thus shifts it no less than several would.
    auto [left, right] = std::ranges::minmax(places, {}, &Vector3::x);
    auto [back, front] = std::ranges::minmax(places, {}, &Vector3::z);
    return BuildingManager::PlaceAbove({(left.x + right.x) / 2, 0, (back.z + front.z) / 2});
}

bool SceneHomeManager::IsBlocked(Vector3 camera, bool down) const {
    constexpr float gap = 1, above = 0.25f;
    // Downwards the ray starts 0.25 higher, so that a camera just inside the floor still hits it;
    // it then reaches 0.75 below the camera. Upwards it reaches 1.
    return engine::Physics::CastRay(camera + (down ? Vector3::Up * above : Vector3()),
                                    down ? Vector3::Down : Vector3::Up, gap,
                                    engine::Physics::RayLayers, engine::Triggers::Skip)
        .has_value();
}

// -- Places where it may grow ------------------------------------------------------------------------------------------

void SceneHomeManager::ShowLockAreaBox(bool random) {
    // Old boxes go first, so calling this again doesn't put two in one place.
    ClearUnlockAreaBox();
    for (Vector3 place : sceneHomeSpawn->GetUnlockArea(curfloor())) {
        auto node = EditorBuildManager::MakeBox("place to unlock", &ThisNode());
        node->SetLayer(engine::Layers::Number("EditorComponet"));
        node->SetLocalScale(SceneHomeSpawn::homesize * 0.8f);
        node->SetPosition(place + Vector3(0, 2.5f, 0));
        // Stored with the area's own position, not the raised one of the box, because that is what
        // areas are found by.
        unlockareaboxs.push_back({node->Add<engine::BoxCollider>(), place});
        if (random)
            break;
    }
}

void SceneHomeManager::RefreshLockAreaBox() {
    // Inverts the height of a floor: with floors 5 high, a place at y 5 is on floor 2. Boxes are
    // only shown or hidden here, not made; ShowLockAreaBox makes them for the floor that is
    // current when it runs.
    for (const auto& [box, place] : unlockareaboxs)
        box->ThisNode().SetActive(int(place.y / SceneHomeSpawn::homesize.y) + 1 == curfloor());
}

void SceneHomeManager::ClearUnlockAreaBox() {
    // The list is emptied before the boxes are destroyed. The message goes out even if there were
    // none.
    for (const auto& [box, place] : std::exchange(unlockareaboxs, {}))
        Destroy(&box->ThisNode());
    Watcher::Dispatch(MoxEventType::ClearAreaBox);
}

// -- To the server -------------------------------------------------------------------------------------------------------

void SceneHomeManager::SaveScene(const Shared<savescenedata>& about, bool completeevent,
                                 const Callback<bool>& result, bool showloadui) {
    waiting_.Set(showloadui);
    // The form is built when write runs, not when SaveScene is called, so it holds the home as it
    // is by then. The waiting sign is taken away at the same moment.
    auto write = [=, this] {
        waiting_.Set(false);
        return sceneHomeSpawn->SaveForm(*about);
    };
    using enum SceneSaving::Asked;
    SaveWithCover(write, sceneHomeSpawn->Saved(completeevent, result),
                  showloadui ? ByUser : ByClient);
}

Shared<savescenedata> SceneHomeManager::About() const {
    auto about = Create<savescenedata>();
    about->scene_id = sceneid;
    about->scene_name = MainAccountData::Instance()->userBase->nickname + "'s Home";
    about->scene_desc = "A warm nes";
    // Saved along with the home, and read back from family_guide when it next opens, so the guide
    // goes on from there.
    about->family_guide = curguideindex;
    return about;
}

// Nothing is kept of the guide: it is short, and begins anew.
SharedCall::Form SceneHomeManager::UnsavedForm() {
    return SceneHomeForm::Instance() ? sceneHomeSpawn->SaveForm(*About()) : SharedCall::Form();
}

std::string SceneHomeManager::getusebuilds() const {
    // Only the list of ids is wanted, so the rest of the form is built from an empty description
    // and thrown away.
    return sceneHomeSpawn->SaveForm({})["element_ids"];
}

// The guide has no page for it yet.
void SceneHomeManager::Save(const Callback<bool>& done) {
    if (auto page = SceneHomeForm::Instance())
        page->TrySave(done);
    else
        QuickAddSave(done);
}

void SceneHomeManager::QuickAddSave(const Callback<bool>& result) {
    waiting_.Set(true);
    // Like the one in SaveScene, but with the form for a first save.
    auto write = [this] {
        waiting_.Set(false);
        return sceneHomeSpawn->FirstSaveForm();
    };
    SaveWithCover(write, sceneHomeSpawn->Saved(false, result));
}

void SceneHomeManager::CombinAddSave(const Callback<bool>& result) {
    auto added = sceneHomeSpawn->EditedNode(); // none while its things still load
    // Answers at once, without asking the server, so the caller isn't left waiting.
    if (!added)
        return result(false);
    // What was tried out is cleared only after a successful save, so a failed one can be repeated.
    // The caller hears of it after the clearing.
    auto sent = [=, this](bool isSaved) {
        if (isSaved)
            ClearDecorateData();
        result(isSaved);
    };
    // The area's id, the scene's id and the turn in degrees, as in 7#20#90.
    sceneHomeSpawn->SendCombinAddSave(Format("{0}#{1}#{2}", sceneHomeSpawn->editorareadata->Id(),
                                             std::string(sceneHomeSpawn->editorscenedata->scene_id),
                                             added->LocalAngles().y),
                                      curguideindex, {this, sent});
}

void SceneHomeManager::SingleSave(const Callback<>& saved) {
    buildmanager->ClearGizm();
    sceneHomeSpawn->SendSingleSave(saved);
}
