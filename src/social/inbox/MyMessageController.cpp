/*
 * Keeps the inbox in step with the server, with what is pushed to the client, with the chats the
 * user reads and with whom they follow. All of it ends in mDataModel, so rows change whether or
 * not the page mView is open. A reply with rows or counts is thrown away, and its question asked
 * again, if something has changed since it was asked. Apart from that, mMessageAction is a stack
 * of pages that made room for another one and are to come back in reverse order. Init has to run
 * before GetInstance gives anything.
 */
#include "social/inbox/MyMessageController.h"

#include "chat/messages/JsonChatDataList.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "hub/team/PlayMateType.h"
#include "platform/PalluPlatformSDK.h"
#include "proto/records/MasterData.h"
#include "social/CloseForRooms.h"
#include "social/friends/MakingFriendProxy.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageProxy.h"
#include "social/inbox/MyMessageView.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/messages/ChatProxy.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PageAbove.h"
#include "util/MyMessageTool.h"

DESCRIBE(MyMessageController, brask::uikit::BaseController)

using brask::uikit::UIManager;
using Row = MyMessageDataModel::Row;

void MyMessageController::Init() {
    using enum GameCustomEvent;
    using Me = MyMessageController;
    BaseController::Init();
    instance = this;
    mDataModel = GetModel(EnumGameModel::MyMessageDataModel).As<MyMessageDataModel>();
    BindMsg(OPEN_MyMessage_VIEW, {this, &Me::OnOpenView});
    BindMsg(CLOSE_MyMessage_VIEW, {this, &Me::OnCloseView});
    BindMsg(Home_XiaoXi_TiShi, {this, &Me::Refresh});
    Watcher::On(MessageTypes::friendFollow, {this, &Me::OnFollowed});
    Watcher::On(PlayMateType::PM_RECONNECT_OK, {this, &Me::Refresh}); // news may be missing
    // The two numbers that come along are left aside. Refresh asks for them itself, so that they
    // pass the same test for being outdated as other replies.
    Watcher::On(MessageTypes::MessageNoread, {this, [this](int, int) { Refresh(); }});
    CloseInRooms(*this, {this, &Me::OnCloseView});
}

// -- The page -------------------------------------------------------------------------------------------------------

void MyMessageController::OnOpenView() {
    UIManager::Open(mView, EnumUIView::MyMessageView);
    InitPageData();
}

void MyMessageController::InitPageData() {
    PalluPlatformSDK::GetInstance()->PermissionNotificationsEnabled(
        {this, [this] {
             if (mView) // closed before the phone answered, perhaps
                 SendMessage(GameCustomEvent::OPEN_Notification_VIEW);
         }});
}

void MyMessageController::OnCloseView() {
    if (!mView)
        return;
    // The view has to be told while it is still there, so this comes before Close.
    mView->ClearMyMessageOperate();
    UIManager::Close(mView);
}

bool MyMessageController::getViewIsHave() const { return bool(mView); }
bool MyMessageController::getViewUIIsShow() const {
    return mView && mView->getUIIsShow() && !PageAbove::Covers(*mView->Frame());
}

// -- Its rows -------------------------------------------------------------------------------------------------------

void MyMessageController::AskPage(MessagePageType tab, int page, int size, bool isBusy,
                                  const Callback<bool>& done) {
    // The model works out where rows belong from `page`, which is why the number that was asked
    // for is written over what the server says. When the reply is outdated the same `done` is
    // handed on, so it hears of the whole chain once.
    auto came = [=, this](const Shared<JsonMessageMineData>& data) {
        if (mDataModel->IsOutdated())
            return AskPage(tab, page, size, isBusy, done);
        data->page = page; // some servers always give the first one, and say so
        mDataModel->SetData(tab, *data);
        done(true);
    };
    MyMessageProxy::GetMyMessageMine(
        page, size, tab, {this, came}, [done](const Json&) { done(false); }, isBusy);
}

void MyMessageController::RefreshNextPage(int page, int startIndex, int length,
                                          MessagePageType source,
                                          const Callback<Shared<JsonMessageMineData>>& success) {
    // Gives the rows from the model, if it has them. GetMessData leaves the page's number and size
    // open, so they are filled in here.
    auto give = [=, this] {
        auto rows = mDataModel->GetMessData(source, startIndex, length);
        if (rows) {
            rows->page = page;
            rows->pageSize = int(rows->list.size());
            success(rows);
        }
        return bool(rows);
    };
    // Known rows are given at once. The question that follows only brings the model up to date,
    // and `success` isn't called a second time.
    if (give())
        return AskPage(source, page, length, false, {});
    // Whether the question succeeded doesn't matter here: rows may have come another way
    // meanwhile, so the model is asked again before `success` gets null.
    auto came = [=](bool) {
        if (!give())
            success(nullptr);
    };
    AskPage(source, page, length, true, {this, came});
}

