/*
 * Plays one animator state whenever the state machine enters it. The name to play is held in
 * aninamestring, which starts as the name of the id and can be swapped for a carrying variant.
 */
#include "player/AnimatorState.h"

#include "engine/animation/Animator.h"

DESCRIBE(AnimatorState, Object)

AnimatorState::AnimatorState(const Ref<engine::Animator>& animator, animatorStateId id,
                             bool iscanbreak, float speed)
    : id_(id), animator(animator), anispeed(speed), iscanbreak(iscanbreak),
      aninamestring(EnumName(id)) {}

// Only idle, run and walk have a carrying variant; jump with SKTask still plays "jump". Nothing is
// played here: the new name counts from the next OnEnter.
void AnimatorState::SetAniDefType(AniDefType type) {
    static const std::map<animatorStateId, std::string> carrying = {
        {animatorStateId::idle, "spacewolf_takestand"},
        {animatorStateId::run, "spacewolf_takerun"},
        {animatorStateId::walk, "spacewolf_takewalk"}};
    auto found = carrying.find(id_);
    aninamestring =
        type == AniDefType::SKTask && found != carrying.end() ? found->second : EnumName(id_);
}

void AnimatorState::OnEnter(GameStateMachine&, const Ref<IState>&, const Any& fade,
                            const Any& share) {
    if (!animator)
        return;
    // Parameters that are missing or of another type mean no fade, and a share of 0.1 if there is
    // a fade.
    if (fade.TryAs<bool>().value_or(false))
        animator->CrossFade(aninamestring, share.TryAs<float>().value_or(0.1f));
    else
        animator->Play(aninamestring);
    // Set at each entry, because AnimatorReturn leaves the animator's speed at -1.
    animator->speed = anispeed;
}

bool AnimatorState::PlayWasOver() const { return animator && animator->Now().time >= 1; }

void AnimatorState::AnimatorReturn() {
    animator->speed = -1;
    animator->Play(EnumName(id_));
}
