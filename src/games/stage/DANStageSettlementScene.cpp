/*
 * Builds the settlement scene once per world and shows it through its own camera in place of the
 * player's. InitEntity comes first, then Stand for each avatar; clearing brings the player's
 * camera back and destroys the node.
 */
#include "games/stage/DANStageSettlementScene.h"

#include "engine/device/Device.h"
#include "engine/draw/Camera.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "scene/light/OwnLight.h"

DESCRIBE(DANStageSettlementScene, ManagerBase, FIELDS(Players))

void DANStageSettlementScene::InitEntity() {
    if (*instance)
        return;
    auto node = OwnLight::Build("ManagerEntity/DANStageSettlementScene");
    node->SetName("DANStageSettlementScene");
    *instance = node->Get<DANStageSettlementScene>();
    (*instance)->Init();
}

static void ShowPlayerCamera(bool show) {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(show);
}

// Everybody shows, however wide the screen is.
void DANStageSettlementScene::OnInit() {
    // The wider the screen, the smaller the size, so the width in view stays the same: 16:9 gives
    // 4.4444 / 1.7778 = 2.5, 4:3 gives 3.33.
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
    // One unit apart and centred: four players stand at -1.5, -0.5, 0.5 and 1.5, a single one at
    // 0.
    avatar.SetPosition(Players->Position() +
                       Vector3{float(place) - float(players - 1) * 0.5f, 0, 0});
    avatar.SetAngles(Players->Angles());
}