void MyMessageController::AskForMore(MessagePageType tab, const Callback<bool>& done) {
    // A page that is only partly known is asked for again: if PageSize were 20, 45 rows would give
    // 45 / 20 + 1 = 3, and so would 40.
    AskForMore(tab, int(mDataModel->Rows(tab).size()) / MyMessageDataModel::PageSize + 1, done);
}

// Rows may have moved to a page that came already. When a page brings nothing new, the next one is asked for.
void MyMessageController::AskForMore(MessagePageType tab, int page, const Callback<bool>& done) {
    auto came = [=, this, before = mDataModel->Rows(tab).size()](bool came) {
        // `before` was counted when the question was made, since SetData changes the same list.
        // The chain ends when the list grows, a question fails or the tab is complete. An empty
        // page makes it complete, so it can't go on past the end.
        if (came && mDataModel->Rows(tab).size() == before && !mDataModel->IsComplete(tab))
            AskForMore(tab, page + 1, done);
        else
            done(came);
    };
    AskPage(tab, page, MyMessageDataModel::PageSize, false, {this, came});
}

// An answer counts only if nothing has happened since the question.
void MyMessageController::Refresh() {
    auto came = [this](const Json& reply) {
        if (mDataModel->IsOutdated())
            return Refresh();
        mDataModel->SetNoread(engine::ToInt(reply["msg_noread"].AsText()),
                              engine::ToInt(reply["msg_noread_notifications"].AsText()));
    };
    // The three replies may come in any order: this one writes only the counts, each of the others
    // only the rows of its tab.
    MyMessageProxy::MessageNoread(noread_, {this, came});
    RefreshRows(messages_, MessagePageType::Messages);
    RefreshRows(notices_, MessagePageType::Notifications);
}

void MyMessageController::RefreshRows(UntilThere& rows, MessagePageType tab) {
    constexpr int most = 60; // rows to ask for at once
    // A tab that was never loaded is left alone; its first page will be asked for when somebody
    // wants it.
    if (!mDataModel->GetDataHave(tab))
        return;
    // `rows` is held by reference until the reply comes, so it has to be a member of this
    // controller, never a local.
    auto came = [=, this, &rows](const Shared<JsonMessageMineData>& data) {
        if (mDataModel->IsOutdated())
            return RefreshRows(rows, tab);
        data->page = 1; // some servers don't say so
        mDataModel->SetData(tab, *data);
    };
    // An empty tab asks for PageSize rows, one with 200 for 60. PageSize must not be greater than
    // `most`, which std::clamp requires.
    MyMessageProxy::GetMyMessageMine(
        rows, std::clamp(int(mDataModel->Rows(tab).size()), MyMessageDataModel::PageSize, most),
        tab, {this, came});
}

// -- What changes them ------------------------------------------------------------------------------------------------

// However a chat is opened, all of it is read. Which part of the strangers' row that was, the server knows.
void MyMessageController::OnChatShows() {
    auto chats = ChatController::GetInstance()->mDataModel;
    const std::string with = chats->GetOriginUserId(ChatDataModel::Private);
    const int source = chats->GetOriginSoruce(ChatDataModel::Private);
    // Only friends can be found this way. Strangers share one row, so for them the server is told
    // even though no row is at hand.
    auto row = mDataModel->Find(int(MessageMineType::HaoYou), with);
    if (source != ChatDataModel::FromStrangers && (!row || !row->noread))
        return;
    if (row)
        mDataModel->Read(row);
    // A friend's row went to zero above without waiting for this. What strangers had unread
    // changes only with the Refresh after the reply.
    ChatProxy::MessagePrivateRead(with, source, {this, [this](const Json&) { Refresh(); }});
}

static bool IsSame(const JsonChatDataList& a, const JsonChatDataList& b) {
    auto parts = [](const JsonChatDataList& m) {
        return std::tuple(m.create_time, m.message_id, m.sub_type, m.content, m.extend,
                          m.master ? std::string(m.master->user_id) : "");
    };
    // Without an id two messages are never the same, so two equal ones both count.
    return !a.message_id.empty() && parts(a) == parts(b);
}

