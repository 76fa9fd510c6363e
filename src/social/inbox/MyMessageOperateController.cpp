/*
 * Runs the menu over one inbox row, from the tap that opens it to the server's answer. Open stores
 * the row before it sends the open event, because OnOpenView and then the page's Created read
 * mRow. A button gets the row through TakeRow, which closes the menu, and asks the server through
 * MyMessageProxy. Only the answer changes the row's fields and tells the inbox's controller; a
 * refusal goes to SayRefused. While the page is open it rewrites its texts whenever the model's
 * rows change.
 */
#include "social/inbox/MyMessageOperateController.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "net/http/SharedCall.h"
#include "scene/RefreshSceneController.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageProxy.h"
#include "social/inbox/UIMyMItem.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"

DESCRIBE(MyMessageOperateController, brask::uikit::BaseController)
DESCRIBE(MyMessageOperateView, brask::uikit::BaseView)
DESCRIBE(MyMessageOperateDataModel, brask::uikit::BaseModel)
DESCRIBE(MyMessageOperatePexoy, brask::uikit::BaseProxy)
DESCRIBE(UIMyMessageOperate, Behaviour, FIELDS(Head, Name, PinText, MuteText, Mute),
         METHODS(Btn_ZhiDingFun, Btn_MianDaRaoFun, Btn_ShanChuFun, CloseBtnFun))

using brask::uikit::UIManager;

// -- Opening and closing ----------------------------------------------------------------------------------------------

void MyMessageOperateController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_MyMessageOperate_VIEW,
            {this, &MyMessageOperateController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MyMessageOperate_VIEW,
            {this, &MyMessageOperateController::OnCloseView});
    // With the page below it, or when a banner led into a room.
    BindMsg(GameCustomEvent::CLOSE_MyMessage_VIEW,
            {this, &MyMessageOperateController::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok,
                {this, &MyMessageOperateController::OnCloseView});
}

void MyMessageOperateController::Open(const Row& row) {
    if (mView) // one menu at a time, however many fingers rest on rows
        return;
    mRow = row;
    SendMessage(GameCustomEvent::OPEN_MyMessageOperate_VIEW);
}
void MyMessageOperateController::OnOpenView() {
    // An open event without a stored row opens nothing, as Created dereferences the row without a
    // check.
    if (mRow)
        UIManager::Open(mView, EnumUIView::MyMessageOperateView);
}
void MyMessageOperateController::OnCloseView() {
    // From here on TakeRow finds null, until Open stores another row.
    mRow = nullptr;
    UIManager::Close(mView);
}

// -- What it does -------------------------------------------------------------------------------------------------------

static Callback<Json> Then(const Shared<JsonMessageMineList>& row, int op,
                           const std::function<void()>& change) {
    // The copies in the closure keep the row alive until the answer comes, when the menu has long
    // dropped it. The change runs first, so the row already holds its new state when NewsFeed is
    // told.
    return [=](const Json&) {
        change();
        MyMessageController::GetInstance()->NewsFeed(row, op);
    };
}

// The menu goes with the first tap, and a second one in the same moment does nothing.
MyMessageOperateController::Row MyMessageOperateController::TakeRow() {
    // Copied before OnCloseView sets mRow to null.
    Row row = mRow;
    OnCloseView();
    return row;
}

void MyMessageOperateController::ZhiDingCallInvoke() {
    if (Row row = TakeRow()) {
        // The direction is settled at the tap, not when the answer comes. A row with sort 0 gives
        // pins = true and ends with sort 1; tapped again, it goes back to 0.
        bool pins = row->sort == 0;
        auto done = Then(row, MyMessageController::Pinned, [=] { row->sort = pins; });
        MyMessageProxy::MessageTop(*row, pins, done, &SharedCall::SayRefused);
    }
}
void MyMessageOperateController::MianDaoRaoCallInvoke() {
    if (Row row = TakeRow()) {
        bool mutes = row->nodisturb == 0;
        auto done = Then(row, MyMessageController::Updated, [=] { row->nodisturb = mutes; });
        MyMessageProxy::MessageNodisturb(*row, mutes, done, &SharedCall::SayRefused);
    }
}
void MyMessageOperateController::ShanChuCallInvoke() {
    Row row = TakeRow();
    if (!row)
        return;
    auto done = [=](const Json&) {
        auto inbox = MyMessageController::GetInstance();
        inbox->NewsFeed(row, MyMessageController::Deleted);
        inbox->Refresh(); // the person may have written since
    };
    MyMessageProxy::MessageHomeDelete(*row, Callback<Json>(done), &SharedCall::SayRefused);
}

// -- The page -----------------------------------------------------------------------------------------------------------

static Ref<MyMessageDataModel> Known() { return MyMessageController::GetInstance()->mDataModel; }

void UIMyMessageOperate::Created() {
    // The page holds the row itself, since closing empties mRow.
    row_ = MyMessageOperateController::GetInstance()->mRow;
    bool isFriend = row_->type == int(MessageMineType::HaoYou);
    Head->ThisNode().SetActive(isFriend);
    PictureLoader::ShowHead(Head, row_->icon_url, row_->user_id);
    Name->SetText(UIMyMItem::TitleOf(*row_));
    // Friends alone can be muted, so other kinds don't show the button.
    Mute->SetActive(isFriend);
    Known()->changed.Add({this, &UIMyMessageOperate::ShowTexts});
    // The listener hears only later changes, so the first texts are set by hand.
    ShowTexts();
}

// What a tap does now: another phone of the user may have pinned it meanwhile.
void UIMyMessageOperate::ShowTexts() {
    bool isFriend = row_->type == int(MessageMineType::HaoYou);
    // A pinned row offers to be let go whatever its kind; with sort 0 the words depend on whether
    // it is a chat or a notice.
    ShowTranslated(PinText, row_->sort ? "取消置顶" : isFriend ? "置顶聊天" : "置顶通知");
    ShowTranslated(MuteText, row_->nodisturb ? "取消免打扰" : "设置免打扰");
}
