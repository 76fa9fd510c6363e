#include "account/FirstScene.h"

#include "avatar/create/RoleCreateData.h"
#include "avatar/record/ElementModule.h"
#include "config/account/MainAccountData.h"
#include "engine/draw/Camera.h"
#include "inventory/pets/PetModel.h"
#include "net/http/PROTOCOLS.h"
#include "net/http/WebManager.h"
#include "player/CameraController.h"
#include "scene/RoomSceneController.h"
#include "scene/SScenesManager.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::uikit::Emvc;

std::string FirstScene::TakeAccount() {
    auto account = MainAccountData::Instance();
    if (account->user_pets.IsObject())
        PetModel::Instance()->curPetData = engine::FromJson<PetProxyData>(account->user_pets);
    std::string mouldId = account->user_base["mould_id"].AsText();
    VantaClient::ElementModule::Instance()->CurMouldId = mouldId;
    return mouldId;
}

void FirstScene::LoadGame(const Callback<>& then) {
    SScenesManager::GetInstance()->LoadScene("Game", [then](const Shared<engine::SceneLoad>& load) {
        load->completed.Add(then);
        load->mayActivate = true;
    });
}

void FirstScene::OpenRoleCreate() {
    Emvc::Inst()->EventBus()->Broadcast(brask::events::GameCustomEvent::Open_RoleCreateView,
                                        Create<RoleCreateData>());
}

void FirstScene::ShowCamera() {
    if (auto camera = CameraController::GetInstance()->GetCamera())
        camera->SetEnabled(true);
}

std::string FirstScene::GuideRoom() {
    auto guide = NewbieGuideController::GetInstance();
    return guide && guide->mDataModel->CheckIsGuide(GuideType::NewbieGuide)
               ? guide->mDataModel->GuideJumpRoomId(GuideType::NewbieGuide)
               : "";
}

void FirstScene::EnterGuideRoom(const std::string& roomId, const Callback<>& entering,
                                const Callback<>& failed) {
    WebManager::GetInstance()->HttpPostRequest_Send(
        PROTOCOLS::roomData, {{"room_id", roomId}},
        [entering](const Json& reply) {
            entering();
            Emvc::Inst()->ViewMgr()->CloseView(EnumUIView::CommonRankListView);
            RoomSceneController::GetInstance()->RankToRefreshScene(reply["room_data"]);
            ShowCamera();
        },
        [failed](const Json&) { failed(); }, true, true, true);
}
