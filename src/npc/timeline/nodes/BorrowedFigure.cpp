/*
 * Puts clips into the Animator's reserved state; Restore returns that state's old clip and fades
 * back to the state before.
 */
#include "npc/timeline/nodes/BorrowedFigure.h"

#include "engine/animation/Animator.h"
#include "util/ConstantUtils.h"

static constexpr const char* Reserved = "reserved";

BorrowedFigure::BorrowedFigure(const Ref<engine::Animator>& animator) : animator_(animator) {}

void BorrowedFigure::Play(const Shared<engine::Clip>& clip) {
    if (!animator_ || !clip || !animator_->HasState(Reserved))
        return;
    // Noted at the first Play only: a later one would take the borrowed clip for the old one.
    if (!std::exchange(hasPlayed_, true)) {
        state_ = animator_->Now().state;
        clip_ = animator_->GetClip(Reserved);
    }
    ConstantUtils::AnimatorOvrrideClip(animator_, clip);
}

void BorrowedFigure::Restore() {
    if (!std::exchange(hasPlayed_, false) || !animator_)
        return;
    animator_->SetClip(Reserved, clip_);
    if (!state_.empty())
        animator_->CrossFadeFor(0.2f, state_);
}
