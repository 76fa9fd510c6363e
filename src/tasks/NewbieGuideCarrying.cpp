// How the user carries the guide's helper, or walks with whoever it is on their back.
#include "core/events/MessageTypes.h"
#include "interaction/InteractTypeSet.h"
#include "npc/people/FigureClip.h"
#include "player/PlayerController.h"
#include "tasks/NewbieGuideController.h"
#include "tasks/guide/npcgift/NPCGuideSendGiftTrigger.h"

using Gait = RoleBase::RoleAnimatorStateFiveLayer;

static void Play(const Ref<Node>& npc, const std::string& clip) {
    npc->GetOrAdd<FigureClip>()->Play(clip);
}
// The angle from the z axis towards x: a way of (1, 0, 0) gives 90 degrees.
static float YawTo(Vector3 way) { return std::atan2(way.x, way.z) * engine::RadiansToDegrees; }

// First of two phases: coming_ is set while the helper runs up, carried_ once Carry has put them
// on the user's back. While either is set, a second start is refused.
void NewbieGuideController::DoubleActionStart() {
    auto npc = *NPCGuideSendGiftTrigger::mNpcguiderole;
    auto user = OwnPlayer();
    if (!npc || !user || carried_ || coming_)
        return Log::Warning("引导 没有获取到npc对象");
    coming_ = npc;
    // The goal of the run is worked out once, so the user must not walk off before the helper
    // arrives.
    PlayerController::GetInstance()->IsContorl = false;
    const Vector3 from = npc->Position(), at = user->ThisNode().Position();
    Vector3 way = at - from;
    // Without the height, so that the turn and the gap behind the user are level.
    way.y = 0;
    const float yaw = YawTo(way); // the user turns their back to the helper
    npc->SetAngles({0, yaw, 0});
    PlayerController::GetInstance()->SetRoleEuler({0, yaw, 0});
    Play(npc, "run");
    // One unit short of the user. With the helper at x = 0 and the user at x = 3, the run ends at
    // x = 2 and takes 0.2 * 2 = 0.4 seconds.
    const Vector3 behind = at - way.Normalised();
    engine::MoveTo(npc, behind, std::max(0.2f * (behind - from).Length(), 0.01f))
        .OnComplete({this, &NewbieGuideController::Carry});
}

void NewbieGuideController::Carry() {
    auto npc = std::exchange(coming_, nullptr);
    auto user = OwnPlayer();
    if (!npc || !user) // the guide has ended meanwhile
        return;
    user->SwitchState("invertFront_BackHuman", RoleBase::Softly);
    Play(npc, "invertBack_BackHuman");
    carried_ = npc;
    carriedFrom_ = npc->Parent();
    npc->SetParent(&user->ThisNode());
    npc->SetLocalPosition({});
    npc->SetLocalAngles({});
    // None of the gaits that SetMoveInput chooses, so its first call always counts as a change and
    // starts the clips.
    gait_ = Gait::none;
    user->SetNoActions(true);
    Watcher::Dispatch(MessageTypes::movehandleholdup);
    Watcher::On(MessageTypes::movehandle, {this, &NewbieGuideController::SetMoveInput});
}

void NewbieGuideController::DoubleActionEnd() { SetEndMoveHandle(); }

void NewbieGuideController::SetEndMoveHandle() {
    // OnCloseView comes here too, whether or not anybody is carried. Emptying both references
    // first makes a second call do nothing.
    auto npc = std::exchange(carried_, nullptr);
    auto user = OwnPlayer();
    if (auto runner = std::exchange(coming_, nullptr)) {
        // Ends the run before it can complete into Carry, which would find coming_ empty anyway.
        engine::KillTweens(runner);
        Play(runner, "idle");
        PlayerController::GetInstance()->IsContorl = true;
    }
    if (npc) {
        npc->SetParent(carriedFrom_);
        Play(npc, "idle");
        if (user) {
            // One unit to the user's left, looking the same way.
            npc->SetPosition(user->ThisNode().Position() - user->ThisNode().Right());
            npc->SetAngles({0, user->ThisNode().Angles().y, 0});
        }
        // Taken off first, so the zero movement sent below goes to the other listeners.
        Watcher::Off(MessageTypes::movehandle, {this, &NewbieGuideController::SetMoveInput});
        Watcher::Dispatch(MessageTypes::movehandleholdup);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
    }
    if (npc && user) {
        user->SetNoActions(false);
        user->OpenDoubleAction(RoleBase::Together::Ends);
        PlayerController::GetInstance()->IsContorl = true;
        PlayerController::GetInstance()->Stand();
    }
}

void NewbieGuideController::SetMoveInput(float x, float y) {
    auto user = OwnPlayer();
    if (!user || !carried_)
        return;
    const Vector2 stick(x, y);
    // The length of the stick only picks the gait: 0.6 walks, 1.2 runs. The direction is
    // normalised further down.
    const bool moves = stick.Length() > 1e-5f, walks = stick.Length() <= 1;
    // In the air the clips stay as they are; the gait catches up with the first input after
    // landing.
    if (!user->IsJump())
        ChangeAction(!moves ? Gait::idle : walks ? Gait::walk : Gait::run);
    if (!moves)
        return user->StopMoveNoAciton();
    const Vector3 way = PlayerController::GetInstance()->WayOf(stick.Normalised());
    user->SetInputNoAction(way.x, way.z, walks);
}

void NewbieGuideController::ChangeAction(Gait gait) {
    // Stick input keeps coming, and starting the same clips each time would hold them at their
    // beginning.
    if (std::exchange(gait_, gait) == gait)
        return;
    auto [front, back] = InteractTypeSet::GetResponseAction(DoubleAction::BackHuman, gait);
    OwnPlayer()->OpenDoubleAction(RoleBase::Together::Follows);
    OwnPlayer()->SwitchState(front, 0.3f);
    Play(carried_, back);
}
