#include "hub/jumps/HomeJumpController.h"

#include "hub/jumps/HomeJumpView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(HomeJumpController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void HomeJumpController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_HOMEJUMP_VIEW, {this, &HomeJumpController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_HOMEJUMP_VIEW, {this, &HomeJumpController::OnCloseView});
}

void HomeJumpController::OnOpenView(const Any& cards) {
    if (!mView) {
        mView = UIManager::Inst()->PushView(EnumUIView::HomeJumpView).As<HomeJumpView>();
        if (!mView)
            return;
        mView->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                 {this, &HomeJumpController::OnViewDestroyed});
    }
    mView->Open(cards.As<Json>());
}

void HomeJumpController::Close() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}
