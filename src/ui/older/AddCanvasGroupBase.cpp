/*
 * Fades a view between opacity 0 and 1 over 0.2 seconds, while its blocking of pointers switches
 * at once.
 */
#include "ui/older/AddCanvasGroupBase.h"

#include "engine/ui/CanvasGroup.h"

DESCRIBE(AddCanvasGroupBase, brask::uikit::BaseView)

void AddCanvasGroupBase::OnCreate() {
    BaseView::OnCreate();
    this_canvasGrounp = mFrameObj->GetOrAdd<engine::CanvasGroup>();
}

void AddCanvasGroupBase::Fade(bool show) {
    // Before OnCreate there is no group to fade.
    if (!this_canvasGrounp)
        return;
    this_canvasGrounp->SetBlocksPointers(show);
    this_canvasGrounp->FadeTo(show ? 1 : 0, 0.2f);
}
void AddCanvasGroupBase::Group_Hide() { Fade(false); }
void AddCanvasGroupBase::Group_Show() { Fade(true); }
