/*
 * Builds a room from its saved scene and looks after the page of buttons over it.
 * ComeFormUiEntrance stores the room's data, starts a spawn and goes on to InToScene when the
 * spawn calls back; ClearRefresh takes all of that down again. Messages open, hide or close the
 * page. The guide depends on two flags, which the scene and the page set in either order and which
 * leaving the scene resets.
 */
#include "scene/RefreshSceneController.h"

#include "assets/download/Fetch.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/record/ElementModule.h"
#include "chat/panel/CommonChatSystemController.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "player/PlayerController.h"
#include "player/StillFree.h"
#include "player/hud/RefreshSceneView.h"
#include "proto/records/OnlineTimePVE.h"
#include "proto/records/RoomData.h"
#include "room/RoomKind.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneSpawn.h"
#include "scene/document/CustomSceneInfo.h"
#include "scene/document/CustomScenesData.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RefreshSceneController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void RefreshSceneController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_REFRESHSCENE_VIEW, {this, &RefreshSceneController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_REFRESHSCENE_VIEW, {this, &RefreshSceneController::CloseMainUi});
    BindMsg(GameCustomEvent::CLOSE_RECORDVIDEO_VIEW,
            {this, &RefreshSceneController::OnCloseRecordView});
    BindMsg(GameCustomEvent::RECONNECT_OK,
            {this, [] {
                 for (const auto& scene : Node::FindBehaviours<RefreshSceneSpawn>())
                     scene->AskAgain();
             }});
    Watcher::On(Refreshscene_sceneloadok, {this, &RefreshSceneController::OnSceneLoaded});
    Watcher::On(Refreshscene_viewloadok, {this, &RefreshSceneController::OnViewLoaded});
    Watcher::On(MessageTypes::RoomJoinOK, {this, &RefreshSceneController::StartGuide});
    // Without this reset, the first of the two events in the next scene would already start the
    // guide.
    Watcher::On(MessageTypes::SceneQuit, {this, [this] { msceneloadok = mviewloadok = false; }});
}

// -- The scene -------------------------------------------------------------------------------------------------

void RefreshSceneController::ComeFormUiEntrance(const Shared<RoomData>& room,
                                                const Shared<CustomScenesData>& scene,
                                                const Shared<CustomSceneInfo>& info, int) {
    auto load = LoadController::GetInstance();
    // AddSize keeps the old total when the new scene has no elements, so the last scene's sizes
    // must go first.
    load->ClearSize();
    load->AddSize(scene);
    Watcher::Dispatch(LoadController::ShowLoadingClose, true);
    // Stored before Refreshscene_document goes out, so that a listener which asks this controller
    // finds the new scene.
    roomData = room;
    curCustomScenesData = scene;
    curCustomScenesInfo = info;
    Watcher::Dispatch(Refreshscene_document, room, scene);
    refreshScene = Create<Node>("RefreshSceneNode")->Add<RefreshSceneSpawn>();
    // Captures only this and reads both fields when it runs, so refreshScene has to be assigned
    // before Inti gets the callback.
    auto stands = [this] { InToScene(roomData, refreshScene); };
    refreshScene->Inti(scene, {this, stands}, {.priority = true});
}

Ref<Node> RefreshSceneController::GetBornPosition() const {
    return refreshScene ? refreshScene->GetBornPos() : nullptr;
}

// Listeners hear of the end while the fields are still set; only then is the spawn taken down and
// the data dropped. With no spawn, the rest still runs, and the page is closed, not hidden.
void RefreshSceneController::ClearRefresh() {
    Watcher::Dispatch(Refreshscene_document, nullptr, nullptr);
    if (refreshScene)
        refreshScene->DesBuild();
    refreshScene = nullptr;
    roomData = nullptr;
    curCustomScenesInfo = nullptr;
    curCustomScenesData = nullptr;
    CloseMainUi(true);
}

// False while no room is open, as roomData is null then.
bool RefreshSceneController::IsPainted() const {
    return roomData && RoomKind::Of(*roomData).people == RoomKind::Absent;
}

// Looks through three clothing slots for a move, fetches its clip and plays it if the player is
// still idle. A missing player, body, garment or entry leaves move empty, and nothing is fetched.
void RefreshSceneController::PlayerReservedEntrance() {
    using enum VantaClient::ClothType;
    auto player = OwnPlayer();
    auto worn = player ? player->ThisNode().GetBelow<VantaClient::CombineSkinMesh>() : nullptr;
    std::string move;
    for (auto slot : {Shangyi, Lianyiqun, Taozhuang}) {
        const std::string* element = worn ? worn->EquipClothIdDic.Get(slot) : nullptr;
        const auto* piece =
            element ? VantaClient::ElementModule::Instance()->ClothDic.Get(*element) : nullptr;
        // The first slot with a move wins. A piece whose model_action is empty doesn't block the
        // slots after it.
        if (move.empty() && piece)
            move = (*piece)->model_action;
    }
    // The clip may arrive later, so the player's state is checked when it does, not now. player
    // isn't null here, as move is only filled when one was found.
    auto play = [=, still = StillFree()](const Shared<engine::Clip>& clip) {
        const bool isFree = still() && player->HasBody();
        if (clip && isFree && !player->IsMoving() && !player->IsJump() && !player->isInWater)
            player->PlayReserved(clip);
    };
    if (!move.empty())
        FetchClip(move, {player, play});
}

// -- The page over it --------------------------------------------------------------------------------------------

void RefreshSceneController::OnOpenView(const Any& isFirst) {
    if (refreshSceneView) {
        PushView(refreshSceneView);
        refreshSceneView->ShowPlace(); // the user may be in another place by now
    } else if (auto view = UIManager::Inst()->PushView(EnumUIView::RefreshSceneView)) {
        refreshSceneView = view.As<RefreshSceneView>();
        // isFirst may hold nothing, so that is tested before it is read as a bool.
        if (isFirst && isFirst.As<bool>())
            SendMessage(GameCustomEvent::CommonChatSystemView,
                        CommonChatSystemController::Opening{refreshSceneView, curCustomScenesInfo,
                                                            roomData});
    }
    SendMessage(GameCustomEvent::OnlineRewardView_Open, MainAccountData::Instance()->onlineTime);
    if (RoomButtons::Shows(RoomButtons::Top))
        SendMessage(GameCustomEvent::ON_SHOW_TASK_ENTER);
    else
        SendMessage(GameCustomEvent::ON_HIDE_TASK_ENTER, false);
}

void RefreshSceneController::OnCloseRecordView() { OnOpenView(false); }

// False hides the page but keeps refreshSceneView, so that OnOpenView can bring the same page
// back; true closes it.
void RefreshSceneController::CloseMainUi(const Any& isDestroy) {
    if (!refreshSceneView)
        return;
    if (isDestroy.As<bool>())
        UIManager::Close(refreshSceneView);
    else
        refreshSceneView->Hide();
}

void RefreshSceneController::OnSceneLoaded() {
    msceneloadok = true;
    StartGuide();
}
void RefreshSceneController::OnViewLoaded() {
    mviewloadok = true;
    StartGuide();
}
// Also called on RoomJoinOK, so the event can go out more than once in a room. Until both flags
// are set, nothing happens.
void RefreshSceneController::StartGuide() {
    if (msceneloadok && mviewloadok)
        Watcher::Dispatch(MessageTypes::InitNewbieGuideConfig);
}

void RefreshSceneController::SceneToLandScape() {
    LandScapeChange::ScreenOrientation(!*LandScapeChange::isLandscape);
}
void RefreshSceneController::SceneToPortrait() { LandScapeChange::ScreenOrientation(false); }
