/*
 * Plays a clip by name on the animator below its node, using the animator's own clips first and
 * asking AiController for the others.
 */
#include "editor/components/panels/PosedFigure.h"

#include "engine/animation/Animator.h"
#include "engine/scene/Clip.h"
#include "player/others/AiController.h"

DESCRIBE(PosedFigure, Behaviour)

void PosedFigure::PlayClip(const std::string& clip) {
    wanted_ = clip;
    auto animator = ThisNode().GetBelow<engine::Animator>(Inactive::Include);
    if (!animator)
        return;
    if (clip.empty())
        return animator->Play("idle");
    auto play = [=, this](const Shared<engine::Clip>& pose) {
        // An answer may arrive after another clip was asked for; wanted_ holds the newest name, so
        // the late one is dropped.
        if (clip != wanted_)
            return;
        animator->SetClip("reserved", pose);
        animator->Play("reserved");
    };
    for (const auto& known : animator->Clips())
        if (known->name == clip)
            return play(known);
    AiController::GetInstance()->AiPlayAni(clip, {this, play});
}
