// The tour through the lists behind the inbox's rows: who follows, came by, wrote or did something with a post, and
// what the world has to give.
#include "config/account/MainAccountData.h"
#include "engine/web/WebRequest.h"
#include "net/http/PROTOCOLS.h"
#include "social/homepage/FriendsHomePageController.h"
#include "social/inbox/JsonMessageMineData.h"
#include "social/messages/ChatController.h"
#include "social/messages/ChatDataModel.h"
#include "social/notices/MyMessNotices.h"
#include "tour/Tour.h"
#include "tour/TourSignIn.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"

// Takes the name of the node inside the view, such as UIMyMessFenSi. The picture waits until no
// "more(Clone)" is left and things have had time to settle.
static void Open(Tour& tour, GameCustomEvent opens, const char* page, const char* picture) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(opens);
    tour.Arrive(page);
    tour.Vanish("more(Clone)");
    tour.Wait(1.5);
    tour.Picture(picture);
}
// The view has the page's name without its first two letters: UIMyMessFenSi gives
// UGUI/UILayerPop/MyMessFenSiView/UIMyMessFenSi/. A page whose name doesn't begin with UI would
// get a wrong path.
static std::string PathOf(const std::string& page) {
    return "UGUI/UILayerPop/" + page.substr(2) + "View/" + page + "/";
}
// The tour's time runs faster than that of the server, which then seems to be gone for a moment.
static void WaitForLink(Tour& tour) { tour.Vanish("UIReconnect"); }
// The part is looked up below the row, so "Texts" taps the words and not the whole card.
static void TapRow(Tour& tour, const std::string& page, const char* part) {
    WaitForLink(tour);
    tour.Tap(PathOf(page) + "List/List/Viewport/Content/item(Clone)/Card/Row/" + part);
}
static void Back(Tour& tour, const std::string& page) {
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(
        GameCustomEvent::CLOSE_MyMessNewsFeed_VIEW); // a banner may lie over the way back
    tour.Wait(0.1);
    // After the banner is closed, since the sign of a lost link may lie over the button as well.
    WaitForLink(tour);
    tour.Tap(PathOf(page) + "Top/Back");
    tour.Until([=] { return !Node::FindInWorld(page); }, page + " doesn't close");
}
// One view shows three kinds of news. The model has to know the kind before the event opens the
// view.
static void OpenNews(Tour& tour, MessageMineType kind, const char* picture) {
    brask::uikit::Emvc::Inst()
        ->ModelMgr()
        ->GetModel(EnumGameModel::MyMessGongNengDataModel)
        .As<MyMessGongNengDataModel>()
        ->SetGuanFangType(int(kind));
    Open(tour, GameCustomEvent::OPEN_MyMessGongNeng_VIEW, "UIMyMessGongNeng", picture);
}

void TourNotices(Tour& tour) {
    SignInAsJuno(tour);
    tour.Wait(1);
    Open(tour, GameCustomEvent::OPEN_MyMessFenSi_VIEW, "UIMyMessFenSi", "followers");
    tour.Tap("NotYet");
    tour.Picture("followed-back");
    tour.Tap("GuanZhuBtn");
    tour.Picture("following");
    Back(tour, "UIMyMessFenSi");

    Open(tour, GameCustomEvent::OPEN_MyMessLaiFang_VIEW, "UIMyMessLaiFang", "visitors");
    TapRow(tour, "UIMyMessLaiFang", "Texts");
    tour.Wait(2);
    tour.Picture("their-page");
    // Their page lies over the visitors, whose way back can't be tapped until it is closed.
    FriendsHomePageController::GetInstance()->ClosePageUI();
    tour.Wait(0.5);
    Back(tour, "UIMyMessLaiFang");
    Open(tour, GameCustomEvent::OPEN_MyMessHuDong_VIEW, "UIMyMessHuDong", "likes");
    // Asks the server to refuse the next request for a post, once. The answer is waited for, so
    // that the trouble is there before the row is tapped.
    engine::WebRequest::Make("POST",
                             engine::Replace(*PROTOCOLS::URL, "/api/", "/trouble/") +
                                 PROTOCOLS::circlePostSpecial,
                             "refuse=404&times=1", "application/x-www-form-urlencoded")
        ->SendAndWait();
    TapRow(tour, "UIMyMessHuDong", "Texts");
    tour.Picture("post-gone");
    // The refusal is used up by the first tap, so the same row now leads to its post.
    TapRow(tour, "UIMyMessHuDong", "Texts");
    tour.Arrive("dongtaidetailNode");
    tour.Picture("the-post");
    tour.Tap("UGUI/UGUIRoot/DongTainewView/UIDongTainew/dongtaidetailNode/Top/Back");
    tour.Tap("homeBtn");

    OpenNews(tour, MessageMineType::GongNeng, "rewards");
    // Copied before the tap, to compare with afterwards. How much a reward brings isn't known
    // here, so any gain will do.
    int coins = MainAccountData::Instance()->userBase->jb;
    tour.Tap("Take");
    tour.Wait(2);
    tour.Picture("taken");
    tour.Expect(MainAccountData::Instance()->userBase->jb > coins, "no coins came");
    // The window with the reward lies on a layer of its own over the list, and has to go before
    // the ticks can be seen and the way back be tapped.
    tour.Tap("UGUI/UILayerSys/CommonGetView/UICommonGet/Background/Close");
    tour.Picture("ticks");
    Back(tour, "UIMyMessGongNeng");
    OpenNews(tour, MessageMineType::XiTong, "system");
    Back(tour, "UIMyMessGongNeng");
    OpenNews(tour, MessageMineType::HuoDong, "events");
    Back(tour, "UIMyMessGongNeng");

    Open(tour, GameCustomEvent::OPEN_MyMessMoShengRen_VIEW, "UIMyMessMoShengRen", "strangers");
    TapRow(tour, "UIMyMessMoShengRen", "Texts");
    tour.Arrive("UIMyMessHaoYou");
    tour.Picture("chat");

    auto chats = ChatController::GetInstance()->mDataModel;
    // Noted while the chat is open, as it is needed to open the same chat again after closing it.
    const std::string stranger = chats->GetOriginUserId(ChatDataModel::Private);
    SendMessage(GameCustomEvent::CLOSE_MyMessHaoYou_VIEW);
    // The chat has to be set before the event, which itself only says that one comes from the
    // page.
    chats->SetChatData(stranger, ChatDataModel::FromStrangers, ChatDataModel::Private);
    SendMessage(GameCustomEvent::OPEN_MyMessMoShengRenChat_VIEW,
                Create<MyMessChatType>(MyMessChatType::FromPage));
    tour.Arrive("UIMyMessHaoYou");
    // Closes the list alone. The chat that was opened from it has to go along without an event of
    // its own.
    SendMessage(GameCustomEvent::CLOSE_MyMessMoShengRen_VIEW);
    tour.Wait(0.2);
    tour.Expect(!Node::FindInWorld("UIMyMessHaoYou"), "the chat outlives its list");
}
