#include "media/photo/PhotoGraphController.h"

#include "media/photo/PhotoGraphForm.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PhotoGraphController, brask::uikit::BaseController)
DESCRIBE(PhotoGraphView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void PhotoGraphController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_PHOTOGRAPH_VIEW, {this, &PhotoGraphController::OnOpenPhotoGraph});
    BindMsg(GameCustomEvent::CLOSE_PHOTOGRAPH_VIEW,
            {this, &PhotoGraphController::OnClosePhotoGraph});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &PhotoGraphController::OnClosePhotoGraph});
}

void PhotoGraphController::OnOpenPhotoGraph() {
    if (mview)
        mview->Show(); // something may have hidden it
    else
        mview = UIManager::Inst()->PushView(EnumUIView::PhotoGraphView).As<PhotoGraphView>();
}
void PhotoGraphController::OnClosePhotoGraph() {
    if (auto open = std::exchange(mview, nullptr))
        UIManager::Inst()->CloseView(open);
}

void PhotoGraphView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup; // before whatever opened it
    mViewCfgData.mPrefabPath = "PersonCenter/PhotoGraphView";
}

void PhotoGraphView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<PhotoGraphForm>();
}
void PhotoGraphView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void PhotoGraphView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}
