/*
 * Runs the pages behind the inbox's rows: opens and closes the view, asks the server for rows and
 * keeps them in a model by kind. Bind connects a controller to its page, model, proxy and events,
 * and has to run before anything else here. Both ways of asking, for the next page and for the
 * first one again, pass their reply through Take, which checks and tidies the rows before they are
 * stored. The lists on the page read them back through PagesOf.
 */
#include "social/notices/NoticesController.h"

#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "hub/team/PlayMateType.h"
#include "net/http/SharedCall.h"
#include "social/CloseForRooms.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/inbox/MyMessageController.h"
#include "social/notices/NoticeList.h"
#include "ui/stack/UIManager.h"

DESCRIBE(NoticesDataModel, brask::uikit::BaseModel)
DESCRIBE(NoticesProxy, brask::uikit::BaseProxy)
DESCRIBE(NoticesView, brask::uikit::BaseView)
DESCRIBE(NoticesController, brask::uikit::BaseController)

using brask::uikit::EnumViewEvent, brask::uikit::UIManager;

// -- The page -----------------------------------------------------------------------------------------------

void NoticesView::OnCreate() {
    BaseView::OnCreate();
    // The button calls the virtual OnHide, which by default sends the closing event; Bind has tied
    // that event to OnCloseView.
    mFrameObj->FindDeep("Back")->Get<engine::Button>()->clicked.Add({this, &NoticesView::OnHide});
}

void NoticesController::Bind(EnumUIView page, Event opens, Event closes, EnumGameModel model,
                             EnumgGameProxy proxy) {
    page_ = page;
    mDataModel = GetModel(model).As<NoticesDataModel>();
    mProxy = GetProxy(proxy).As<NoticesProxy>();
    BindMsg(opens, {this, &NoticesController::OnOpenView});
    BindMsg(closes, {this, &NoticesController::OnCloseView});
    // While the inbox is open no banner tells of news, so the list renews itself.
    BindMsg(Event::Home_XiaoXi_TiShi, {this, &NoticesController::RenewPage});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &NoticesController::RenewPage});
    CloseForRooms(*this, {this, &NoticesController::OnCloseView});
    Watcher::On(MessageTypes::NewSend_SceneJump, {this, &NoticesController::OnCloseView});
    Watcher::On(MessageTypes::friendFollow, {this, &NoticesController::OnFollowed});
}

void NoticesController::OnOpenView() {
    // When Open says no, the lists are renewed instead, so that an opening event for a page that
    // is already there still brings what is new.
    if (UIManager::Open(mView, page_))
        mView->ListenerViewEvent(EnumViewEvent::OnViewDestroy, {this, &NoticesController::OnEnd});
    else
        RenewPage();
}
void NoticesController::RenewPage() {
    // Inactive lists are included, so a tab that is hidden now is renewed as well.
    if (mView)
        for (const auto& list : mView->Frame()->GetAllBelow<NoticeList>(Inactive::Include))
            list->Renew();
}
void NoticesController::OnCloseView() { UIManager::Close(mView); }
// Also when a banner closes the page by leading elsewhere.
void NoticesController::OnEnd() {
    // Cleared before OnClosed, which by default sends the very event that RenewPage listens to.
    // With no view left, RenewPage does nothing here.
    mView = nullptr;
    OnClosed();
}
void NoticesController::OnClosed() { SendMessage(Event::Home_XiaoXi_TiShi); }

void NoticesController::OpenHomePage(const std::string& userId) {
    FriendsHomePageController::GetInstance()->OpenPageUI(userId, {}, false);
}

// -- Its rows -----------------------------------------------------------------------------------------------

Pages::List NoticesProxy::PageOf(int kind, int page, int rows) const {
    Pages::List list = ListOf(kind);
    list.form["page"] = ToText(page);
    list.form["pageSize"] = ToText(rows);
    return list;
}

const NoticePages& NoticesController::PagesOf(int kind) { return mDataModel->pages[kind]; }

bool NoticesController::Take(const Json& list, const Add& add) {
    // A missing list counts as an empty one, but anything else that isn't an array makes the whole
    // reply a failure, and nothing is stored.
    if (!list["list"].IsArray() && !list["list"].IsNull()) // some servers leave out what is empty
        return false;
    // Rows that Read can't make anything of are left out, so fewer may be stored than the server
    // sent.
    auto rows = List<Shared<NoticeData>>::Empty();
    for (const Json& notice : list["list"].Items())
        if (auto row = Read(notice))
            rows.push_back(row);
    if (page_ != EnumUIView::MyMessGongNengView) // the world's news have no writer
        std::erase_if(rows, [](const auto& row) { return !row->master; });
    // NoticeList tells its rows apart by message_id. Where the server gives none, the writer's id
    // stands in; this comes after the filter but still checks the writer, since news may have
    // none.
    for (const auto& row : rows)
        if (row->message_id.empty() && row->master)
            row->message_id = row->master->user_id;
    // Stored first, so that an OnChanged override finds the new rows in the model.
    add(rows, list["total"].AsInt());
    OnChanged();
    return true;
}

void NoticesController::RefreshNextPage(int kind, const Callback<bool>& done) {
    // The page is remembered at the time of asking. If it was 2, page 3 is asked for, and its rows
    // are added only if the model is still at 2 when they come; otherwise they would follow rows
    // they don't belong to.
    const int page = PagesOf(kind).page;
    auto add = [=, this](const List<Shared<NoticeData>>& rows, int total) {
        auto& now = mDataModel->pages[kind];
        if (now.page == page) // the list may have been renewed meanwhile
            now.Add(rows, total);
    };
    const Pages::List list = mProxy->PageOf(kind, page + 1);
    // `done` hears false both when the call fails and when Take refuses the reply.
    SharedCall::Ask(
        list.path, list.form,
        {this, [=, this](const Json& reply) { done(Take(reply[list.rows], add)); }},
        [done](const Json&) { done(false); }, Asking::Quiet);
}
// Asks for page 1 and hands its rows to the model's Renew instead of adding them at the end. The
// caller owns `first`, through which the request runs; `done` is called only once rows have been
// stored.
void NoticesController::Renew(UntilThere& first, int kind, const Callback<>& done) {
    auto renew = [=, this](const List<Shared<NoticeData>>& rows, int total) {
        mDataModel->pages[kind].Renew(rows, total);
        done();
    };
    const Pages::List list = mProxy->PageOf(kind, 1);
    first.Ask(list.path, list.form, SharedCall::Reading([=, this](const Json& reply) {
                  return Take(reply[list.rows], renew);
              }));
}

void NoticesController::OnFollowed(const std::string& whom, const int& follow) {
    // The same person may stand in several lists, and more than once in each, so all kinds and
    // rows are gone through.
    for (const auto& [kind, pages] : mDataModel->pages)
        for (const auto& notice : pages.rows)
            if (notice->master && notice->master->user_id == whom) {
                if (page_ == EnumUIView::MyMessFenSiView && MakingFriendProxy::AreFriends(follow))
                    MyMessageController::GetInstance()->NewsFeed(*notice->master);
                notice->follow = follow;
            }
    if (page_ == EnumUIView::MyMessFenSiView && MakingFriendProxy::IsFollowed(follow))
        RenewPage(); // the other tab lists whom the user follows
}
