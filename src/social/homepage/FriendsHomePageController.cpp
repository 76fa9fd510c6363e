#include "social/homepage/FriendsHomePageController.h"

#include "core/events/MessageTypes.h"
#include "social/centre/UIMyCenterCtr.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/inbox/MyMessageController.h"
#include "ui/dialogs/FeatureDoor.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(FriendsHomePageController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;

void FriendsHomePageController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::FriendsHomePageDataModel).As<FriendsHomePageDataModel>();
    BindMsg(GameCustomEvent::OPEN_FriendsHomePage_VIEW, {this, &FriendsHomePageController::OnOpen});
    BindMsg(GameCustomEvent::CLOSE_FriendsHomePage_VIEW,
            {this, &FriendsHomePageController::OnClose});
    BindMsg(GameCustomEvent::OPEN_LOAD_VIEW, {this, [this](const Any&) { OnLoad(); }});
    for (auto away :
         {GameCustomEvent::OPEN_Decoration_VIEW, GameCustomEvent::ENTER_REFRESHSCENE_VIEW})
        BindMsg(away, {this, [this] { SetRenderShow(false); }});
    for (auto back :
         {GameCustomEvent::CLOSE_Decoration_VIEW, GameCustomEvent::EXIT_REFRESHSCENE_VIEW})
        BindMsg(back, {this, [this] { SetRenderShow(true); }});
    Watcher::On(MessageTypes::NewSend_SceneJump,
                {this, [this] { SendMessage(GameCustomEvent::CLOSE_FOLLOWPLAYERS_VIEW); }});
}

// -- Opening and closing ------------------------------------------------------------------------------------

static Callback<> Both(const Callback<>& first, const Callback<>& then) {
    return [=] {
        first();
        then();
    };
}

void FriendsHomePageController::OpenPageUI(const std::string& userId, const Callback<>& closed,
                                           bool ignore) {
    // What made room for the page that is open still comes back, too.
    if (!ignore)
        mUICloseAction = mView ? Both(mUICloseAction, closed) : closed;
    SendMessage(GameCustomEvent::OPEN_FriendsHomePage_VIEW, userId);
    SendMessage(GameCustomEvent::ENTER_Message_View);
}

void FriendsHomePageController::OpenPageUI(const std::string& userId,
                                           const Callback<>& openOtherClose,
                                           const Callback<>& closeOtherOpen) {
    auto inbox = MyMessageController::GetInstance();
    inbox->EnterMessageAction(openOtherClose, closeOtherOpen);
    OpenPageUI(userId, {inbox, &MyMessageController::BackMessageAction}, false);
}

void FriendsHomePageController::OnOpen(const Any& payload) {
    auto userId = payload.TryAs<std::string>().value_or("");
    if (userId.empty() || (mView && mDataModel->mUserId == userId))
        return;
    OnClose();
    if (*UIMyCenterCtr::IsShow) {
        isFromCentre_ = true;
        SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    }
    mDataModel->SetUserId(userId);
    mView = UIManager::Inst()->PushView(EnumUIView::FriendsHomePageView).As<FriendsHomePageView>();
    if (mView)
        mView->ListenerViewEvent(EnumViewEvent::OnViewDestroy,
                                 {this, &FriendsHomePageController::OnViewDestroyHandler});
}

void FriendsHomePageController::OnClose() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

// The user goes elsewhere, and nobody comes back; only the hall of shows hides what is open, and leads back to it.
void FriendsHomePageController::OnLoad() {
    if (brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UIDDTView))
        return;
    mUICloseAction = mFanFollowCloseAction = {};
    isFromCentre_ = false;
    mDataModel->SetUserId("");
    OnClose();
}

void FriendsHomePageController::SetCloseAction(const Callback<>& closed) {
    mFanFollowCloseAction = closed;
}

Callback<> FriendsHomePageController::GetUICloseAction() {
    auto back = [first = std::exchange(mUICloseAction, {}),
                 then = std::exchange(mFanFollowCloseAction, {}),
                 isFromCentre = std::exchange(isFromCentre_, false)] {
        first();
        then();
        if (isFromCentre)
            UIMyCenterCtr::GetInstance()->ComeBack();
        Watcher::Dispatch(CustomUtils::OtherPersonCenter);
    };
    return back;
}

void FriendsHomePageController::ClosePageUI() {
    auto back = GetUICloseAction();
    JupdePageUI();
    back();
}

void FriendsHomePageController::JupdePageUI() {
    mDataModel->SetUserId("");
    SendMessage(GameCustomEvent::CLOSE_FriendsHomePage_VIEW);
}

// -- On the page ------------------------------------------------------------------------------------------------

void FriendsHomePageController::SetRenderShow(bool show) {
    if (mView)
        show ? mView->Show() : mView->Hide();
}

// The list lies over the page, which goes once somebody there is tapped. The way back is the same then.
void FriendsHomePageController::OpenFanAndFollow(bool isFan, const std::string& userId) {
    auto back = std::make_shared<Callback<>>();
    Callback<> leave{this, [=, this] {
                         *back = GetUICloseAction();
                         JupdePageUI();
                     }};
    Callback<> comeBack = [=] { (*back)(); };
    FeatureDoor::Open(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                      std::vector<Any>{isFan ? 2 : 1, userId, leave, comeBack});
}

void FriendsHomePageController::OpenFriend(const std::string& userId) {
    OpenPageUI(userId, {}, true);
}

void FriendsHomePageController::ShowPhotoVideo(EnumId customEvent) {
    FeatureDoor::Open(customEvent);
}

void FriendsHomePageController::SetUserInfo(const Callback<Shared<JsonUserInfoData>>& done,
                                            const Callback<>& refused) {
    if (mDataModel->mJsonUserInfoData)
        return done(mDataModel->mJsonUserInfoData);
    auto isStill = [this, whom = mDataModel->mUserId] { return mDataModel->mUserId == whom; };
    FriendsHomePageProxy::GetUserInfo(mDataModel->mUserId,
                                      {this,
                                       [=, this](const Shared<JsonUserInfoData>& user) {
                                           if (isStill())
                                               done(mDataModel->mJsonUserInfoData = user);
                                       }},
                                      {this, [=] {
                                           if (isStill())
                                               refused();
                                       }});
}
