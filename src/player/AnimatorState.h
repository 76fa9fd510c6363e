// AnimatorState: one thing that an avatar does, as a state of its state machine: it plays the animator's
// state of its name.
#pragma once

#include "core/util/GameStateMachine.h"

namespace engine {
class Animator;
}

// The animator's states have the same names.
ENUM(animatorStateId, idle, run, jump, jumpfallnor, jumpfallhigh, dance, walk, swrun, swidle,
     standToDown, sitdown, lying, lieawait, handsend, standEatAction, standrice, AnimationOverTurn,
     sitDrink, StandToGround, sitGround, reserved, flyhand, songDefault1, songDefault2,
     songDefault3, songDefault4, spacewolf_takerun, spacewolf_takewalk, spacewolf_takestand,
     space_wolf, space_role, swimstandtoswim, swimtoswimstand, downswim, downswimstand, huati)

ENUM(AniDefType, Def, SKTask) // SKTask: carries something while it stands, walks and runs

class AnimatorState final : public Object, public IState {
    DESCRIBED(AnimatorState)
    AnimatorState(const Ref<engine::Animator>& animator, animatorStateId id,
                  bool iscanbreak = false, float speed = 1);

    void SetAniDefType(AniDefType type);

    int GetStateID() const override { return int(id_); }
    bool GetCanBreak() const override { return iscanbreak; }
    // The parameters: whether to fade, and over what share of the new state.
    void OnEnter(GameStateMachine&, const Ref<IState>&, const Any& fade, const Any& share) override;
    void OnLeave(const Ref<IState>&, const Any&, const Any&) override {}
    void OnUpdate() override {}
    void OnFixedUpdate() override {}
    void OnLateUpdate() override {}
    bool PlayWasOver() const override;
    void AnimatorReturn() override;

private:
    animatorStateId id_;
    Ref<engine::Animator> animator;
    float anispeed;
    bool iscanbreak;
    std::string aninamestring;
};
