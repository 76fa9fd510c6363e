#include "social/messages/MyMessHaoYouController.h"

#include "core/events/MessageTypes.h"
#include "scene/RefreshSceneController.h"
#include "social/inbox/MyMessageController.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "social/messages/UIMyMessHaoYou.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MyMessHaoYouDataModel, brask::uikit::BaseModel)
DESCRIBE(MyMessHaoYouProxy, brask::uikit::BaseProxy)
DESCRIBE(MyMessHaoYouView, brask::uikit::BaseView)
DESCRIBE(MyMessHaoYouController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void MyMessHaoYouView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "MyMessage/MyMessHaoYou/UIMyMessHaoYou";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void MyMessHaoYouController::Init() {
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_MyMessHaoYou_VIEW, {this, &MyMessHaoYouController::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW, {this, &MyMessHaoYouController::OnCloseView});
    BindMsg(GameCustomEvent::OPEN_FriendsHomePage_VIEW,
            Callback<Any>(this, [this](const Any&) { ShowView(false); }));
    BindMsg(GameCustomEvent::CLOSE_FriendsHomePage_VIEW,
            Callback<>(this, [this] { ShowView(true); }));
    // Into a room: nobody comes back to where the chat was opened.
    Callback<> leave(this, [this] {
        mUICloseAction = {};
        OnCloseView();
    });
    Watcher::On(MessageTypes::NewSend_SceneJump, leave);
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, leave);
}

void MyMessHaoYouController::ShowView(bool shows) {
    if (mView)
        mView->Frame()->SetActive(shows);
}
bool MyMessHaoYouController::getViewUIIsShow() const {
    return mView && mView->Frame() && mView->Frame()->IsActive();
}
Callback<> MyMessHaoYouController::GetUICloseAction() {
    return {this, [this, closed = std::exchange(mUICloseAction, {})] {
                if (mView)
                    mUICloseAction = closed;
                else
                    closed();
            }};
}

void MyMessHaoYouController::MarkRead() {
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
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::MyMessHaoYouView).As<MyMessHaoYouView>();
    else if (shown_->mMessUseId != (*chat)->mMessUseId)
        MarkRead();
    shown_ = *chat;
    ShowView(true);
    mView->Frame()->Get<UIMyMessHaoYou>()->ShowAllList(shown_->mMessUseId);
}

void MyMessHaoYouController::OnCloseView() {
    if (!mView)
        return;
    MarkRead();
    UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
    auto model = ChatController::GetInstance()->mDataModel;
    if (const auto* now = model->mChatSourceDic.Get(ChatDataModel::Private); now && *now == shown_)
        model->ClearChatData(ChatDataModel::Private);
    if (auto inbox = MyMessageController::GetInstance(); !inbox || !inbox->getViewIsHave())
        SendMessage(GameCustomEvent::EXIT_Message_View);
    std::exchange(mUICloseAction, {})();
}
