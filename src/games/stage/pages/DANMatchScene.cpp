#include "games/stage/pages/DANMatchScene.h"

#include "components/framework/GObjRayCheckComponent.h"
#include "core/module/HEventMain.h"
#include "engine/animation/Animator.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "player/actions/AniController.h"
#include "player/playing/AnimatorManager.h"
#include "scene/light/OwnLight.h"
#include "ui/stack/UILoading.h"

DESCRIBE(DANMatchScene, ManagerBase, FIELDS(Faller, Passing))

using Mox_HL::AnimatorManager, Mox_HL::EventType, Mox_HL::HEventMain;

constexpr const char* Falls = "fall_load";

void DANMatchScene::InitEntity() {
    if (*instance)
        return;
    auto node = OwnLight::Build("ManagerEntity/DANMatchScene");
    node->SetName("DANMatchScene");
    *instance = node->Get<DANMatchScene>();
    (*instance)->Init();
}

static void ShowPlayerCamera(bool show) {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->ThisNode().SetActive(show);
}

void DANMatchScene::OnInit() { ShowPlayerCamera(false); }
void DANMatchScene::OnRegEvent() {
    HEventMain::EventOn(EventType::ComeInGame, {this, &DANMatchScene::OnComeInGame});
}
void DANMatchScene::OnDisRegEvent() {
    HEventMain::EventOff(EventType::ComeInGame, {this, &DANMatchScene::OnComeInGame});
}

void DANMatchScene::OnComeInGame() {
    if (!std::exchange(isWaiting_, true))
        UILoading::Instance()->Show(false);
    PlayerController::GetInstance()->CreateRole({this, &DANMatchScene::OnAvatar});
}

void DANMatchScene::OnAvatar() {
    if (std::exchange(isWaiting_, false))
        UILoading::Instance()->Hide(false);
    auto player = PlayerController::GetInstance();
    if (auto touches = PlayerGameComponentManager::Instance())
        touches->componentcheck->life = false;
    player->EnableCharacterController(false);
    player->SetRolePosition(Faller->Position());
    player->SetRoleEuler(Faller->Angles());
    StartRoutine(Fall());
}

// A new avatar stands still in its first frame, whatever it did before.
Routine DANMatchScene::Fall() {
    co_await NextFrame();
    AniController::GetInstance()->GetAinRes(Falls, {this, &DANMatchScene::OnClip});
}

void DANMatchScene::OnClip(const Shared<engine::Clip>& clip) {
    auto player = PlayerController::GetInstance()->roles();
    if (!player || !clip)
        return;
    animatormanager =
        Create<AnimatorManager>(&player->ThisNode(), Callback<std::string>(), "idle",
                                Map<std::string, Shared<engine::Clip>>{{Falls, clip}});
    animatormanager->GetAnimator()->SetBool("isdmm", true);
    animatormanager->playanimationclip(Falls, "dmm_loop_next", 1);
}

void DANMatchScene::OnUpdate() {
    constexpr float Speed = 5, Top = 9;
    for (Node* thing : Passing->Children()) {
        Vector3 place = thing->LocalPosition();
        place.y += Speed * Clock::FrameTime();
        if (place.y > Top)
            place.y -= 2 * Top;
        thing->SetLocalPosition(place);
    }
}

void DANMatchScene::OnClear() {
    if (std::exchange(isWaiting_, false))
        UILoading::Instance()->Hide(false);
    ShowPlayerCamera(true);
    if (animatormanager) {
        if (const auto& animator = animatormanager->GetAnimator())
            animator->SetBool("isdmm", false);
        animatormanager->Clear();
    }
    Destroy(&ThisNode());
}
