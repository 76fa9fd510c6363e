// News of the world, and what one may take from them.
#include "config/language/MultipleLanguageManager.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/ui/Label.h"
#include "hub/HomeTab.h"
#include "net/http/SharedCall.h"
#include "proto/records/RewardData.h"
#include "proto/records/RoomData.h"
#include "room/RoomDoors.h"
#include "scene/RoomSceneController.h"
#include "social/feed/DongTaiNewController.h"
#include "social/inbox/JsonMessageMineData.h"
#include "social/inbox/MyMessNewsFeedController.h"
#include "social/notices/MyMessNotices.h"
#include "social/notices/NoticeList.h"
#include "social/posts/DongTaiController.h"
#include "ui/dialogs/UniversalHnit.h"

DESCRIBE(MyMessGongNengDataModel, NoticesDataModel)
DESCRIBE(MyMessGongNengProxy, NoticesProxy)
DESCRIBE(MyMessGongNengView, NoticesView)
DESCRIBE(MyMessGongNengController, NoticesController)

// -- The list -----------------------------------------------------------------------------------------------

void MyMessGongNengDataModel::SetGuanFangType(int type) {
    // The close goes out while mType still holds the old kind, because OnClosed reads it through
    // Kind() to say which list was read. With the assignment first, the new kind would be reported
    // instead. Choosing the same kind again closes nothing.
    if (type != mType)
        SendMessage(GameCustomEvent::CLOSE_MyMessGongNeng_VIEW); // tells the server what was read
    mType = type;
}

// One path serves the different kinds; ListOf adds the kind to the form as "type".
MyMessGongNengProxy::MyMessGongNengProxy()
    : NoticesProxy(PROTOCOLS::message_messageSystemList, "message_list") {}

void MyMessGongNengController::Init() {
    NoticesController::Init();
    instance = this;
    Bind(EnumUIView::MyMessGongNengView, GameCustomEvent::OPEN_MyMessGongNeng_VIEW,
         GameCustomEvent::CLOSE_MyMessGongNeng_VIEW, EnumGameModel::MyMessGongNengDataModel,
         EnumgGameProxy::MyMessGongNengProxy);
}
// The kind is read from the model at each call, so a reply that comes late sees the kind of that
// moment. Whoever needs the kind of the tap has to keep it, as Take does.
int MyMessGongNengController::Kind() const {
    return mDataModel.As<MyMessGongNengDataModel>()->mType;
}

// A page without rows tells the server that this kind was read.
void MyMessGongNengController::OnClosed() {
    const Pages::List none = mProxy->PageOf(Kind(), 1, 0);
    // The message goes out only after the server has answered, and a failure is passed to Ignore.
    auto read = [this](const Json&) { SendMessage(GameCustomEvent::Home_XiaoXi_TiShi); };
    SharedCall::Ask(none.path, none.form, Callback<Json>{this, read}, &SharedCall::Ignore,
                    Asking::Quiet);
}

// -- The page -----------------------------------------------------------------------------------------------

MyMessGongNengView::MyMessGongNengView()
    : NoticesView("MyMessage/MyMessGongNeng/UIMyMessGongNeng",
                  GameCustomEvent::CLOSE_MyMessGongNeng_VIEW) {}

void MyMessGongNengView::OnCreate() {
    NoticesView::OnCreate();
    auto news = MyMessGongNengController::GetInstance();
    static const Map<int, const char*> titles{{int(MessageMineType::HuoDong), "活动通知"},
                                              {int(MessageMineType::XiTong), "系统通知"},
                                              {int(MessageMineType::GongNeng), "功能通知"}};
    // The title is set only here, so the kind must be chosen before the page is created. That is
    // also why SetGuanFangType closes a page of another kind. A kind missing from the map gets the
    // general title.
    auto title = titles.Get(news->Kind());
    ShowTranslated(mFrameObj->Find("Top/Title")->Get<engine::Label>(), title ? *title : "官方通知");
    mFrameObj->FindDeep("Take")->Get<engine::Button>()->clicked.Add(
        {news.Get(), &MyMessGongNengController::TakeAll});
    // Rows from an earlier visit may already be known, so the button is set at once and again
    // whenever OnChanged runs.
    ShowTake();
}
// Only rows that have been loaded count. One row with a reward and received 0 is enough to show
// the foot, while an empty list hides it.
void MyMessGongNengView::ShowTake() {
    auto news = MyMessGongNengController::GetInstance();
    bool waits = std::ranges::any_of(news->PagesOf(news->Kind()).rows,
                                     [](const auto& row) { return row->CanTake(); });
    mFrameObj->Find("Foot")->SetActive(waits);
}

// -- What its rows lead to ----------------------------------------------------------------------------------

