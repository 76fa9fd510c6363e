#include "media/recording/RecordVideoController.h"

#include "core/events/MessageTypes.h"
#include "media/recording/RecordVideoMainForm.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(RecordVideoController, brask::uikit::BaseController)
DESCRIBE(RecordVideoView, brask::uikit::BaseView)

using brask::uikit::UIManager;

void RecordVideoController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_RECORDVIDEO_VIEW,
            {this, &RecordVideoController::OnOPEN_RECORDVIDEO_VIEW});
    BindMsg(GameCustomEvent::CLOSE_RECORDVIDEO_VIEW,
            {this, &RecordVideoController::OnCLOSE_RECORDVIDEO_VIEW});
    Watcher::On(MessageTypes::SceneQuit, {this, &RecordVideoController::OnCLOSE_RECORDVIDEO_VIEW});
}

void RecordVideoController::OnOPEN_RECORDVIDEO_VIEW() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::RecordVideoView).As<RecordVideoView>();
}

void RecordVideoController::OnCLOSE_RECORDVIDEO_VIEW() {
    if (auto open = std::exchange(mview, nullptr))
        UIManager::Inst()->CloseView(open);
}

void RecordVideoView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mPrefabPath = "PersonCenter/RecordVideoView";
}

void RecordVideoView::OnCreate() {
    BaseView::OnCreate();
    mform = mFrameObj->Get<RecordVideoMainForm>();
}

static void LetZoomFar(bool isPhoto) {
    if (auto rig = CameraController::GetInstance()->GetPlayerCamera())
        rig->SetPhotoCameraField(isPhoto);
}

void RecordVideoView::OnActive() {
    BaseView::OnActive();
    mform->ShowForm();
    LetZoomFar(true);
}

void RecordVideoView::OnDestroy() {
    BaseView::OnDestroy();
    if (mform)
        mform->CloseForm();
    LetZoomFar(false);
}
