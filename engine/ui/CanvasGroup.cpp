/*
 * Holds a group's alpha and switches, and reports changes to the painters. A painter takes the
 * alpha of a group within its canvas during its walk, and that of groups above through At, which
 * multiplies alphas and joins the switches up the tree. Both SetAlpha and the fade's steps go
 * through ChangeAlpha, which clamps and reports real changes only.
 */
#include "engine/ui/CanvasGroup.h"

#include "engine/base/Type.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasPainter.h"
#include "engine/ui/Rectangle.h"
#include "engine/ui/UiWorld.h"

namespace engine {

DESCRIBE(CanvasGroup, Behaviour, FIELDS(alpha_, interactable_, blocksPointers_, ignoresParents_))

CanvasGroup::CanvasGroup() { ThisNode().AddRectangle(); }

void CanvasGroup::Enabled() {
    ThisNode().Rectangle().parts.group = this;
    Changed();
}

void CanvasGroup::Disabled() {
    ThisNode().Rectangle().parts.group = nullptr;
    Changed();
}

void CanvasGroup::SetAlpha(float alpha) {
    // A fade left running would overwrite the new alpha at its next step.
    fade_.Kill();
    ChangeAlpha(alpha);
}

void CanvasGroup::FadeTo(float alpha, float seconds) {
    if (fade_.IsRunning() && alpha == fadesTo_)
        return;
    fade_.Kill();
    if (alpha == alpha_)
        return;
    if (seconds <= 0)
        return ChangeAlpha(alpha);
    fadesTo_ = alpha;
    fade_ = StartTween(this, seconds,
                       [this, from = alpha_, alpha](float t) { ChangeAlpha(Mix(from, alpha, t)); });
}

void CanvasGroup::ChangeAlpha(float alpha) {
    alpha = std::clamp(alpha, 0.0f, 1.0f);
    if (alpha == alpha_)
        return;
    alpha_ = alpha;
    Changed();
}

void CanvasGroup::SetAway(bool away) {
    if (std::exchange(isAway_, away) != away)
        Changed();
}

void CanvasGroup::SetIgnoresParents(bool ignores) {
    ignoresParents_ = ignores;
    Changed();
}

void CanvasGroup::Changed() {
    // With drawnBy set, one refresh covers all below. Otherwise each canvas below is refreshed by
    // itself, since its painter asks for the groups above it.
    if (ThisNode().Rectangle().drawnBy)
        return CanvasPainter::Refresh(ThisNode());
    // It stands above whole canvases.
    for (Canvas* canvas : UiWorld::Now().canvases)
        if (canvas->ThisNode().IsUnder(ThisNode()))
            CanvasPainter::Refresh(canvas->ThisNode());
}

CanvasGroup::Together CanvasGroup::At(const Node& node) {
    Together all;
    for (const Node* up = &node; up; up = up->Parent().Get()) {
        const CanvasGroup* group = up->HasRectangle() ? up->Rectangle().parts.group : nullptr;
        if (!group)
            continue;
        all.alpha *= group->Shown();
        all.interactable &= group->interactable_;
        all.blocksPointers &= group->blocksPointers_ && !group->isAway_;
        // Tested after the group's own values went in: it ignores those above, not itself.
        if (group->ignoresParents_)
            break;
    }
    return all;
}

} // namespace engine
