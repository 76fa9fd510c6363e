// Whatever takes the whole screen leaves the pages below as they were, and each opens again.
#include "ui/stack/HiddenPages.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "engine/web/WebRequest.h"
#include "games/singing/booth/DJFuncMono.h"
#include "hub/HomeTab.h"
#include "inventory/bag/UIBagCtr.h"
#include "scene/LoadController.h"
#include "tests/SignedIn.h"
#include "ui/dialogs/PromptController.h"
#include "ui/mvc/BaseView.h"
#include "ui/mvc/EnumUIView.h"

#include <set>

namespace {

class HiddenPagesTest : public SignedIn {
protected:
    // An empty Any means the event goes out without an argument. The wait afterwards gives pages
    // time to open or close, so callers can look at the result at once.
    static void Send(GameCustomEvent id, const Any& with = {}) {
        with ? SendMessage(id, with) : SendMessage(id);
        Run(1.5);
    }
};

} // namespace

TEST_F(HiddenPagesTest, TheBagLeavesTheRoomAsItWas) {
    Enter("moon-garden");
    Run(3);
    Send(GameCustomEvent::DJFuncView_Open);
    DJFuncMono::Instance->OnBlockClick(); // as a tap beside the panel
    Run(1);
    ASSERT_FALSE(DJFuncMono::IsOpen());
    bool called = false;
    // The tip and the gift view are both started before the bag opens, and only 0.6 seconds pass.
    // The bag therefore comes while they are still on the screen, and they have to end although it
    // interrupts them.
    PromptController::Instance()->OpenPhotoGraph("发布成功", [&] { called = true; });
    SendMessage(GameCustomEvent::OPEN_GIFT_SEND_VIEW, std::string("1002|Theo||1001|Juno||1|101"));
    Run(0.6);

    SendMessage(GameCustomEvent::OPEN_BAG_VIEW);
    AwaitNode("UIBag3");
    EXPECT_FALSE(Node::FindInWorld("UIRefreshScene"));
    Run(2);
    UIBagCtr::GetInstance()->Close();
    // Long enough for the room to return and for the tip to run out and make its callback.
    Run(7);

    EXPECT_TRUE(Node::FindInWorld("UIRefreshScene"));
    EXPECT_FALSE(DJFuncMono::IsOpen());
    // Asks what a finger in the middle of the screen would touch, since a button left behind may
    // be invisible and yet take the taps.
    auto hit = engine::Pointers::At(engine::Device::ScreenSize() / 2);
    EXPECT_FALSE(hit && hit->Name() == "Elsewhere") << "a closed panel's button covers the screen";
    EXPECT_TRUE(called) << "a tip ends by itself";
    for (const char* passing : {"UGUI/UILayerPop/PromptView", "UGUI/UILayerGuide/UIGiftSendView"})
        EXPECT_FALSE(Node::FindInWorld(passing)) << passing << " stays for good";
}

TEST_F(HiddenPagesTest, PagesOpenAgainAfterTheShopHidThem) {
    struct Page {
        GameCustomEvent opens;
        Any with;
        const char* view;
    };
    using enum GameCustomEvent;
    const Page pages[] = {
        {OPEN_UIOPTION_VIEW, {}, "UGUI/UGUIRoot/UIOptionNewView"},
        {SystemSetingView, {}, "UGUI/UILayerPop/SystemSetingView"},
        {Open_AddFriendView, std::string("1001"), "UGUI/UILayerPop/AddFriendView"},
        {OPEN_MyMessage_VIEW, {}, "UGUI/UGUIRoot/MyMessageView"}};
    // Each page is opened a second time while the shop still lies over it, so the request has to
    // bring back a page that is hidden, not one that is closed. The shop is closed at the end of
    // each round to give the next page a free screen.
    for (const Page& page : pages) {
        Send(page.opens, page.with);
        AwaitNode(page.view);
        Send(OPEN_SHOP_VIEW);
        EXPECT_FALSE(Node::FindInWorld(page.view)) << page.view;
        Send(page.opens, page.with);
        AwaitNode(page.view);
        Send(CLOSE_SHOP_VIEW, true);
    }
}

