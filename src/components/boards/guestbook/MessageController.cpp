#include "components/boards/guestbook/MessageController.h"

#include "components/boards/guestbook/MessageForm.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MessageView, brask::uikit::BaseView)
DESCRIBE(MessageController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MessageView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "PersonCenter/MessageView";
    mViewCfgData.mRootNodeLayer = UILayer::System;
}
void MessageView::OnCreate() {
    BaseView::OnCreate();
    mview = mFrameObj->Get<MessageForm>();
}
void MessageView::OnActive() {
    mview->ShowForm();
    ParentHolder()->SetLastSibling();
}
void MessageView::OnDestroy() {
    if (mview)
        mview->CloseForm();
    BaseView::OnDestroy();
}

void MessageController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_MESSAGE_VIEW, {this, &MessageController::OnOpen});
    BindMsg(GameCustomEvent::CLOSE_MESSAGE_VIEW, {this, &MessageController::OnClose});
}
void MessageController::OnOpen() {
    if (mview)
        mview->Show();
    else
        mview = UIManager::Inst()->PushView(EnumUIView::MessageView).As<MessageView>();
}
void MessageController::OnClose() {
    if (mview)
        UIManager::Inst()->CloseView(std::exchange(mview, nullptr));
}
