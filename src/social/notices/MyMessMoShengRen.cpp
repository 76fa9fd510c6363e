// Messages of people whom the user doesn't follow.
#include "engine/controls/Button.h"
#include "net/http/SharedCall.h"
#include "social/inbox/MyMessageController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/notices/MyMessNotices.h"
#include "ui/dialogs/HintBillboard.h"

DESCRIBE(MyMessMoShengRenDataModel, NoticesDataModel)
DESCRIBE(MyMessMoShengRenProxy, NoticesProxy)
DESCRIBE(MyMessMoShengRenView, NoticesView)
DESCRIBE(MyMessMoShengRenController, NoticesController)

MyMessMoShengRenProxy::MyMessMoShengRenProxy()
    : NoticesProxy(PROTOCOLS::message_messageStrangerList, "stranger_list") {}
MyMessMoShengRenView::MyMessMoShengRenView()
    : NoticesView("MyMessage/MyMessMoShengRen/UIMyMessMoShengRen",
                  GameCustomEvent::CLOSE_MyMessMoShengRen_VIEW) {}

void MyMessMoShengRenView::OnCreate() {
    // The base goes first, since the lines after it look for the button within the frame.
    NoticesView::OnCreate();
    mFrameObj->FindDeep("Clear")->Get<engine::Button>()->clicked.Add(
        {MyMessMoShengRenController::GetInstance().Get(), &MyMessMoShengRenController::AskToClear});
    ShowClear();
}
// This list has a single kind, 0. The button depends on the rows already known, so it is right at
// creation if they stayed from an earlier visit, and OnChanged corrects it later.
void MyMessMoShengRenView::ShowClear() {
    const auto& rows = MyMessMoShengRenController::GetInstance()->PagesOf(0).rows;
    mFrameObj->FindDeep("Clear")->SetActive(!rows.empty());
}

// Back to the inbox, wherever one came from.
void MyMessMoShengRenView::OnHide() {
    NoticesView::OnHide();
    // The inbox is opened only if it has no view yet, so that closing this list over an open inbox
    // doesn't open it twice.
    if (!MyMessageController::GetInstance()->getViewIsHave())
        SendMessage(GameCustomEvent::OPEN_MyMessage_VIEW);
}

void MyMessMoShengRenController::Init() {
    NoticesController::Init();
    // It has to be set before the page can open, because the view's OnCreate and ShowClear get the
    // controller through GetInstance.
    instance = this;
    Bind(EnumUIView::MyMessMoShengRenView, GameCustomEvent::OPEN_MyMessMoShengRen_VIEW,
         GameCustomEvent::CLOSE_MyMessMoShengRen_VIEW, EnumGameModel::MyMessMoShengRenDataModel,
         EnumgGameProxy::MyMessMoShengRenProxy);
}

void MyMessMoShengRenController::OnClosed() {
    SendMessage(GameCustomEvent::CLOSE_MyMessMoShengRenChat_VIEW); // that leads back to this list
    NoticesController::OnClosed();
}

void MyMessMoShengRenController::OnChanged() {
    if (mView)
        mView.As<MyMessMoShengRenView>()->ShowClear();
}

void MyMessMoShengRenController::SetChatData(const MasterData& whom) {
    Callback<> closed{this,
                      &MyMessMoShengRenController::RenewPage}; // what was read is no longer new
    // FromStrangers keeps this chat apart from the Private source that UIMyMessHaoYou reads. The
    // name and picture go along from the row, so they needn't be looked up by id.
    ChatController::Open(whom.user_id, ChatDataModel::FromStrangers, whom.nickname, whom.avatar,
                         closed);
}

void MyMessMoShengRenController::AskToClear() {
    HintBillboard::Show("提示", "要清空陌生人的消息吗？",
                        {this, &MyMessMoShengRenController::Clear});
}
// The dialog answers here for yes and for no, and only a yes reaches the server. The message goes
// out from the reply, so the inbox isn't told of a clearing that failed.
void MyMessMoShengRenController::Clear(const bool& isSure) {
    auto cleared = [this](const Json&) {
        SendMessage(GameCustomEvent::Home_XiaoXi_TiShi); // the inbox has a row for them
    };
    if (isSure)
        SharedCall::Ask(PROTOCOLS::message_messageStrangerClear, {}, Callback<Json>{this, cleared},
                        &SharedCall::Ignore);
}
