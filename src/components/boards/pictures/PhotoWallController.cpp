#include "components/boards/pictures/PhotoWallController.h"

#include "components/boards/pictures/PhotoWallForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PhotoWallView, brask::uikit::BaseView)
DESCRIBE(PhotoWallController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void PhotoWallView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PersonCenter/PhotoWallView";
    mViewCfgData.mRootNodeLayer = UILayer::System;
}
void PhotoWallView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<PhotoWallForm>();
}
void PhotoWallView::OnActive() { mview->ShowForm(); }
void PhotoWallView::OnDestroy() {
    if (mview)
        mview->CloseForm();
    BaseView::OnDestroy();
}

void PhotoWallController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PHOTOWALL_VIEW, {this, &PhotoWallController::OnOpen});
    BindMsg(GameCustomEvent::CLOSE_PHOTOWALL_VIEW, {this, &PhotoWallController::OnClose});
}
void PhotoWallController::OnOpen() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::PhotoWallView).As<PhotoWallView>();
}
void PhotoWallController::OnClose() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
