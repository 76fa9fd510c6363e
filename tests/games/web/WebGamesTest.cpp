// Games that are web pages, with the server that brings them: where they open, and that everything is as before when
// they are over.
#include "assets/scenebundle/ABLoaderManager.h"
#include "commerce/payment/PlayGameNodeUI.h"
#include "components/framework/SceneElement.h"
#include "engine/browser/WebView.h"
#include "engine/controls/Progress.h"
#include "engine/input/Touch.h"
#include "engine/templates/Template.h"
#include "games/web/HTMLLinkComponent.h"
#include "games/web/MiniGameForm.h"
#include "hub/team/PlayMateManager.h"
#include "npc/timeline/TimeLine.h"
#include "npc/timeline/TimeLineManager.h"
#include "tests/SignedIn.h"
#include "ui/mvc/LandScapeChange.h"

using engine::Touch;

namespace {

// Two listeners keep a record of the pages that finished, as status and address, and count the
// games that ended. The tests compare both with what they did, so a page too many or an end told
// twice shows up.
class WebGamesTest : public SignedIn {
protected:
    WebGamesTest() {
        auto bus = brask::uikit::Emvc::Inst()->EventBus();
        bus->AddListener(GameCustomEvent::MINIGAME_OnPageFinished, [this](const Any& page) {
            auto finished = page.As<MiniGamePage>();
            pages.push_back(ToText(finished.status) + " " + finished.address);
        });
        bus->AddListener(GameCustomEvent::CLOSE_MINIGAME_VIEW, [this] { ++ends; });
    }
    static void Close() {
        AwaitNode("leavegame");
        auto close = Node::FindInWorld("leavegame");
        EXPECT_TRUE(Touch::Tap(close));
        // The result is not checked, since the button may be gone by now. The counts of ends in
        // the tests show whether the second tap ended the game again.
        Touch::Tap(close); // once more, while the page closes
        Await([] { return !MiniGameForm::Instance(); });
    }

    const std::string game = server->Web() + "/webgames/balloons";
    std::vector<std::string> pages;
    int ends = 0;
};

} // namespace

TEST_F(WebGamesTest, SomeRoomsAreOnlyAGame) {
    auto hub = HomeController::GetInstance();
    auto play = [&] { hub->JumpToRefreshScene(Room("balloons", "", MSceneType(60))); };
    play();
    Await([&] { return !pages.empty(); });
    EXPECT_EQ(pages, std::vector{"200 " + game});
    Close();
    EXPECT_EQ(ends, 1);
    // The game was started from the hub with no room under it, so none may be left behind.
    EXPECT_FALSE(hub->roomData);

    AllowErrors("404");
    server->Make("room/roomScene", "refuse=404&times=1");
    play();
    // A refused game also has to report its end, or whoever waits for it would wait on. No page
    // was loaded, so the list still has one entry and the next game makes it two.
    Await([&] { return ends == 2 && !MiniGameForm::Instance(); });

    // The user stands in a room under the game, while the room's things still come.
    Enter("playground");
    bool hasThings = false;
    // The late manifest keeps the loading unfinished while the game opens. If the game threw away
    // what was waiting, `hasThings` would never become true.
    server->Make("content/prefab/android/unknown.manifest", "delay=1&times=1");
    ABLoaderManager::GetInstance()->AddABLoadTask("things", {"unknown"}, [&] { hasThings = true; });
    EXPECT_FALSE(hasThings);
    play();
    Await([&] { return pages.size() == 2; });
    Close();
    Await([&] { return hasThings; });
    ASSERT_TRUE(hub->roomData);
    // The hub has to name the room below again and not the game, which was entered by the same
    // call as a room.
    EXPECT_EQ(std::string(hub->roomData->room_id), "playground");

    hub->BackHome();
    AwaitNode("UIHome11");
    Enter("greenhouse", "Greenhouse"); // and so does a bundle
    play();
    Await([&] { return pages.size() == 3; });
    Close();
    ASSERT_TRUE(hub->roomData);
    EXPECT_EQ(std::string(hub->roomData->room_id), "greenhouse");
}

TEST_F(WebGamesTest, PeopleInTheRoomBelowAGameKeepTheirStories) {
    Enter("harbour-square");
    Await([] { return !TimeLineManager::GetInstance()->timeLines.empty(); });
    // The story is held from before the game, so the check at the end is about this very one and
    // not about another made afterwards.
    auto story = TimeLineManager::GetInstance()->timeLines[0];
    HomeController::GetInstance()->JumpToRefreshScene(Room("balloons", "", MSceneType(60)));
    Await([&] { return !pages.empty(); });
    Close();
    EXPECT_TRUE(story);
}

TEST_F(WebGamesTest, TheTeamTakesOneAlongOutOfAGame) {
    HomeController::GetInstance()->JumpToRefreshScene(Room("balloons", "", MSceneType(60)));
    Await([&] { return !pages.empty(); });
    // The jump comes from the team while the page is open, and nobody closes the game first. The
    // extra second after the arrival gives leftovers of the game or the hub time to show.
    PlayMateManager::GetInstance()->NewsFeed_RoomJump("moon-garden", "moon-garden", 1, "");
    AwaitRoom("moon-garden");
    AwaitNode("UIRefreshScene");
    ::Await([end = Clock::SinceStart() + 1] { return Clock::SinceStart() > end; });
    EXPECT_FALSE(MiniGameForm::Instance());
    for (const char* page : {"UIMain", "LoadView"})
        EXPECT_FALSE(Node::FindInWorld(page)) << page;
    EXPECT_TRUE(RoomSync::GetInstance()->IsInRoom());
}

TEST_F(WebGamesTest, AThingInARoomTurnsTheScreenForItsGame) {
    Enter("playground");
    Ref<HTMLLinkComponent> thing;
    Await([&] {
        for (const auto& element : SceneElement::WithComponent(ComponentClass::HTMLLinkSave))
            thing = element->Get<HTMLLinkComponent>();
        return bool(thing);
    });
    // The screen has to lie on its side first, or the turn and the turn back couldn't be told from
    // no change.
    ASSERT_TRUE(*LandScapeChange::isLandscape);
    // The second round shows that the first left the thing usable and the screen as it was.
    for (int round : {1, 2}) {
        thing->ClickEventHandler(true);
        EXPECT_FALSE(*LandScapeChange::isLandscape);
        Await([&] { return int(pages.size()) == round; });
        Close();
        EXPECT_TRUE(*LandScapeChange::isLandscape);
        EXPECT_EQ(ends, round);
    }
}

TEST_F(WebGamesTest, TimeInAGameBringsCoins) {
    auto list = Node::FindInWorld("UGUI/UILayerSys");
    auto page = engine::BuildTemplate("UI/PayMoney/Games", list);
    page->Get<PlayGameNodeUI>()->Open({});
    Await([&] { return bool(page->FindDeep("item(Clone)")); });
    auto row = page->FindDeep("item(Clone)");
    row->Get<PlayGameUIITem>()->Tap();
    Await([&] { return !pages.empty(); });
    // A little over a minute is played, and then the first answer to the report of that time
    // breaks off. The progress still has to reach 1.
    Run(61);
    AllowErrors("Transferred a partial file");
    server->Make("game/rewardJbAddtime", "break=1&times=1"); // the game was played all the same
    Close();
    // The row is looked up anew on each try, so the check also holds if the list is built again
    // after the game.
    Await([&] {
        return page->FindDeep("item(Clone)")->FindDeep("Done")->Get<engine::Progress>()->Value() ==
               1;
    });
}
