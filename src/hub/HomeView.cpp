/*
 * Keeps one tab of the hub's bar chosen and sends the messages that close the old tab's page and
 * open the new one's. A tap and a Home_Change_Tab message both go through BottomBtnClick, which
 * may wait for the inbox, and then BottomBtnClickCall, which closes, records, marks and opens in
 * that order. Home_Show_Tab takes a shorter path that closes the old page and marks the button but
 * opens nothing. They share bottomBtnIndex, which must still name the old tab when
 * CloseBottomOther is called.
 */
#include "hub/HomeView.h"

#include "config/GameDefine.h"
#include "core/events/MessageTypes.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "hub/HomeController.h"
#include "platform/PalluPlatformSDK.h"
#include "social/feed/CircleData.h"
#include "social/inbox/MyMessageController.h"
#include "social/inbox/Unread.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"

DESCRIBE(HomeView, brask::uikit::BaseView)

using brask::uikit::Emvc;

namespace {

// Ties a tab to the name of its button node and to the message that opens its page.
struct Tab {
    HomeTab tab;
    const char* button;
    GameCustomEvent opens;
};

// Open reads `opens` just for newmain, home, shangcheng and my. The other three have cases of
// their own there, so a different message here doesn't change what they open.
constexpr Tab tabs[] = {
    {HomeTab::newmain, "huichengBtn", GameCustomEvent::OPEN_NEW_MAIN},
    {HomeTab::home, "homeBtn", GameCustomEvent::OPEN_MAIN_VIEW},
    {HomeTab::dongtai, "dongtaiBtn", GameCustomEvent::OPEN_DONGTAI_VIEW},
    {HomeTab::shangcheng, "shangchengBtn", GameCustomEvent::OPEN_SHOP_VIEW},
    {HomeTab::xiaoxi, "xiaoxiBtn", GameCustomEvent::OPEN_MyMessage_VIEW},
    {HomeTab::buildcenter, "ugcBtn", GameCustomEvent::OPEN_GUCCREATE_VIEW},
    {HomeTab::my, "myBtn", GameCustomEvent::OPEN_MYCENTER_VIEW},
};

// The result points into the static table, so it stays valid. It is null for a tab without a row,
// which is `def`.
const Tab* About(HomeTab wanted) {
    auto found = std::ranges::find(tabs, wanted, &Tab::tab);
    return found == std::end(tabs) ? nullptr : found;
}

} // namespace

// -- The view ---------------------------------------------------------------------------------------------

void HomeView::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    ViewCfgData().mPrefabPath = GameDefine::ISUSERNEWMAIN ? "UIHome11" : "UIHome";
    // With `def` chosen, the first tap on a tab counts as a change, and CloseBottomOther finds
    // nothing to close.
    bottomBtnIndex = HomeTab::def;
}

Ref<Node> HomeView::ButtonOf(HomeTab tab) const {
    const Tab* found = About(tab);
    return found ? Frame()->FindDeep(found->button) : Ref<Node>();
}

void HomeView::OnCreate() {
    BaseView::OnCreate();
    for (const Tab& tab : tabs)
        ButtonOf(tab.tab)->Get<engine::Button>()->clicked.Add(
            {this, [this, tab = tab.tab] { BottomBtnClick(tab); }});
    // ShowNoread writes to both nodes, so they must be found before its first call below.
    xiaoxi_tishiImg = ButtonOf(HomeTab::xiaoxi)->FindDeep("tishiImg");
    xiaoxi_tishiImg_tishiText = xiaoxi_tishiImg->FindDeep("tishiText")->Get<engine::Label>();
    ShowNoread(0, 0); // until the inbox has asked
    ShowBottomBtn({});
}

void HomeView::OnInit() {
    BindMsg(GameCustomEvent::Home_Change_Tab, {this, &HomeView::ChangeTab});
    BindMsg(GameCustomEvent::Home_Show_Tab, {this, &HomeView::ShowTab});
    BindMsg(GameCustomEvent::Home_Show_Last, {this, &HomeView::SetLast});
}

void HomeView::OnActive() {
    // Registered before the message goes out, so that an update it sets off at once still reaches
    // the badge.
    Watcher::On(MessageTypes::MessageNoreadUpdate, {this, &HomeView::ShowNoread});
    SendMessage(GameCustomEvent::Home_XiaoXi_TiShi);
    SetLast();
}

void HomeView::OnDeactive() {
    Watcher::Off(MessageTypes::MessageNoreadUpdate, {this, &HomeView::ShowNoread});
}

void HomeView::ShowHomeView(bool show) {
    show ? away_.Show() : away_.HideTabs();
    if (show)
        SetLast();
}

// ToFront is sent even when there is no parent holder to move.
void HomeView::SetLast() {
    if (ParentHolder())
        ParentHolder()->SetLastSibling();
    Watcher::Dispatch(ToFront);
}

// -- Choosing a tab -----------------------------------------------------------------------------------------

void HomeView::BottomBtnClick(HomeTab index) {
    if (index == bottomBtnIndex)
        return;
    auto inbox = MyMessageController::GetInstance();
    if (index != HomeTab::xiaoxi || !inbox)
        return BottomBtnClickCall(index);
    // The old tab stays chosen until this callback runs. If home was chosen at the tap and the
    // user then goes to my, bottomBtnIndex no longer equals `chosen` and the reply is dropped.
    // After two quick taps on xiaoxi the first reply changes the tab and the second is dropped the
    // same way.
    inbox->RefreshNextPage(
        1, 0, 12, MessagePageType::Messages,
        {this, [this, chosen = bottomBtnIndex](const Shared<JsonMessageMineData>&) {
             if (bottomBtnIndex == chosen) // no other tab was tapped meanwhile
                 BottomBtnClickCall(HomeTab::xiaoxi);
         }});
}

