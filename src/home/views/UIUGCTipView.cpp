/*
 * Each time the tip becomes active, it sets a timer that closes it again.
 */
#include "home/views/UIUGCTipView.h"

#include "engine/scene/Tween.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIUGCTipView, brask::uikit::BaseView)

void UIUGCTipView::OnActive() {
    BaseView::OnActive();
    engine::CallLater(mFrameObj, 3,
                      {this, [this] { brask::uikit::UIManager::Inst()->CloseView(this); }});
}
