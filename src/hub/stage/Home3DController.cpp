#include "hub/stage/Home3DController.h"

#include "hub/stage/Home3DView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(Home3DController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void Home3DController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_HOME3D_VIEW, {this, &Home3DController::Open});
    BindMsg(GameCustomEvent::CLOSE_HOME3D_VIEW, {this, &Home3DController::Close});
}

void Home3DController::Open() {
    if (mview)
        return PushView(mview);
    mview = UIManager::Inst()->PushView(EnumUIView::Home3DView).As<Home3DView>();
    if (mview)
        mview->ListenerViewEvent(brask::uikit::EnumViewEvent::OnViewDestroy,
                                 {this, &Home3DController::OnViewDestroyed});
}

void Home3DController::Close() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
