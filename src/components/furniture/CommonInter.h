// CommonInter: furniture to which the user walks, turns round and sits or lies down.
#pragma once

#include "components/furniture/InteractionFurnitureBase.h"
#include "engine/scene/Tween.h"

class CommonInter : public InteractionFurnitureBase {
    DESCRIBED(CommonInter)

    void AnimatorEnter() override;

protected:
    void Disabled() override;
    std::string Clip() const override { return OnCompleteAnimation; }

private:
    void StopWalk();

    Text MoveAnimation = "walk", OnCompleteAnimation = "sitdown"; // an animatorStateId each
    engine::Tween way_;
};

// Where one's feet have a good time.
class FootInterAction final : public CommonInter {
    DESCRIBED(FootInterAction)
};
