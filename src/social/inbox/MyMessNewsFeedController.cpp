/*
 * Shows banners for incoming news, leaving out friends who are muted. NewsFeed checks the writer's
 * row in the inbox; if there is none, the message waits in unsure_ until AskWhoIsMuted has the
 * server's page. What passes goes to Show, which puts invitations off while a scene loads, drops
 * all but Guide news during the newbie guide, and otherwise opens the view and hands the news
 * over. Init must run first, as it sets instance and binds the messages that open and close the
 * view.
 */
#include "social/inbox/MyMessNewsFeedController.h"

#include "chat/messages/JsonChatDataList.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "scene/LoadController.h"
#include "scene/RefreshSceneController.h"
#include "social/inbox/MyMessNewsFeedView.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/MyMessageDataModel.h"
#include "social/inbox/MyMessageProxy.h"
#include "social/messages/MyMessHaoYouController.h"
#include "tasks/Deeds.h"
#include "tasks/NewbieGuideController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(MyMessNewsFeedController, brask::uikit::BaseController)
DESCRIBE(MyMessNewsFeedDataModel, brask::uikit::BaseModel)
DESCRIBE(MyMessNewsFeedProxy, brask::uikit::BaseProxy)
DESCRIBE(JsonPusSceneYaoQing, Record, FIELDS(room_id, room_id_origin, room_name, room_icon))

using brask::uikit::UIManager;

Shared<JsonPusSceneYaoQing> JsonPusSceneYaoQing::In(const JsonChatDataList& message) {
    // Text that isn't JSON, or doesn't yield a record, gives an empty record, so callers needn't
    // test for null.
    auto json = Json::Parse(message.extend);
    auto room = json ? engine::FromJson<JsonPusSceneYaoQing>(*json) : nullptr;
    return room ? room : Create<JsonPusSceneYaoQing>();
}

void MyMessNewsFeedController::Init() {
    using Me = MyMessNewsFeedController;
    BaseController::Init();
    instance = this;
    BindMsg(GameCustomEvent::OPEN_MyMessNewsFeed_VIEW, {this, &Me::OnOpenView});
    BindMsg(GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW, {this, &Me::OnCloseView});
    Watcher::On(RefreshSceneController::Refreshscene_sceneloadok, {this, &Me::OnCloseView});
    Watcher::On(MessageTypes::FirebaseNotifyData, {this, &Me::FirebaseNotifyDataFun});
}

void MyMessNewsFeedController::OnOpenView() {
    if (!mView)
        mView =
            UIManager::Inst()->PushView(EnumUIView::MyMessNewsFeedView).As<MyMessNewsFeedView>();
}
void MyMessNewsFeedController::OnCloseView() { UIManager::Close(mView); }

void MyMessNewsFeedController::NewsFeed(const Shared<JsonChatDataList>& news) {
    auto inbox = MyMessageController::GetInstance();
    // Muting is looked up only for Friend news with a master; without an inbox controller, news
    // goes straight to Show.
    if (!inbox || !news->master || news->event_type != Friend)
        return Show(news);
    auto row = inbox->mDataModel->Find(int(MessageMineType::HaoYou), news->master->user_id);
    if (!row) {
        unsure_.push_back(news);
        return AskWhoIsMuted();
    }
    if (row->nodisturb != 1)
        Show(news);
}

// Before the inbox is opened it has few rows or none. Whoever has just written stands on the server's first page.
void MyMessNewsFeedController::AskWhoIsMuted() {
    auto tell = [this](const Shared<JsonMessageMineData>& page) {
        auto chat = MyMessHaoYouController::GetInstance();
        // The first answer settles all that has gathered, also what came after the question. The
        // exchange empties unsure_, so a later answer doesn't show the same news again.
        for (const auto& news : std::exchange(unsure_, {})) {
            const std::string author = news->master->user_id;
            // A writer who isn't on the page counts as not muted.
            const bool isMuted = std::ranges::any_of(page->list, [&](const auto& row) {
                return row && row->type == int(MessageMineType::HaoYou) && row->user_id == author &&
                       row->nodisturb == 1;
            });
            if (!isMuted && !(chat && chat->IsChattingWith(author))) // the chat may be open by now
                Show(news);
        }
    };
    MyMessageProxy::GetMyMessageMine(muted_, MyMessageDataModel::PageSize,
                                     MessagePageType::Messages, {this, tell});
}

void MyMessNewsFeedController::Show(const Shared<JsonChatDataList>& news) {
    auto loading = LoadController::GetInstance();
    const bool isOnTheWay = (loading && loading->IsOpen()) || IsShowView(EnumUIView::LoadJumpView);
    if (isOnTheWay && NewsBanner::Invites(*news)) { // invitations wait until the user has arrived
        // Show starts over each time, so the invitation keeps waiting while loading lasts, and the
        // guide is checked only after that.
        engine::CallLater(this, 1, {this, [=, this] { Show(news); }});
        return;
    }
    // During the guide, news other than Guide is dropped, not kept for later.
    auto guide = NewbieGuideController::GetInstance();
    if (guide && guide->NewGuideIsUse(GuideType::NewbieGuide) && news->event_type != Guide)
        return;
    // OnOpenView pushes a view only if mView is empty, so a hidden one must be closed first.
    if (mView && !mView->IsShow()) // hidden with all other pages: opens anew
        OnCloseView();
    OnOpenView();
    if (mView)
        mView->NewsFeed(news);
    bool isFollower =
        news->event_type == News && news->sub_type == int(MyMessNewsFeedType::GuanZhu);
    if (isFollower)
        Deeds::Tell(TaskFunID::FollowByOther);
}
