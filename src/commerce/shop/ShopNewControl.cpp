/*
 * Ties a view's back button to the controller that closes it. Init publishes the controller as the
 * instance that the view's OnCreate uses as receiver, so it has to run first.
 */
#include "commerce/shop/ShopNewControl.h"

#include "engine/controls/Button.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ShopNewControl, brask::uikit::BaseController)
DESCRIBE(ShopNewView, brask::uikit::BaseView)

void ShopNewControl::Init() {
    BaseController::Init();
    instance_ = this;
}
void ShopNewControl::hide_ShopTwoView() {
    // Nothing happens when the view isn't there.
    if (auto view = GetView(EnumUIView::ShopNewView))
        brask::uikit::UIManager::Inst()->CloseView(view);
}

void ShopNewView::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->Find("top/Back")
        ->Get<engine::Button>()
        ->clicked.Add({ShopNewControl::Instance().Get(), &ShopNewControl::hide_ShopTwoView});
}
