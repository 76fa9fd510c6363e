/*
 * Keeps a stack of other users' pages and opens, hides and closes them in answer to messages.
 * OpenPageUI sends the opening message, OnOpen sets the user in the data model and pushes the
 * view, and then OpenPageUI attaches the callback to the new entry; this relies on the message
 * being handled before SendMessage returns. ClosePageUI takes the callbacks off the top entry
 * before that entry is popped. All pages share one data model, which follows the top page, so each
 * push and pop has to set its user.
 */
#include "social/homepage/FriendsHomePageController.h"

#include "core/events/MessageTypes.h"
#include "social/CloseForRooms.h"
#include "social/friends/PeopleOpening.h"
#include "social/homepage/FriendsHomePageDataModel.h"
#include "social/homepage/FriendsHomePageView.h"
#include "social/homepage/UIFriendsHomePageView.h"
#include "social/inbox/MyMessageController.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "util/CustomUtils.h"

DESCRIBE(FriendsHomePageController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void FriendsHomePageController::Init() {
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::FriendsHomePageDataModel).As<FriendsHomePageDataModel>();
    BindMsg(GameCustomEvent::OPEN_FriendsHomePage_VIEW, {this, &FriendsHomePageController::OnOpen});
    BindMsg(GameCustomEvent::CLOSE_FriendsHomePage_VIEW,
            {this, &FriendsHomePageController::OnClose});
    CloseForRooms(*this, {this, &FriendsHomePageController::CloseAll});
    // The top page is only hidden meanwhile, so its entry and its callbacks are still there when
    // the matching message brings it back.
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

void FriendsHomePageController::OpenPageUI(const std::string& userId, const Callback<>& closed,
                                           bool ignore) {
    // OnOpen may push nothing, for an empty id or for a user already in front. Comparing the top
    // page before and after keeps `closed` from replacing the callback of an older page.
    const auto before = Page();
    SendMessage(GameCustomEvent::OPEN_FriendsHomePage_VIEW, userId);
    SendMessage(GameCustomEvent::ENTER_Message_View);
    if (Page() != before && !ignore)
        pages_.back().mUICloseAction = closed;
}

void FriendsHomePageController::OpenPageUI(const std::string& userId,
                                           const Callback<>& openOtherClose,
                                           const Callback<>& closeOtherOpen) {
    auto inbox = MyMessageController::GetInstance();
    // The inbox gets both callbacks before the page opens, because its BackMessageAction is what
    // the page calls on closing.
    inbox->EnterMessageAction(openOtherClose, closeOtherOpen);
    OpenPageUI(userId, {inbox, &MyMessageController::BackMessageAction}, false);
}

Ref<FriendsHomePageView> FriendsHomePageController::Page() {
    // Dropping dead entries here is what lets callers use pages_.back() right after Page() gave a
    // view. The callbacks of such entries are dropped uncalled.
    std::erase_if(pages_,
                  [](const Opened& page) { return !page.view; }); // all views may be closed at once
    return pages_.empty() ? Ref<FriendsHomePageView>() : pages_.back().view;
}

void FriendsHomePageController::OnOpen(const Any& payload) {
    // A payload that is no string counts as an empty id and opens nothing.
    auto userId = payload.TryAs<std::string>().value_or("");
    // When it opened, the page hid all but places: any other view that shows now lies over it.
    auto over = HiddenPages::Others(
        {EnumUIView::FriendsHomePageView, EnumUIView::UIDDTView, EnumUIView::ZLDynamicView});
    // Asking again for the user in front does nothing. If another view covers that page, a second
    // page for the same user is pushed on top instead.
    bool isInFront =
        Page() && std::ranges::none_of(over, [](const auto& page) { return page->IsShow(); });
    if (userId.empty() || (isInFront && Page()->mUI->uid == userId))
        return;
    // Has to come before the push, since the page's Load takes its uid from the data model.
    mDataModel->SetUserId(userId);
    if (auto page = UIManager::Inst()->PushView(EnumUIView::FriendsHomePageView))
        pages_.push_back({page.As<FriendsHomePageView>(), {}, {}});
}

void FriendsHomePageController::OnClose() {
    auto page = Page();
    if (!page)
        return;
    // The entry goes first, so that Page() below finds the page underneath.
    pages_.pop_back();
    UIManager::Close(page);
    // With A's page under B's, closing B makes A the current user again. SetUserId also forgets
    // the known data, so the next SetUserInfo asks the server for A.
    mDataModel->SetUserId(Page() ? Page()->mUI->uid : "");
}

void FriendsHomePageController::CloseAll() {
    // Ends because each OnClose pops one entry. The callbacks go with the entries and are not
    // called.
    while (Page())
        OnClose();
}

void FriendsHomePageController::SetCloseAction(const Callback<>& closed) {
    if (Page())
        pages_.back().mFanFollowCloseAction = closed;
}

Callback<> FriendsHomePageController::GetUICloseAction() {
    if (!Page())
        return {};
    // The callbacks are moved out of the entry: the result still works after the entry is popped,
    // and asking a second time yields empty ones.
    return [first = std::exchange(pages_.back().mUICloseAction, {}),
            then = std::exchange(pages_.back().mFanFollowCloseAction, {})] {
        first();
        then();
    };
}

void FriendsHomePageController::ClosePageUI() {
    // Must be fetched before the page closes, as closing pops the entry that holds the callbacks.
    // They are called afterwards, when the page is already off the stack and they may open
    // something else.
    auto back = GetUICloseAction();
    JupdePageUI();
    back();
    // Sent when the last page has closed, not when one page gives way to another below it.
    if (!Page())
        Watcher::Dispatch(CustomUtils::OtherPersonCenter);
}

void FriendsHomePageController::JupdePageUI() {
    SendMessage(GameCustomEvent::CLOSE_FriendsHomePage_VIEW);
}

// -- On the page ------------------------------------------------------------------------------------------------

void FriendsHomePageController::SetRenderShow(bool show) {
    if (auto page = Page())
        show ? page->Show() : page->Hide();
}

void FriendsHomePageController::OpenFanAndFollow(bool isFan, const std::string& userId) {
    SendMessage(GameCustomEvent::OPEN_UIFANANDFOLLOW_VIEW,
                PeopleOpening{isFan ? PeopleOpening::Fans : PeopleOpening::Follows, userId});
}

void FriendsHomePageController::OpenFriend(const std::string& userId) {
    OpenPageUI(userId, {}, false);
}

void FriendsHomePageController::ShowPhotoVideo(EnumId customEvent) { SendMessage(customEvent); }

void FriendsHomePageController::SetUserInfo(const Callback<Shared<JsonUserInfoData>>& done,
                                            const Callback<>& refused) {
    // What is already known is handed over at once, within this call.
    if (mDataModel->mJsonUserInfoData)
        return done(mDataModel->mJsonUserInfoData);
    // The id is copied when the question is sent. If A was asked for and B's page opens before the
    // answer, "B" no longer equals "A", and neither callback runs.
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