// Lists, prices and names of a page may come while another one lies over it.
TEST_F(HiddenPagesTest, WhatComesBehindAnotherPageShowsThereAfterwards) {
    using enum GameCustomEvent;
    const std::pair<EnumUIView, std::function<void()>> pages[] = {
        {EnumUIView::UIOptionLanguageView, [] { SendMessage(OPEN_UIOPTION_LANGUAGE_VIEW, Any()); }},
        {EnumUIView::UIRunBallStrartView, [] { SendMessage(Open_RunBallStartWithoutData); }},
        {EnumUIView::CommonRankListView, [] { SendMessage(RankingListView, std::string("1+1")); }}};
    auto settle = [] {
        Await([] { return !engine::WebRequest::IsAnyUnderWay(); });
        Run(1.5);
    };
    for (const auto& [id, open] : pages) {
        // The flag is the index: texts[1] holds what the covered page shows in the end, texts[0]
        // what it shows when nothing covers it. A multiset ignores the order of the labels but
        // still notices one that is missing or doubled.
        std::multiset<std::string> texts[2];
        for (const bool isCovered : {true, false}) {
            open();
            auto page = [id] {
                auto view = brask::uikit::Emvc::Inst()->ViewMgr()->GetView(id);
                return view.As<brask::uikit::BaseView>();
            };
            // Hiding has to fall between the request and its answer. Waiting for the page alone
            // could be too early, and waiting for the answer would leave nothing to arrive behind
            // the cover.
            Await([&] { return page() && engine::WebRequest::IsAnyUnderWay(); });
            HiddenPages another;
            if (isCovered)
                another.Hide();
            settle();
            another.Show();
            settle();
            for (const auto& label : page()->Frame()->GetAllBelow<engine::Label>())
                texts[isCovered].insert(label->Text());
            page()->Close();
            Run(0.5);
        }
        // Two pages without any text would be equal too, so the uncovered one must show at least
        // three labels.
        EXPECT_GT(texts[false].size(), 2u) << EnumName(id);
        EXPECT_EQ(texts[true], texts[false]) << EnumName(id);
    }
}

// If what was open before, or the room's bag button, stayed below the hub, the shop would hide them for good.
TEST_F(HiddenPagesTest, WhoGaveUpARoomFindsMessagesAndTheNextBag) {
    Send(GameCustomEvent::Home_Change_Tab, HomeTab::xiaoxi);
    AwaitNode("UIMyMessage");
    HomeController::GetInstance()->JumpToRefreshScene(Room("moon-garden"));
    AwaitNode("LoadView");
    // The user gives up while the room is still loading, so the hub has to come back with the
    // messages that were open before the jump.
    LoadController::GetInstance()->ExitLoad();
    AwaitNode("UIMyMessage"); // back where the user came from
    Run(3);
    Send(GameCustomEvent::Home_Change_Tab, HomeTab::shangcheng);
    Send(GameCustomEvent::Home_Change_Tab, HomeTab::xiaoxi);
    AwaitNode("UIMyMessage");
    Enter("moon-garden");
    AwaitNode("UIBagOpen");
}

TEST_F(HiddenPagesTest, WhoIsRefusedAtARoomIsWhereTheyCameFrom) {
    Send(GameCustomEvent::Home_Change_Tab, HomeTab::xiaoxi);
    AwaitNode("UIMyMessage");
    // The server has to be told to refuse, and the error to be expected, before the jump sends its
    // request.
    server->Make("room/roomScene", "refuse=7");
    ExpectError("request");
    HomeController::GetInstance()->JumpToRefreshScene(Room("greenhouse", "Square"));
    AwaitNode("LoadView");
    // The loading page must go away by itself here; nobody calls ExitLoad as in the test above.
    Await([] { return !Node::FindInWorld("LoadView"); });
    EXPECT_TRUE(Node::FindInWorld("UIMyMessage"));
}
