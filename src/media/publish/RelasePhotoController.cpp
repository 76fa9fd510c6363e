#include "media/publish/RelasePhotoController.h"

#include "media/publish/RelasePhotoForm.h"
#include "scene/RefreshSceneController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RelasePhotoController, brask::uikit::BaseController)
DESCRIBE(RelasePhotoView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void RelasePhotoController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_RELASEPHOTO_VIEW,
            {this, &RelasePhotoController::OnOpenRelasePhoto});
    BindMsg(GameCustomEvent::CLOSE_RELASEPHOTO_VIEW,
            {this, &RelasePhotoController::OnCloseRelasePhoto});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &RelasePhotoController::OnCloseRelasePhoto});
}

void RelasePhotoController::OnOpenRelasePhoto() {
    if (mview)
        mview->Show(); // something may have hidden it
    else
        mview = UIManager::Inst()->PushView(EnumUIView::RelasePhotoView).As<RelasePhotoView>();
}
void RelasePhotoController::OnCloseRelasePhoto() {
    if (auto open = std::exchange(mview, nullptr))
        UIManager::Inst()->CloseView(open);
}

void RelasePhotoView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup; // also before photo mode
    mViewCfgData.mPrefabPath = "PersonCenter/RelasePhotoView";
}

void RelasePhotoView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<RelasePhotoForm>();
}
void RelasePhotoView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}
void RelasePhotoView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}