void HomeView::BottomBtnClickCall(HomeTab index) {
    // Goes before the exchange, because it needs the tab that is being left.
    CloseBottomOther(bottomBtnIndex);
    HomeTab last = std::exchange(bottomBtnIndex, index);
    ShowBottomBtn(ButtonOf(index));
    HomeController::GetInstance()->mLastHOmeTab = index;
    // Going from home to the shop leaves home in behindShop; changes to other tabs don't touch it.
    if (index == HomeTab::shangcheng)
        behindShop = last;
    Open(index, last);
    if (index != HomeTab::buildcenter && index != HomeTab::my && index != HomeTab::shangcheng)
        SetLast(); // only these pages cover the tabs
}

void HomeView::Open(HomeTab tab, HomeTab last) {
    switch (tab) {
    case HomeTab::dongtai:
        SendMessage(GameCustomEvent::ON_VALENTINE_OPEN);
        return SendMessage(GameCustomEvent::OPEN_DONGTAI_VIEW, DongTaiType::Find);
    case HomeTab::xiaoxi:
        PalluPlatformSDK::GetInstance()->MainClickDot("首页-消息首页面");
        SendMessage(GameCustomEvent::OPEN_MyMessage_VIEW);
        return SendMessage(GameCustomEvent::ENTER_Message_View);
    case HomeTab::buildcenter:
        // `last` matters to this tab alone. When no tab was chosen before, home stands in for it.
        return HomeController::GetInstance()->OpenUgc(last == HomeTab::def ? HomeTab::home : last);
    // Needs a tab with a row in the table. The buttons are made from that table, and ChangeTab
    // tests About before it passes a tab on.
    default: SendMessage(About(tab)->opens);
    }
}

void HomeView::CloseBottomOther(HomeTab current) {
    auto views = Emvc::Inst()->ViewMgr();
    switch (current) {
    case HomeTab::newmain: return SendMessage(GameCustomEvent::CLOSE_NEW_MAIN, false);
    // MainController::CloseMainUi reads the false as isDestroy, so the page is hidden and kept for
    // the next visit.
    case HomeTab::home: return SendMessage(GameCustomEvent::CLOSE_MAIN_VIEW, false);
    case HomeTab::dongtai: return SendMessage(GameCustomEvent::CLOSE_DONGTAI_VIEW);
    case HomeTab::shangcheng:
        // The shop is hidden directly, without a message, and only if its view exists.
        if (auto shop = views->GetView(EnumUIView::ShopView))
            shop->Hide();
        return;
    case HomeTab::xiaoxi:
        if (views->CheckViewExist(EnumUIView::MyMessageView))
            SendMessage(GameCustomEvent::CLOSE_MyMessage_VIEW);
        return;
    case HomeTab::buildcenter: return SendMessage(GameCustomEvent::CLOSE_GUCCREATE_VIEW);
    case HomeTab::my: return SendMessage(GameCustomEvent::CLOSE_MYCENTER_VIEW, false);
    case HomeTab::def: return;
    }
}

void HomeView::ChangeTab(const Any& tab) {
    SetLast();
    // About turns away `def`, for which Open would have no message to send.
    if (auto index = tab.As<HomeTab>(); About(index))
        BottomBtnClick(index);
}

// Unlike ChangeTab this accepts `def`: the old page closes and, as ButtonOf then gives nothing, no
// button is marked. It leaves mLastHOmeTab and behindShop as they were.
void HomeView::ShowTab(const Any& tab) {
    SetLast();
    auto index = tab.As<HomeTab>();
    if (index == bottomBtnIndex)
        return;
    CloseBottomOther(bottomBtnIndex);
    bottomBtnIndex = index;
    ShowBottomBtn(ButtonOf(index));
}

// -- How the tabs look: the first child of a button while it is chosen, else the second --------------------------

void HomeView::ShowBottomBtn(const Ref<Node>& button) {
    // All buttons go back to their normal look first, so an empty `button` means that none is
    // marked.
    for (const Tab& tab : tabs) {
        auto each = ButtonOf(tab.tab);
        auto selected = each->Child(0), normal = each->Child(1);
        // A shrinking icon left running from an earlier tap would at its end show the selected
        // look on a tab that is no longer chosen. Stopped halfway, it keeps an odd size, hence the
        // scale below.
        engine::KillTweens(normal);
        normal->SetLocalScale({1, 1, 1});
        selected->SetActive(false);
        normal->SetActive(true);
    }
    if (button)
        TweenImage(button->Child(1), button->Child(0));
}

// The normal icon jumps to 1.3 times its size and shrinks to nothing in 0.2 seconds. Only then
// does the selected one appear, fading in over 0.5 seconds.
void HomeView::TweenImage(const Ref<Node>& normal, const Ref<Node>& selected) {
    auto show = [normal, selected] {
        normal->SetActive(false);
        // Full size again while hidden, or the icon would still be shrunk when it is next shown.
        normal->SetLocalScale({1, 1, 1});
        selected->SetActive(true);
        auto group = selected->GetOrAdd<engine::CanvasGroup>();
        group->SetAlpha(0);
        group->FadeTo(1, 0.5f);
    };
    normal->SetLocalScale({1.3f, 1.3f, 1.3f});
    engine::ScaleTo(normal, {0, 0, 1}, 0.2f).OnComplete({normal, show});
}

// -- The badge: how many messages are unread -------------------------------------------------------------------

void HomeView::ShowNoread(const int& messages, const int& notifications) {
    xiaoxi_tishiImg->SetActive(messages + notifications != 0);
    xiaoxi_tishiImg_tishiText->SetText(Unread::Text(messages + notifications));
}
