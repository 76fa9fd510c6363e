/*
 * Runs the trip from an editor into the room that is being made, and back. ReadyPreView asks for a
 * save, whose reply gives the ids; StartPreView then asks for the room and has it loaded, and the
 * loaded room changes the buttons through ShowWay. ClosePreView goes the other way and reopens the
 * editor with the scene kept from that save. preview and openroom tell how far the trip has come,
 * and room_id tells this room from others.
 */
#include "home/views/ScenePreForm.h"

#include "building/HGObject.h"
#include "building/HomeTasks.h"
#include "core/events/Hearing.h"
#include "core/module/HEventMain.h"
#include "core/module/MoxEventType.h"
#include "hub/HomeController.h"
#include "net/http/SharedCall.h"
#include "player/PlayerController.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "room/RoomSync.h"
#include "scene/RefreshSceneController.h"
#include "scene/RoomSceneController.h"
#include "social/centre/sections/OwnScenes.h"

DESCRIBE(ScenePreForm, MoxForm, FIELDS(toppan, previewpan, closepreviewpan, closebtn, mask),
         METHODS(ReadyPreView, ClosePreView, OnClickClose))

using Mox_HL::EventType;

// -- Its life --------------------------------------------------------------------------------------------------------

void ScenePreForm::OnAwake() {
    MoxForm::OnAwake();
    *instance = this;
}

void ScenePreForm::MakeRoom(const Ref<Behaviour>& who, bool needsIt) {
    // Erasing first keeps each asker in the list once, so that one release is enough after
    // repeated requests.
    std::erase(*over, who);
    if (needsIt)
        over->push_back(who);
    if (auto form = Instance(); form && form->reg) // it is open
        form->SetVisible(true);
}

void ScenePreForm::SetVisible(bool show) {
    std::erase_if(*over, [](const auto& who) { return !who; }); // its page was left
    MoxForm::SetVisible(show && over->empty());
}

void ScenePreForm::ShowForm(const Any& args) {
    // The page calls this on each activation; an open form must not fall back to the editor's
    // buttons while the user is in the room.
    if (reg)
        return;
    MoxForm::ShowForm(args);
    mask->SetActive(false);
    ShowWay(false);
}

void ScenePreForm::Listen(bool on) {
    // Held since the room was loaded, and it must not outlast the form's listening.
    if (!on)
        away_.Free();
    Hearing change(this, on);
    change(MoxEventType::SaveSceneComplete, &ScenePreForm::OnSaveSceneComplete);
    change(RefreshSceneController::Refreshscene_viewloadok,
           &ScenePreForm::Refreshscene_viewloadokFun);
    change(MoxEventType::RayComponentLand, &ScenePreForm::OnRayComponentLand);
    change(MoxEventType::ApplyBlurTool, &ScenePreForm::OnApplyBlurTool);
    change(EventType::PreViewEnable, &ScenePreForm::OnPreViewEnable);
}

void ScenePreForm::ShowWay(bool isInRoom) {
    // StartPreView and ClosePreView hide toppan, so it has to come back here.
    toppan->SetActive(true);
    previewpan->SetActive(!isInRoom);
    closepreviewpan->SetActive(isInRoom);
    closebtn->SetActive(isInRoom);
}

// -- Into the room ---------------------------------------------------------------------------------------------------

void ScenePreForm::ReadyPreView() {
    if (preview)
        return;
    Log::Info("ApplyPreview");
    // Set before the save is asked for, because OnSaveSceneComplete ignores replies while it is
    // false.
    preview = true;
    Watcher::Dispatch(MoxEventType::RayClickDownHGObject, nullptr);
    Watcher::Dispatch(MoxEventType::SaveSceneDoor);
}

void ScenePreForm::OnSaved(bool is) {
    // Clearing it lets ReadyPreView start again, and keeps a later save from setting off the
    // visit.
    if (!is && Instance())
        Instance()->preview = false;
}

// Hears all saves, and acts on the one that it has asked for.
void ScenePreForm::OnSaveSceneComplete(const Json& reply) {
    // Reads and clears the flag in one step, so that one request leads to one visit.
    if (!std::exchange(preview, false))
        return;
    const Json& saved = reply["save_return"];
    room_id = saved["room_id"].AsText();
    scene_id = saved["scene_id"].AsText();
    scene_home = saved["scene_home"].AsText();
    Log::Info(Format("SaveSceneComplete room_id:{0} scene_id:{1} scene_home:{2}", room_id, scene_id,
                     scene_home));
    StartPreView();
}

void ScenePreForm::StartPreView() {
    auto enter = [this](const Json& reply) {
        openroom = true;
        // From here on the id is that of the room data, which Refreshscene_viewloadokFun compares
        // with the room that was loaded.
        room_id = reply["room_data"]["room_id"].AsText();
        toppan->SetActive(false);
        SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
        // Keeps its own copy of the room data, since reply is only a reference that belongs to the
        // call of enter.
        auto go = [room = reply["room_data"]] {
            RoomSceneController::GetInstance()->PersonalcenterToRefreshScene(room);
        };
        Watcher::Dispatch(MoxEventType::CloseSceneDoor, false, Callback<>(go));
    };
    RoomDoors::Ask(PROTOCOLS::roomData, {{"room_id", room_id}}, Callback<Json>(this, enter));
}

// Closes if the user has come into another room, by a door or a friend's call.
void ScenePreForm::Refreshscene_viewloadokFun() {
    auto room = RoomSync::GetInstance()->GetRoomData();
    // Missing room data counts as another room.
    if (!room || room->room_id != room_id)
        return SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    away_.Hold(RoomButtons::Out);
    // openroom is true from the reply in StartPreView until OnCompleteClose, so a load during the
    // visit shows the room's buttons.
    ShowWay(openroom);
    HomeTasks::StepDone();
}

// Puts a user who fell out of the room back into its middle.
void ScenePreForm::OnRayComponentLand(bool falls) {
    if (falls)
        PlayerController::GetInstance()->SetRolePosition(Vector3());
}

// -- Back ------------------------------------------------------------------------------------------------------------

void ScenePreForm::ClosePreView() {
    // toppan stays hidden until an editor opens and OnCompleteClose calls ShowWay. The step
    // between is OnClickClosePreView, handed over as the callback.
    toppan->SetActive(false);
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true);
    HomeController::GetInstance()->BackHome1({this, &ScenePreForm::OnClickClosePreView});
}

void ScenePreForm::OnClickClosePreView() {
    auto scene = Create<SceneListData>();
    // Both were kept by OnSaveSceneComplete, so the editor gets the scene that was saved for this
    // visit.
    scene->scene_id = scene_id;
    scene->scene_home = scene_home;
    OwnScenes::Edit(scene, OwnScenes::From::CreateHub, {this, &ScenePreForm::OnClickClose});
}

void ScenePreForm::OnCompleteClose() {
    openroom = false;
    ShowWay(false);
}

void ScenePreForm::OnClickClose() {
    SendMessage(GameCustomEvent::CLOSE_SCENEPRE_VIEW);
    HomeController::GetInstance()->BackHome();
}
