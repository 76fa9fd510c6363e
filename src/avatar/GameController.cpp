/*
 * Carries the editor's avatar over a change of scene. ChangeModule takes it from CustomManager,
 * hangs it under a hidden node that persists and loads the launcher scene; GetModel shows that
 * node later.
 */
#include "avatar/GameController.h"

#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "config/GameDefine.h"
#include "player/PlayerController.h"
#include "scene/SScenesManager.h"
#include "ui/older/UIManager.h"

DESCRIBE(GameController, Singleton)

void GameController::ChangeModule(int) {
    // Emptying testPlayer hands the avatar over: CustomManager::Release destroys only what
    // testPlayer still points to.
    auto role = std::exchange(CustomManager::Instance()->testPlayer, nullptr);
    if (!role)
        return;
    // Fetched before the controller is destroyed, since the node is needed afterwards.
    Ref<Node> avatar = &role->ThisNode();
    if (auto combiner = avatar->GetBelow<VantaClient::CombineSkinMesh>())
        Destroy(combiner);
    Destroy(role);
    if (Model)
        Destroy(Model);
    Model = Create<Node>("Model");
    Model->Persist();
    avatar->SetParent(Model);
    avatar->SetLocalPosition({});
    avatar->SetLocalAngles({});
    Model->SetActive(false);
    SScenesManager::GetInstance()->LoadScene(GameDefine::SceneName::GameLauncher);
}

Ref<Node> GameController::GetModel() {
    if (Model)
        Model->SetActive(true);
    return Model;
}

void GameController::OnGoToGame() { PlayerController::GetInstance()->itemid = 1; }

void GameController::LoadOk() {
    UIManager::GetInstance()->HideUI(EUiId::LoadUi);
    UIManager::GetInstance()->ShowUI(EUiId::HandleForm, EUIRootType::Normal);
}
