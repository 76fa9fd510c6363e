/*
 * Opens the private chat on the page of MyMessHaoYouController and hands it OnClosed as the action
 * for its end. OnClosed then brings back the list of strangers, unless the chat was opened from
 * the news or the list is still there. The conversation must already be in ChatDataModel.
 */
#include "social/messages/MyMessMoShengRenChat.h"

#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(MyMessMoShengRenChatController, brask::uikit::BaseController)

static std::string OpenWith() {
    return ChatController::GetInstance()->mDataModel->GetOriginUserId(ChatDataModel::Private);
}

void MyMessMoShengRenChatController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::OPEN_MyMessMoShengRenChat_VIEW,
            {this, &MyMessMoShengRenChatController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MyMessMoShengRenChat_VIEW,
            {this, &MyMessMoShengRenChatController::OnCloseView});
}

void MyMessMoShengRenChatController::OnOpenView(const Any& how) {
    auto type = how.TryAs<Shared<MyMessChatType>>();
    // Without a MyMessChatType the list comes back too; only FromNews prevents it.
    comesBack_ = !type || !*type || (*type)->mType != MyMessChatType::FromNews;
    userId_ = OpenWith();
    SendMessage(
        GameCustomEvent::OPEN_MyMessHaoYou_VIEW,
        Create<MyMessChatType>(MyMessChatType::FromPage,
                               Callback<>(this, &MyMessMoShengRenChatController::OnClosed)));
}

// Along with the list of strangers.
void MyMessMoShengRenChatController::OnCloseView() {
    // Must be false before OnClosed runs, or the list would open again just as it closes.
    comesBack_ = false;
    if (!userId_.empty() && userId_ == OpenWith()) // another chat may have taken its place
        SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
}

void MyMessMoShengRenChatController::OnClosed() {
    // Forgotten, so that a later OnCloseView doesn't close a chat with the same user that was
    // opened in another way.
    userId_.clear();
    if (comesBack_ && !CheckViewExist(EnumUIView::MyMessMoShengRenView))
        SendMessage(GameCustomEvent::OPEN_MyMessMoShengRen_VIEW);
}
