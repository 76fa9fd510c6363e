/*
 * Sets up three lists behind the inbox: followers with the people one follows, visitors, and what
 * others did with one's posts. Each has its own data model, proxy, view and controller, and the
 * controller's Init ties them together with the messages that open and close the page. The work
 * they share is left to the Notices base classes. Visitors and posts add only their path, list
 * name, layout and messages. The followers' list also has a second kind, a count on its button and
 * its own way to read a row.
 */
#include "social/notices/MyMessNotices.h"

#include "config/language/MultipleLanguageManager.h"
#include "engine/ui/Label.h"
#include "net/http/SharedCall.h"

DESCRIBE(MyMessFenSiDataModel, NoticesDataModel)
DESCRIBE(MyMessFenSiProxy, NoticesProxy)
DESCRIBE(MyMessFenSiView, NoticesView)
DESCRIBE(MyMessFenSiController, NoticesController)
DESCRIBE(MyMessLaiFangDataModel, NoticesDataModel)
DESCRIBE(MyMessLaiFangProxy, NoticesProxy)
DESCRIBE(MyMessLaiFangView, NoticesView)
DESCRIBE(MyMessLaiFangController, NoticesController)
DESCRIBE(MyMessHuDongDataModel, NoticesDataModel)
DESCRIBE(MyMessHuDongProxy, NoticesProxy)
DESCRIBE(MyMessHuDongView, NoticesView)
DESCRIBE(MyMessHuDongController, NoticesController)

// -- Who follows the user, and whom they follow -------------------------------------------------------------

MyMessFenSiProxy::MyMessFenSiProxy()
    : NoticesProxy(PROTOCOLS::message_messageFansList, "fans_list") {}
MyMessFenSiView::MyMessFenSiView()
    : NoticesView("MyMessage/MyMessFenSi/UIMyMessFenSi", GameCustomEvent::CLOSE_MyMessFenSi_VIEW) {}

// ShowCount finds its model by the name bound here, so the binding has to be in place before the
// page is created.
void MyMessFenSiController::Init() {
    NoticesController::Init();
    Bind(EnumUIView::MyMessFenSiView, GameCustomEvent::OPEN_MyMessFenSi_VIEW,
         GameCustomEvent::CLOSE_MyMessFenSi_VIEW, EnumGameModel::MyMessFenSiDataModel,
         EnumgGameProxy::MyMessFenSiProxy);
}
// The count follows each change of the list, but only while there is a page to show it on.
void MyMessFenSiController::OnChanged() {
    if (mView)
        mView.As<MyMessFenSiView>()->ShowCount();
}

void MyMessFenSiView::OnCreate() {
    NoticesView::OnCreate();
    // The total known from before is shown until a new answer comes.
    ShowCount();
}
void MyMessFenSiView::ShowCount() {
    auto model = GetModel(EnumGameModel::MyMessFenSiDataModel).As<MyMessFenSiDataModel>();
    // The total also counts followers who haven't been loaded: with 20 rows here out of 57 the
    // label says 57. It is the followers' total even while the other kind is shown. At 0 the label
    // goes without a number.
    const int count = model->pages[MyMessFenSiDataModel::Followers].total;
    ShowTranslated(mFrameObj->FindDeep("FenSiBtn")->GetBelow<engine::Label>(Inactive::Include),
                   count > 0 ? "我的粉丝({0})" : "我的粉丝", {ToText(count)});
}

// The two kinds come from different paths and under different names in the reply. Every kind other
// than Followers gets the list of followed people.
Pages::List MyMessFenSiProxy::ListOf(int kind) const {
    if (kind == MyMessFenSiDataModel::Followers)
        return NoticesProxy::ListOf(kind);
    return {PROTOCOLS::friendFollowList, {}, "friend"};
}

// Those whom one follows are no notices: they stand there as people.
Shared<NoticeData> MyMessFenSiController::Read(const Json& row) const {
    // A bare person is wrapped to look like a notice: {"nickname": "A", "follow": 3} becomes
    // {"master": that whole row, "follow": 3}. The follow value is copied up because NoticeData
    // has a field of its own for it. Rows that already have a "master" pass unchanged.
    return NoticesController::Read(
        row.Has("master") ? row : Json::Object({{"master", row}, {"follow", row["follow"]}}));
}

// -- Who came by --------------------------------------------------------------------------------------------

MyMessLaiFangProxy::MyMessLaiFangProxy()
    : NoticesProxy(PROTOCOLS::message_messageVisitorList, "visitor_list") {}
MyMessLaiFangView::MyMessLaiFangView()
    : NoticesView("MyMessage/MyMessLaiFang/UIMyMessLaiFang",
                  GameCustomEvent::CLOSE_MyMessLaiFang_VIEW) {}

// The list has one kind, so the base's ListOf and Read do without an override.
void MyMessLaiFangController::Init() {
    NoticesController::Init();
    Bind(EnumUIView::MyMessLaiFangView, GameCustomEvent::OPEN_MyMessLaiFang_VIEW,
         GameCustomEvent::CLOSE_MyMessLaiFang_VIEW, EnumGameModel::MyMessLaiFangDataModel,
         EnumgGameProxy::MyMessLaiFangProxy);
}

// -- What people did with one's posts -----------------------------------------------------------------------

MyMessHuDongProxy::MyMessHuDongProxy()
    : NoticesProxy(PROTOCOLS::message_messageCircleList, "message_list") {}
MyMessHuDongView::MyMessHuDongView()
    : NoticesView("MyMessage/MyMessHuDong/UIMyMessHuDong",
                  GameCustomEvent::CLOSE_MyMessHuDong_VIEW) {}

// The close message bound here is also sent by MyMessGongNengController::OpenPost, which takes
// this page away before it jumps to a post.
void MyMessHuDongController::Init() {
    NoticesController::Init();
    Bind(EnumUIView::MyMessHuDongView, GameCustomEvent::OPEN_MyMessHuDong_VIEW,
         GameCustomEvent::CLOSE_MyMessHuDong_VIEW, EnumGameModel::MyMessHuDongDataModel,
         EnumgGameProxy::MyMessHuDongProxy);
}