void MyMessageController::NewsFeed(int event_type, const Shared<JsonChatDataList>& message) {
    // Only the last message is remembered: of A, A the second is dropped, but in A, B, A the last
    // one counts again.
    if (lastNews_ && IsSame(*lastNews_, *message))
        return;
    lastNews_ = message;
    auto row = Create<JsonMessageMineList>();
    row->type = event_type;
    row->sub_type = message->sub_type;
    row->content = message->content;
    row->content_format = message->content_format;
    row->content_params = message->content_params;
    row->create_time = message->create_time;
    row->isfrom = message->isfrom;
    row->icon_url = "";
    row->title = message->title;
    row->user_id = "0";
    // Notices go straight to the model, where those of one kind share a row, so their user_id of 0
    // finds nobody. So does a message without a writer, as there is nobody to look for.
    if (MyMessageDataModel::TabOf(event_type) != MessagePageType::Messages || !message->master)
        return mDataModel->UpdateMessData_NewsFeed(row);
    // Whatever event_type said, the writer is first looked for among the friends. OnWritten
    // settles what happens if they aren't there.
    row->type = int(MessageMineType::HaoYou);
    row->icon_url = message->master->avatar;
    row->title = message->master->nickname;
    row->user_id = message->master->user_id;
    OnWritten(row);
}

void MyMessageController::NewsInChat(const Shared<JsonChatDataList>& message) {
    constexpr int kind = int(MessageMineType::HaoYou);
    if (auto row = mDataModel->Find(kind, message->master->user_id)) {
        // Goes the usual way, so a message pushed twice is dropped here as well. The model updates
        // a known row in place, so `row` is still the one in the list when it is read.
        NewsFeed(kind, message);
        mDataModel->Read(row);
    }
}

// Friends have a row each, all others share one. Who writes says nothing of that, and the server alone knows whose row
// a first message makes.
void MyMessageController::OnWritten(const Row& row) {
    if (mDataModel->Find(row->type, row->user_id))
        return mDataModel->UpdateMessData_NewsFeed(row);
    // Comes before Refresh: pages still on their way were asked for before this message and have
    // to be thrown away, while those Refresh asks for count.
    mDataModel->Outdate();
    Refresh();
}

// Whoever isn't followed any more is among the strangers.
void MyMessageController::OnFollowed(const std::string& whom, const int& follow) {
    auto row = mDataModel->Find(int(MessageMineType::HaoYou), whom);
    // Their row goes at once. Nothing is added for somebody newly followed, since Refresh brings
    // what the server has.
    if (row && !MakingFriendProxy::IsFollowed(follow))
        mDataModel->UpdateMessData_Delete(row);
    Refresh();
}

void MyMessageController::NewsFeed(const Row& row, int op) {
    // The row already carries its new state: for Pinned its `sort` says whether it goes to the top
    // or is let go. Any other number, such as 2, does nothing.
    switch (op) {
    case Updated: return mDataModel->UpdateMessData(row);
    case Pinned: return mDataModel->UpdateMessData_Top(row);
    case Deleted: return mDataModel->UpdateMessData_Delete(row);
    }
}

static Row Words(const std::string& user_id, const std::string& name, const std::string& avatar,
                 const std::string& content, int isfrom) {
    auto row = Create<JsonMessageMineList>();
    row->type = int(MessageMineType::HaoYou);
    row->sub_type = int(ChatType::normal);
    row->user_id = user_id;
    row->title = name;
    row->icon_url = avatar;
    row->content = content;
    row->isfrom = isfrom;
    // The server's time, since SetData compares it with the time the server gives for the same
    // message.
    row->create_time = MainAccountData::Instance()->ServerTime();
    return row;
}

void MyMessageController::NewsFeed(const MasterData& fan) {
    auto row = Words(fan.user_id, fan.nickname, fan.avatar, "现在我们是好友了，可以开始聊天啦", 1);
    // The server knows nothing of this row. The mark keeps SetData from removing it as gone, and
    // keeps it from counting as unread.
    row->isOnlyHere = true;
    if (!mDataModel->Find(row->type, row->user_id)) // a row with messages says more
        mDataModel->UpdateMessData_NewsFeed(row);
}

void MyMessageController::NewsFeed(const Shared<JsonChat_User>& user, const std::string& content,
                                   int isfrom) {
    OnWritten(Words(user->user_id, user->nickname, user->avatar, content, isfrom));
}

// -- Pages that make room ---------------------------------------------------------------------------------------------

void MyMessageController::EnterMessageAction(const Callback<>& openOtherClose,
                                             const Callback<>& closeOtherOpen) {
    mMessageAction.push_back({openOtherClose, closeOtherOpen});
    // The page just pushed is the one that makes room, so its own openOtherClose runs as well.
    CloseOthers();
}

void MyMessageController::BackMessageAction() {
    if (mMessageAction.empty())
        return;
    // Copied, since pop_back destroys the entry. After A and then B made room, the first way back
    // closes A once more and opens B, the second opens A.
    auto back = mMessageAction.back();
    mMessageAction.pop_back();
    CloseOthers();
    back.mCloseOtherOpen();
}

void MyMessageController::CloseOthers() {
    // Goes through a copy, because a page may enter or go back while it closes and so change the
    // list.
    for (const auto& page : std::vector(mMessageAction))
        page.mOpenOtherClose();
}
