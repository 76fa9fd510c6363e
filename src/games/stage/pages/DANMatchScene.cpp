/*
 * Lets the user's avatar and the others who are ready fall through the sky, by playing a falling
 * clip while the things around them move upwards. ComeInGame asks for the user's avatar; OnAvatar
 * puts it in its place, Fall lets a frame pass, and OnClip starts the clip. The others come in
 * through OnOther, whichever event told of them. OnClear ends the loading screen if it still
 * shows, turns the player's camera on again and sets the others back to idle.
 */
#include "games/stage/pages/DANMatchScene.h"

#include "components/framework/GObjRayCheckComponent.h"
#include "core/events/Hearing.h"
#include "core/events/MessageTypes.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "games/stage/DANGameMain.h"
#include "games/stage/DANGameModel.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerGameComponentManager.h"
#include "player/actions/AniController.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "player/playing/AnimatorManager.h"
#include "scene/light/OwnLight.h"
#include "ui/stack/UILoading.h"
#include "util/CameraWidth.h"

DESCRIBE(DANMatchScene, ManagerBase, FIELDS(Faller, Passing))

using Mox_HL::AnimatorManager, Mox_HL::EventType;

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

void DANMatchScene::OnInit() {
    // The player's camera is off for as long as this scene exists; OnClear turns it on again.
    ShowPlayerCamera(false);
    // Eight people fall beside each other.
    KeepWidthSideways(*ThisNode().GetBelow<engine::Camera>());
}
void DANMatchScene::Listen(bool on) {
    Hearing change(this, on);
    change(EventType::ComeInGame, &DANMatchScene::OnComeInGame);
    change(EventType::PlayerReady, &DANMatchScene::OnReady);
    change(MessageTypes::AiCreatSure, &DANMatchScene::OnOther);
}

void DANMatchScene::OnComeInGame() {
    // The flag pairs each Show with one Hide, even if ComeInGame arrives again before the avatar
    // is there.
    if (!std::exchange(isWaiting_, true))
        UILoading::Instance()->Show(false);
    PlayerController::GetInstance()->CreateRole({this, &DANMatchScene::OnAvatar});
    // Some may have been created before this event. Going through them again does no harm, as
    // OnOther passes over whoever already has a place.
    for (const auto& [id, ai] : AiController::GetInstance()->All())
        if (ai)
            OnOther(ai);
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

// The clip arrives through a callback, so the avatar is looked up anew and may be missing by then.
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

// The flag isn't used: OnOther asks the model itself. So news that somebody is no longer ready
// takes the same way and frees their place.
void DANMatchScene::OnReady(const bool&, const std::string& userId) {
    if (auto ai = AiController::GetInstance()->GetAi(userId))
        OnOther(ai);
}

// Places are to the right and the left of the user in turn, the later the further away. Clients don't share places
// before the first stage.
void DANMatchScene::OnOther(const Ref<Ai>& ai) {
    constexpr Vector3 Elsewhere{0, -1000, 0};
    auto match = DANGame::DANGameMain::Instance();
    if (!match || !match->gamemodel || !match->gamemodel->IsReady(ai->AiUserId)) {
        // Whoever isn't ready is kept out of sight, such as somebody who still reads the last result.
        std::ranges::replace(others_, ai, Ref<Ai>());
        ai->SetSyncAniState("idle");
        return ai->PutTo(Elsewhere, 0);
    }
    // Several events may tell of the same person; they keep the place they got first.
    if (std::ranges::find(others_, ai) != others_.end())
        return;
    // A place that was left is null, not erased, so the others keep their index and don't jump.
    // The first such gap is filled before the row grows.
    auto free = std::ranges::find_if(others_, [](const auto& one) { return !one; });
    if (free == others_.end())
        free = others_.insert(free, nullptr);
    *free = ai;
    const int place = int(free - others_.begin());
    constexpr Vector3 Apart{1.15f, 0.2f, 0.5f};
    // Places 0 and 1 are one step away, 2 and 3 two steps: place 0 is 1.15 to the right, 1 is 1.15
    // to the left, and 3 is 2.3 to the left, 0.4 higher and 1 further along z.
    const Vector3 way = Apart * float(place / 2 + 1);
    ai->PutTo(Faller->Position() + Vector3(place % 2 == 0 ? way.x : -way.x, way.y, way.z),
              Faller->Angles().y);
    ai->SetSyncAniState(Falls);
}

void DANMatchScene::OnUpdate() {
    constexpr float Speed = 5, Top = 9;
    for (Node* thing : Passing->Children()) {
        Vector3 place = thing->LocalPosition();
        place.y += Speed * Clock::FrameTime();
        // Takes off the whole height instead of setting the lower edge, which keeps the overshoot
        // and so the distances between the things: 9.05 becomes -8.95. At this speed a round of 18
        // takes 3.6 seconds.
        if (place.y > Top)
            place.y -= 2 * Top;
        thing->SetLocalPosition(place);
    }
}

void DANMatchScene::OnClear() {
    // The page may close before the avatar has arrived. OnAvatar wouldn't have hidden the loading
    // screen then, so it is done here.
    if (std::exchange(isWaiting_, false))
        UILoading::Instance()->Hide(false);
    ShowPlayerCamera(true);
    for (const auto& ai : others_)
        if (ai)
            ai->SetSyncAniState("idle");
    // Null if the scene ends before the clip has arrived.
    if (animatormanager) {
        if (const auto& animator = animatormanager->GetAnimator())
            animator->SetBool("isdmm", false);
        animatormanager->Clear();
        Destroy(animatormanager);
    }
    Destroy(&ThisNode());
}
