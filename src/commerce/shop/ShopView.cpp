/*
 * Runs the shop's pages, their history and the way out. Begin clears the history, shows the first
 * page and asks for the titles, and OpenView is the path for each later turn. Rows that come from
 * ShopShelves trigger a waiting retry for the titles and, once after each Begin, perhaps an offer.
 * OnHide first restores what lay behind the shop and then sends the message that closes it.
 */
#include "commerce/shop/ShopView.h"

#include "commerce/shop/ShopController.h"
#include "commerce/shop/ShopForm.h"
#include "commerce/shop/ShopLook.h"
#include "commerce/shop/ShopProxy.h"
#include "commerce/shop/ShopShelves.h"
#include "commerce/shop/ShopTwoControl.h"
#include "config/account/MainAccountData.h"
#include "engine/input/Pointers.h"
#include "hub/HomeController.h"
#include "hub/HomeView.h"
#include "hub/activities/MainHomeActivitySub.h"
#include "inventory/events/HotEventCtr.h"
#include "room/RoomSync.h"
#include "social/centre/UIMyCenterCtr.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "util/GameTool.h"

DESCRIBE(ShopView, brask::uikit::BaseView)

PerWorld<bool> ShopView::IsFromMycenter;

void ShopView::OnCreate() {
    BaseView::OnCreate();
    form = mFrameObj->Get<VantaClient::ShopForm>();
    Watcher::On(ShopShelves::Came, {this, &ShopView::OnRows});
}

void ShopView::OnActive() {
    BaseView::OnActive();
    if (auto events = HotEventCtr::GetInstance())
        events->intoShopNumAdd();
}

void ShopView::OnDestroy() {
    // The second-level page stands inside this view, so it goes before the view does.
    ShopTwoControl::Instance()->Close();
    ShopLook::Instance()->Clear(); // the user may have another body the next time
    BaseView::OnDestroy();
}

Ref<Node> ShopView::Centre() const { return form->centre; }

// -- Its pages -------------------------------------------------------------------------------------------------------

void ShopView::Begin() {
    ShopModel::Instance()->ClearHistory();
    // Way::Back keeps the page of an earlier visit out of the history just cleared.
    OpenView(ShopViewType::Main, Way::Back);
    // Used up by the next rows that come, so there is at most one offer for each Begin.
    isActivity = true;
    form->Shelves->ShowTitle("0");
    AskTitles();
}

void ShopView::AskTitles() {
    auto refused = [this](const Json& refusal) {
        // Only a real refusal is tried again; after a null one nothing more is asked from here.
        const bool hasGivenUp = refusal.IsNull(); // no answer: the user was asked, and has given up
        if (!hasGivenUp)
            titlesAgain.Later({this, &ShopView::AskTitles});
    };
    ShopController::GetTabTypes({this, &ShopView::ShowTitle}, {this, refused});
}

// The page for sifting isn't kept for the way back.
void ShopView::OpenView(ShopViewType type, Way way) {
    auto model = ShopModel::Instance();
    ShopViewType last = std::exchange(model->curViewType, type);
    // From Main to Filter adds Main, and from Filter to Sub adds nothing, so the way back from Sub
    // leads to Main.
    if (way == Way::On && last != ShopViewType::Filter && last != type)
        model->AddHistory(last);
    if (way == Way::On && last != type)
        engine::Pointers::Forget(form->ThisNode()); // a double tap on "All" would reach goods
    if (type != ShopViewType::Sub)
        ShopTwoControl::Instance()->Close();
    // Listeners already find the new curViewType, but the form still shows the old page. They are
    // called even when the type stays the same, as the list may be another.
    turned();
    form->Show(type, way == Way::Back);
}

void ShopView::OpenFilterView(const Shared<FilterCondition>& condition) {
    OpenView(ShopViewType::Filter);
    form->OpenFilterView(condition);
}

void ShopView::ShowTitle() {
    // Ends a waiting retry, or the next rows would ask for the titles again.
    titlesAgain.End();
    form->ShowTitle();
}
void ShopView::ChangeTitle(const std::string& id) { form->ChangeTitle(id); }

void ShopView::OnHide() {
    OpenWhatIsBehind();
    SendMessage(GameCustomEvent::CLOSE_SHOP_VIEW, true); // last: it ends this view
}

void ShopView::OpenWhatIsBehind() {
    // Reset as it is read, so it holds for one way back only.
    if (std::exchange(*IsFromMycenter, false))
        return UIMyCenterCtr::GetInstance()->ComeBack();
    auto home = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(EnumUIView::HomeView).As<HomeView>();
    if (!home || RoomSync::GetInstance()->IsInRoom())
        return; // the user is in a room
    HomeTab tab = home->bottomBtnIndex;
    if (tab == HomeTab::dongtai || tab == HomeTab::xiaoxi || tab == HomeTab::my)
        return; // that page still lies behind
    HomeTab last = HomeController::GetInstance()->mLastHOmeTab;
    // The shop can't be the tab behind itself; going there would lead straight back in.
    if (last == HomeTab::shangcheng)
        last = home->behindShop;
    // The default tab is set first, then the one to return to is opened; if that is the default
    // itself, newmain takes its place.
    SendMessage(GameCustomEvent::Home_Show_Tab, HomeTab::def);
    SendMessage(GameCustomEvent::OPEN_HOME_VIEW_FIRST,
                last == HomeTab::def ? HomeTab::newmain : last);
}

// -- Offers that come up by themselves -------------------------------------------------------------------------------

void ShopView::OnRows() {
    if (titlesAgain.IsWaiting()) // a retry comes with the rows
        AskTitles();
    if (std::exchange(isActivity, false))
        OpenTimeActivity();
}

void ShopView::OpenTimeActivity() {
    // If both bounds count, 7, 8 and 9 end it here, so a third of visits get no offer. The others
    // are split evenly between the hot events and the timed offer.
    if (GameTool::GetRandomInt(1, 9) > 6)
        return;
    if (GameTool::GetRandomInt(1, 2) == 2) {
        constexpr int EyelessBoxFirstVerticalView = 0;
        return SendMessage(GameCustomEvent::Open_HotEventView, EyelessBoxFirstVerticalView);
    }
    const auto& offers = ShopModel::Instance()->_Activity;
    if (offers.empty())
        return;
    if (!offers[0]->activity_edate.empty())
        return ShowTimeActivity();
    // Without an end date the offer can't be timed, so the tab is asked for first. The answer's
    // list goes unused: ShowTimeActivity reads _Activity afresh, and checks again that it isn't
    // empty.
    ShopProxy::GetShopTab("0",
                          {this, [this](const List<Shared<GoodsType>>&) { ShowTimeActivity(); }});
}

void ShopView::ShowTimeActivity() {
    const auto& offers = ShopModel::Instance()->_Activity;
    if (offers.empty())
        return;
    // Seconds by the server's clock, not the device's: an end at 1000 with the server at 940
    // leaves 60. At zero or less nothing opens.
    std::chrono::seconds left(engine::ToInt(offers[0]->activity_edate) -
                              MainAccountData::Instance()->ServerTime());
    if (left.count() > 0)
        SendMessage(
            GameCustomEvent::Open_TimeActivityView,
            OfferOpening{.left = left, .offer = offers[0]->activity_extend, .isUnasked = true});
}
