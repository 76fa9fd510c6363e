#include "editor/publish/ReleaseSceneController.h"

#include "editor/publish/ReleaseSceneForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/stack/UIManager.h"

DESCRIBE(ReleaseSceneController, brask::uikit::BaseController)
DESCRIBE(ReleaseSceneView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void ReleaseSceneController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_RELEASESCENE_VIEW,
            {this, &ReleaseSceneController::OnOpenRelaseScene});
    BindMsg(GameCustomEvent::CLOSE_RELEASESCENE_VIEW,
            {this, &ReleaseSceneController::OnCloseRelaseScene});
}

void ReleaseSceneController::OnOpenRelaseScene() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::ReleaseSceneView).As<ReleaseSceneView>();
}

void ReleaseSceneController::OnCloseRelaseScene() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}

void ReleaseSceneView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PersonCenter/ReleaseSceneView";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
}
void ReleaseSceneView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<ReleaseSceneForm>();
}
void ReleaseSceneView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void ReleaseSceneView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}
