#include "games/stage/DANStageSettlementScene.h"

#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Environment.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "util/ConstantUtils.h"

DESCRIBE(DANStageSettlementScene, ManagerBase, FIELDS(Players))

using engine::Environment;

void DANStageSettlementScene::InitEntity() {
    if (*instance)
        return;
    Environment around = Environment::Now(); // it brings its own, which isn't the stage's
    auto node = ConstantUtils::LoadResouces<Node>("ManagerEntity/DANStageSettlementScene", {});
    auto own = std::make_shared<Environment>(Environment::Now());
    Environment::Now() = around;
    node->SetName("DANStageSettlementScene");
    node->GetBelow<engine::Camera>()->surroundings = own;
    *instance = node->Get<DANStageSettlementScene>();
    (*instance)->Init();
}

static void ShowPlayerCamera(bool show) {
    Watcher::Dispatch(MessageTypes::camerastophandle, !show);
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(show);
}

// Everybody shows, however wide the screen is.
void DANStageSettlementScene::OnInit() {
    constexpr float Across = 2.2222f * 2;
    Vector2 screen = engine::Device::ScreenSize();
    ThisNode().GetBelow<engine::Camera>()->size = Across / (screen.x / screen.y);
    ShowPlayerCamera(false);
    PlayerController::GetInstance()->EnableCharacterController(false);
}

void DANStageSettlementScene::OnClear() {
    ShowPlayerCamera(true);
    Destroy(&ThisNode());
}

void DANStageSettlementScene::Stand(Node& avatar, int place, int players) const {
    avatar.SetPosition(Players->Position() +
                       Vector3{float(place) - float(players - 1) * 0.5f, 0, 0});
    avatar.SetAngles(Players->Angles());
}
