/*
 * Animates the size of the node "scale" for 1.3 seconds and calls back at the end; a new move
 * replaces the running one.
 */
#include "scene/loading/LoadJumpView.h"

#include "engine/ui/Rectangle.h"

DESCRIBE(LoadJumpView, brask::uikit::BaseView)

void LoadJumpView::Srart(bool open, const Callback<>& tweenok) {
    constexpr Vector2 wide{4800, 4200};
    tween_.Kill(); // the callback of an earlier move isn't called any more
    auto hole = Frame()->Find("scale");
    // At a quarter of the way, opening gives 1200 by 1050 and closing 3600 by 3150.
    auto show = [=](float part) { hole->Rectangle().SetSize(wide * (open ? part : 1 - part)); };
    // Sets the starting size at once, before the tween's first step.
    show(0);
    tween_ = engine::StartTween(hole, 1.3f, show).OnComplete(tweenok);
}

void LoadJumpView::OnDestroy() {
    tween_.Kill();
    BaseView::OnDestroy();
}
