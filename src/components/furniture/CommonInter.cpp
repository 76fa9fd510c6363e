/*
 * Walks the user's avatar to MovePoint before the furniture's own interaction begins.
 * AnimatorEnter() starts the walk as a tween in way_, and StopWalk() gives the controls back, on
 * arrival or when the walk is broken off. Only arrival goes on to the base class.
 */
#include "components/furniture/CommonInter.h"

#include "components/CLoadComponent.h"
#include "engine/animation/Animator.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"

DESCRIBE(CommonInter, InteractionFurnitureBase, FIELDS(MoveAnimation, OnCompleteAnimation))
DESCRIBE(FootInterAction, CommonInter)

void CommonInter::AnimatorEnter() {
    auto player = OwnPlayer();
    if (!player || way_.IsRunning())
        return;
    if (CLoadComponent::GetInstance()->IsInteraction_ing()) // the seat tells the user why not
        return InteractionFurnitureBase::AnimatorEnter();
    PlayerController::GetInstance()->Take({this, &CommonInter::StopWalk}, {},
                                          PlayerController::Stick::Free);
    Ref<Node> node = &player->ThisNode();
    Vector3 from = node->Position(), to = MovePoint->Position();
    // Keeps the avatar's own height, so neither path nor turn tilts.
    to.y = from.y;
    constexpr float Close = 0.05f;
    float seconds = (to - from).Length(); // a metre takes one
    if (seconds < Close)
        return InteractionFurnitureBase::AnimatorEnter();
    node->SetRotation(Quaternion::LookAlong(to - from));
    // The controller would work against the positions that the tween sets. StopWalk() switches it
    // on again.
    player->SetEnableCharacterController(false);
    player->SwitchState(ParseEnum<animatorStateId>(MoveAnimation).value_or(animatorStateId::walk),
                        Player::Softly);
    player->animator->speed = 0.5f; // its steps are for twice the pace
    player->Get<PlayerSet>()->actionEnds.Add({this, &CommonInter::StopWalk});
    way_ = engine::StartTween(node, seconds,
                              [=](float t) { node->SetPosition(engine::Mix(from, to, t)); });
    way_.OnComplete({this, [this] {
                         // The walk is cleared away first, so the interaction begins with a
                         // standing avatar.
                         StopWalk();
                         InteractionFurnitureBase::AnimatorEnter();
                     }});
}

// Called on arrival, and when the user does something else on the way.
void CommonInter::StopWalk() {
    // Ends the tween, so a walk broken off can't arrive later.
    way_.Kill();
    PlayerController::GetInstance()->GiveBack({this, &CommonInter::StopWalk});
    auto player = OwnPlayer();
    if (!player)
        return;
    player->Get<PlayerSet>()->actionEnds.Remove({this, &CommonInter::StopWalk});
    player->SetEnableCharacterController(true);
    player->ToStandAni();
}

void CommonInter::Disabled() {
    // Otherwise the avatar would be left without its controller in the middle of the walk.
    if (way_.IsRunning())
        StopWalk();
    InteractionFurnitureBase::Disabled();
}
