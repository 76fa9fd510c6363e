/*
 * Shows the private conversation that ChatDataModel holds and tells the server when it has been
 * read. Opening takes the conversation from the model into shown_, OnCame notes that its lines are
 * visible, and leaving, either by another chat or by the end of the view, goes through MarkRead.
 * The conversation must therefore be in the model before the open message is sent, or nothing
 * opens.
 */
#include "social/messages/MyMessHaoYouController.h"

#include "core/events/MessageTypes.h"
#include "net/socket/Networker.h"
#include "social/CloseForRooms.h"
#include "social/inbox/MyMessageController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "social/messages/UIMyMessHaoYou.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PageAbove.h"

DESCRIBE(MyMessHaoYouDataModel, brask::uikit::BaseModel)
DESCRIBE(MyMessHaoYouProxy, brask::uikit::BaseProxy)
DESCRIBE(MyMessHaoYouView, brask::uikit::BaseView)
DESCRIBE(MyMessHaoYouController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;

void MyMessHaoYouController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_MyMessHaoYou_VIEW, {this, &MyMessHaoYouController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW, {this, &MyMessHaoYouController::OnCloseView});
    // Into a room: nobody comes back to where the chat was opened.
    Callback<> leave(this, [this] {
        // Emptied first, because OnCloseView runs this action as its last step and would lead back
        // to where the chat was opened.
        mUICloseAction = {};
        OnCloseView();
    });
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    CloseInRooms(*this, leave);
}

bool MyMessHaoYouController::getViewUIIsShow() const {
    return mView && mView->Frame() && mView->Frame()->IsActive() &&
           !PageAbove::Covers(*mView->Frame());
}
bool MyMessHaoYouController::IsChattingWith(const std::string& userId) const {
    return getViewUIIsShow() && ChatController::GetInstance()->IsOpen(userId);
}
Callback<> MyMessHaoYouController::GetUICloseAction() {
    // Remembers the conversation object, not the user's id: SetChatData makes a new one each time,
    // so even the same person opened afresh counts as another chat. The close action goes along,
    // so that the reopened chat still ends where this one would have.
    return {this, [this, chat = shown_, closed = mUICloseAction] {
                if (mView && shown_ == chat)
                    return;
                ChatController::Open(chat->mMessUseId, chat->mSource, chat->name, chat->head,
                                     closed);
            }};
}

// Without a link messages don't come, so the user hasn't read them. A lost link shows at first only by its silence.
static bool IsCutOff() {
    // A silence of more than two heartbeats counts as cut off even while HasLink is still true.
    // Without a Networker the answer is false.
    constexpr double usual = 2 * Networker::Heartbeat;
    auto link = Networker::GetInstance();
    return link && (!link->HasLink() || link->Silence() > usual);
}

// Nor has the user read anything if they left before the lines came.
void MyMessHaoYouController::MarkRead() {
    if (!hasCome_ || IsCutOff())
        return;
    ChatProxy::MessagePrivateRead(
        shown_->mMessUseId, shown_->mSource,
        {this, [this](const Json&) { SendMessage(GameCustomEvent::Home_XiaoXi_TiShi); }});
}

void MyMessHaoYouController::OnOpenView(const Any& how) {
    const auto* chat =
        ChatController::GetInstance()->mDataModel->mChatSourceDic.Get(ChatDataModel::Private);
    if (!chat)
        return;
    auto type = how.TryAs<Shared<MyMessChatType>>();
    mUICloseAction = type && *type ? (*type)->mAction : Callback<>();
    // Has to run before shown_ and hasCome_ change below, since MarkRead reports the chat they
    // describe. Opening the same user again marks nothing here.
    if (mView && shown_->mMessUseId != (*chat)->mMessUseId)
        MarkRead();
    if (UIManager::Open(mView, EnumUIView::MyMessHaoYouView))
        mView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                 {this, &MyMessHaoYouController::OnEnd});
    shown_ = *chat;
    // Until OnCame sets it again, MarkRead does nothing for the new chat.
    hasCome_ = false;
    mView->Frame()->Get<UIMyMessHaoYou>()->ShowAllList(shown_->mMessUseId);
}

void MyMessHaoYouController::OnCame() {
    auto inbox = MyMessageController::GetInstance();
    // Only the first call after an opening reaches the inbox. The flag is set even when there is
    // no inbox, as MarkRead depends on it.
    if (!std::exchange(hasCome_, true) && inbox)
        inbox->OnChatShows();
}

// Also runs when all pages end at once, as on the way to the hub.
void MyMessHaoYouController::OnEnd() {
    MarkRead();
    auto model = ChatController::GetInstance()->mDataModel;
    // Removes the conversation only if it is still the one shown; one that SetChatData has put in
    // its place meanwhile stays.
    if (const auto* now = model->mChatSourceDic.Get(ChatDataModel::Private); now && *now == shown_)
        model->ClearChatData(ChatDataModel::Private);
}

void MyMessHaoYouController::OnCloseView() {
    if (!mView)
        return;
    UIManager::Close(mView);
    if (auto inbox = MyMessageController::GetInstance(); !inbox || !inbox->getViewIsHave())
        SendMessage(GameCustomEvent::EXIT_Message_View);
    // Taken out of the member before it runs, so it can't run twice, and an action that opens a
    // chat can set a new one.
    std::exchange(mUICloseAction, {})();
}
