#include "media/SaveScenePhotoController.h"

#include "core/events/MessageTypes.h"
#include "media/RecordSaveVideoView.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(SaveScenePhotoController, brask::uikit::BaseController)
DESCRIBE(SaveScenePhotoView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void SaveScenePhotoController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_SAVESCENEPHOTO_VIEW,
            {this, &SaveScenePhotoController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_SAVESCENEPHOTO_VIEW,
            {this, &SaveScenePhotoController::OnCloseView});
    Watcher::On(MessageTypes::SceneQuit, {this, &SaveScenePhotoController::OnCloseView});
}

void SaveScenePhotoController::OnOpenView() {
    if (mview)
        mview->Show();
    else
        mview =
            UIManager::Inst()->PushView(EnumUIView::SaveScenePhotoView).As<SaveScenePhotoView>();
}

void SaveScenePhotoController::OnCloseView() {
    if (auto open = std::exchange(mview, nullptr))
        UIManager::Inst()->CloseView(open);
}

void SaveScenePhotoView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mPrefabPath = "PersonCenter/SaveScenePhotoView";
}

void SaveScenePhotoView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<RecordSaveVideoView>();
}

void SaveScenePhotoView::OnActive() {
    BaseView::OnActive();
    mview->ShowForm();
}

void SaveScenePhotoView::OnDestroy() {
    BaseView::OnDestroy();
    if (mview)
        mview->CloseForm();
}