void MyMessGongNengController::Open(const Shared<NoticeData>& notice) {
    // A waiting reward goes before everything else: the tap takes it, and only a later tap, with
    // received at 1, gets to where the row leads.
    if (notice->CanTake())
        return Take(notice);
    if (Kind() == int(MessageMineType::HuoDong))
        return OpenPost(notice->extend);
    constexpr int show = 1;
    // Among the system news only rows of type 1 lead to a room; a tap on others, or on a row of
    // the remaining kind without a waiting reward, does nothing.
    if (Kind() != int(MessageMineType::XiTong) || notice->type != show)
        return;
    // Text that isn't valid JSON falls back to an empty value instead of stopping here.
    std::string room = Json::Parse(notice->extend).value_or(Json())["room_id"].AsText();
    RoomDoors::Ask(
        PROTOCOLS::roomData, {{"room_id", room}},
        SharedCall::Read<RoomData>("room_data", {this, &MyMessGongNengController::OpenRoom}));
}
void MyMessGongNengController::OpenRoom(const Shared<RoomData>& room) {
    // This runs from the reply, so the list stays open while the room is being asked for.
    OnCloseView();
    RoomSceneController::GetInstance()->ToSceneByRoomData(room, 0);
}

// The same field may lead to a room instead of a post. If OpenRoomOf says it has dealt with it, no
// post is asked for.
void MyMessGongNengController::OpenPost(const std::string& extend) {
    if (MyMessNewsFeedController::OpenRoomOf(extend))
        return;
    auto open = [this](const Json& reply) {
        // A reply without a "circle" object means the post is gone. The check comes before
        // anything is closed, so the user stays where they were.
        if (!reply["circle"].IsObject())
            return Toast("该动态已不存在");
        // Both lists that could cover the post are closed first, then the tab and its view are
        // opened, and the jump comes last, when its target has been called up.
        SendMessage(GameCustomEvent::CLOSE_MyMessHuDong_VIEW);
        OnCloseView();
        SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::dongtai);
        SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
        DongTaiController::GetInstance()->JumpToDongTai(reply["circle"]);
    };
    DongTaiNewController::AskSpecial(extend, {this, open});
}

// -- Rewards ------------------------------------------------------------------------------------------------

void MyMessGongNengController::Take(const Shared<NoticeData>& notice) {
    // The kind and the id are kept instead of the row, since by the time of the reply the rows may
    // be other objects and the page may show another kind. Setting received to 1 makes CanTake
    // false, which stops a second take from the same row.
    auto taken = [this, kind = Kind(), id = notice->message_id](const Json&) {
        for (const auto& row : PagesOf(kind).rows) // the list may have come anew
            if (row->message_id == id)
                row->received = 1;
        ShowAgain();
    };
    SharedCall::Ask(PROTOCOLS::message_messageRewardReceiveSingle,
                    {{"message_id", notice->message_id}}, Callback<Json>{this, taken},
                    {this, &MyMessGongNengController::OnRefused});
}
void MyMessGongNengController::TakeAll() {
    SharedCall::Ask(PROTOCOLS::message_messageRewardReceiveBatch, {},
                    Callback<Json>{this, &MyMessGongNengController::OnTaken},
                    {this, &MyMessGongNengController::OnRefused});
}

// The rows marked are those of the kind that brings rewards, whichever kind the page shows now.
// Rows without a reward are marked too, which changes nothing for CanTake.
void MyMessGongNengController::OnTaken(const Json& reply) {
    for (const auto& notice : PagesOf(int(MessageMineType::GongNeng)).rows)
        notice->received = 1;
    ShowAgain();
    auto reward = Create<RewardData>();
    reward->reward_jb = reply["ajb"].AsInt();
    reward->reward_zs = reply["azs"].AsInt();
    // The reward window opens only if something was given.
    if (reward->IsNotEmpty())
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward, reward, Callback<>());
}
// After a refusal the page is fetched again, so that rows the server sees differently are brought
// up to date.
void MyMessGongNengController::OnRefused(const Json& refusal) {
    SharedCall::SayRefused(refusal);
    RenewPage();
}
void MyMessGongNengController::ShowAgain() {
    // A reply may come after the page was closed, so the view is checked. The known rows are
    // redrawn first and the button after them, which shows the result without waiting for the
    // renewed page.
    if (mView)
        mView->Frame()->GetBelow<NoticeList>(Inactive::Include)->ShowAgain();
    OnChanged();
    RenewPage(); // one may have come since the tap, and a list that is on its way is from before it
}
void MyMessGongNengController::OnChanged() {
    if (mView)
        mView.As<MyMessGongNengView>()->ShowTake();
}
