/*
 * Leads a user from a finished login into the world. TakeAccount hands the login's data on and
 * returns the avatar's id, by which a caller can tell new users, for OpenRoleCreate, from those
 * with an avatar. EnterGuideRoom chains its steps by callbacks: main scene, room data, link, then
 * the room itself. Callbacks that may come late are wrapped by SignInWatch::InThisAttempt.
 */
#include "account/FirstScene.h"

#include "account/SignInWatch.h"
#include "avatar/create/RoleCreateData.h"
#include "avatar/record/ElementModule.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scene.h"
#include "inventory/pets/PetModel.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/SharedCall.h"
#include "net/socket/Networker.h"
#include "player/CameraController.h"
#include "scene/LoadController.h"
#include "scene/RoomSceneController.h"
#include "scene/SScenesManager.h"
#include "server/NetworkController.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

std::string FirstScene::TakeAccount() {
    auto account = MainAccountData::Instance();
    // Without a pets object in the login, curPetData keeps what it had.
    if (account->user_pets.IsObject())
        PetModel::Instance()->curPetData = engine::FromJson<PetProxyData>(account->user_pets);
    std::string mouldId = account->user_base["mould_id"].AsText();
    VantaClient::ElementModule::Begin(mouldId);
    return mouldId;
}

void FirstScene::LoadGame(const Callback<>& then) {
    if (auto loading = LoadController::GetInstance())
        loading->ShowStep("Scene loading...", 0.6f);
    // The callback is wrapped now, not when the scene is there, and added before activation is
    // allowed, so it is in place when loading completes.
    SScenesManager::GetInstance()->LoadScene(
        "Game", [then = SignInWatch::InThisAttempt(then)](const Shared<engine::SceneLoad>& load) {
            load->completed.Add(then);
            load->mayActivate = true;
        });
}

void FirstScene::OpenRoleCreate() {
    SignInWatch::GetInstance()->End();
    SendMessage(GameCustomEvent::Open_RoleCreateView, Create<RoleCreateData>());
}

void FirstScene::ShowCamera() {
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->SetEnabled(true);
}

// A missing controller counts as no guide, and gives "" too.
std::string FirstScene::GuideRoom() {
    auto guide = NewbieGuideController::GetInstance();
    return guide && guide->mDataModel->CheckIsGuide(GuideType::NewbieGuide)
               ? guide->mDataModel->GuideJumpRoomId(GuideType::NewbieGuide)
               : "";
}

// Who has just made their avatar has the main scene and a link already, unlike who signs in.
static void InGame(const Callback<>& then) {
    // In the main scene already, then runs at once, before this returns; otherwise it runs after
    // loading.
    engine::Scene::Current().Name() == "Game" ? then() : FirstScene::LoadGame(then);
}
static void Linked(const Callback<>& then) {
    auto network = NetworkController::GetInstance();
    network->m_networker()->HasLink() ? then() : network->ConnectServer(then);
}

void FirstScene::EnterGuideRoom(const std::string& roomId, const Callback<>& entering,
                                const Callback<>& failed) {
    // The room's data is copied into the callback, because reply is just a reference and the link
    // may come up after this has returned.
    auto known = [entering](const Json& reply) {
        Linked(SignInWatch::InThisAttempt(Callback<>([entering, room = reply["room_data"]] {
            // The watch ends and the caller is told before the view closes and the scene changes.
            SignInWatch::GetInstance()->End();
            entering();
            Emvc::Inst()->ViewMgr()->CloseView(EnumUIView::CommonRankListView);
            RoomSceneController::GetInstance()->RankToRefreshScene(room);
            ShowCamera();
        })));
    };
    // The guide's room is left first, so failed already finds the guide out of it.
    auto refused = [failed](const Json&) {
        // Without it the hub's tasks would wait for the guide.
        NewbieGuideController::GetInstance()->LeaveItsRoom();
        failed();
    };
    // Captures by copy, since loading can outlast this call and its reference parameters.
    InGame([=] {
        SharedCall::Ask(PROTOCOLS::roomData, {{"room_id", roomId}},
                        SignInWatch::InThisAttempt(Callback<Json>(known)),
                        SignInWatch::InThisAttempt(Callback<Json>(refused)));
    });
}
