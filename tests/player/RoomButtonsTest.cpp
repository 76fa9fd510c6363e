// A room's buttons in the whole client: whatever has taken some of them away, those of the room come back, and no others.
#include "components/framework/UseInteractionState.h"
#include "engine/gfx/Window.h"
#include "engine/input/Touch.h"
#include "engine/ui/CanvasGroup.h"
#include "games/hiding/DMMGameMain.h"
#include "games/module/MoxGameStateManager.h"
#include "games/race/results/SugarPodium.h"
#include "inventory/BagList.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/tools/BagToolCtr.h"
#include "npc/timeline/Taken.h"
#include "player/hud/RefreshSceneSliderUi.h"
#include "room/GameProcedure.h"
#include "tests/games/race/WholeRace.h"
#include "ui/stack/HiddenPages.h"
#include "vehicles/VehicleManager.h"

using M = MessageTypes;
using Mox_HL::GameState;

namespace {

// Rooms of the whole client are visited here, and the buttons within reach are compared before,
// during and after something else takes them. Offered puts the reachable ones into one text in a
// fixed order, so a comparison covers what is missing as well as what is too much. The holders are
// switches that take the buttons with true and give them back with false. The tests of buttons
// wait for the room, then for its page, and then two seconds more before they read anything.
class RoomButtonsTest : public WholeRace {
protected:
    RoomButtonsTest() { engine::Window::SetSize(2400, 1080); }

    static std::string Offered() { // the buttons that a finger can reach
        // The page is dereferenced at once, so it must be in the world before anybody asks; the
        // tests await "UIRefreshScene" first.
        const Node& page = Node::FindBehaviour<RefreshSceneSliderUi>()->ThisNode();
        std::string all;
        // The bag's button is looked up in the whole world and the others below the page. One that
        // doesn't exist counts as not offered, so a room may lack it.
        for (auto [name, button] : {std::pair{"bag ", Node::FindInWorld("tran_bg")},
                                    {"presets ", page.FindDeep("yusheBtn")},
                                    {"wheel ", page.FindDeep("btn_ActionWheel")},
                                    {"jump ", page.FindDeep("jumpBtn")},
                                    {"record ", page.FindDeep("recorabtn")},
                                    {"settings ", page.FindDeep("AlotButton")},
                                    {"turn ", page.FindDeep("xuanZhuan")},
                                    {"out ", page.FindDeep("backBtn")}})
            if (button && engine::Touch::CanReach(button))
                all += name;
        // The stick is judged by being active alone, not by whether a finger can reach it.
        return all + (page.FindDeep("joystick")->IsActive() ? "stick" : "");
    }
    static void Use(bool begins, UseInteractionState as) {
        auto player = PlayerController::GetInstance();
        begins ? player->Take({player, &PlayerController::StopMoveToTarGet}, as) : player->EndUse();
    }
    static bool IsHunt(GameState state) {
        // There may be no game yet while the room loads. That gives false and not a crash, so this
        // can be polled from the start.
        auto game = DMMGameMain::Instance();
        return game && game->GetStateManager()->StateAskedFor() == state;
    }
    // Take and GiveBack must act on the same object, so the holders for a plot and for a meal
    // share this one.
    Taken plot;
};

} // namespace

TEST_F(RoomButtonsTest, ThoseOfTheRoomComeBackAndNoOthers) {
    const std::pair<const char*, std::function<void(bool)>> holders[] = {
        {"a chair", [](bool on) { Use(on, UseInteractionState::SingleAction); }},
        {"a plot", [&](bool on) { on ? plot.Take(Taken::Buttons) : plot.GiveBack(); }},
        {"water", [](bool on) { Watcher::Dispatch(M::showswing, on); }},
        {"a bite", [](bool on) { Watcher::Dispatch(M::fishCollectPoleUI, on); }},
        {"a lamp",
         [](bool on) {
             auto tools = BagToolCtr::GetInstance();
             on ? tools->UseBagTool("1401", "1") : tools->UnUseBagTool();
         }},
        {"a podium",
         [](bool on) { Node::FindBehaviour<RefreshSceneSliderUi>()->setPartItemShow(!on); }},
    };
    // Each room has its own sign that it has come, such as a node, a state of the game or the link
    // to the room. The text offered must keep the order of Offered, with "stick" last.
    const struct {
        const char* room;
        std::function<bool()> hasCome;
        const char* offered;
    } rooms[] = {
        {"obstacle-race", [] { return bool(Node::FindInWorld("jishi")); }, "jump out stick"},
        {"hiding-house", [] { return IsHunt(GameState::Ready); }, "jump out stick"},
        {"shooting-range", [] { return RoomSync::GetInstance()->IsInRoom(); }, "out stick"},
        {"spy-library", [] { return bool(Node::FindInWorld("UIWIS")); }, "presets wheel stick"},
        {"moon-garden", [] { return RoomSync::GetInstance()->IsInRoom(); },
         "bag presets wheel jump record settings turn out stick"},
    };
    for (const auto& [room, hasCome, offered] : rooms) {
        GoTo(room);
        Await(hasCome);
        AwaitNode("UIRefreshScene");
        Run(2);
        EXPECT_EQ(Offered(), offered) << room;
        // With six holders, the chair is paired with the plot first, and at i = 5 the podium with
        // the chair. The first ends while the second still holds. One that remembered the buttons
        // as it found them, already hidden, and put that back at its end would leave them hidden
        // for good.
        for (std::size_t i = 0; i < std::size(holders); ++i) { // the next one begins before it ends
            const auto& [first, hold] = holders[i];
            const auto& [second, holdToo] = holders[(i + 1) % std::size(holders)];
            hold(true);
            holdToo(true);
            hold(false);
            holdToo(false);
            Run(0.1);
            EXPECT_EQ(Offered(), offered) << room << ", after " << first << " and " << second;
        }
        // The user leaves while all of them hold the buttons.
        for (const auto& [name, hold] : holders)
            if (name != std::string("a plot"))
                hold(true);
        // The next round compares its buttons before it starts any holder, so a hold that outlived
        // the way home would show there.
        HomeController::GetInstance()->BackHome();
        AwaitNode("UIMain");
    }
}

// A page, for instance the bag, lies over the room's buttons when something else begins or ends.
TEST_F(RoomButtonsTest, WhatTakesThemBehindAPageCountsAfterwards) {
    GoTo("moon-garden");
    Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    AwaitNode("UIRefreshScene");
    Run(2);
    Ref<SugarPodium> podium;
    const std::pair<const char*, std::function<void(bool)>> holders[] = {
        {"a meal", [&](bool on) { on ? plot.Take(Taken::Screen) : plot.GiveBack(); }},
        {"a podium",
         [&](bool on) {
             on ? void(podium = SugarPodium::Build("scene/sugar/sugarstage")) : podium->Close();
         }},
    };
    // Taken once before any holder begins, this is what must come back after each of the four
    // rounds.
    const std::string all = Offered();
    for (const auto& [name, hold] : holders) {
        // The index is beginsBehind: during[1] is what was seen when the hold began behind the
        // page, during[0] when it began in the open.
        std::string during[2];
        for (const bool beginsBehind : {true, false}) {
            HiddenPages page;
            if (beginsBehind)
                page.Hide();
            // With beginsBehind the page has already hidden the buttons here, so the hold finds
            // none to take away. It must still count once the page shows them again.
            hold(true);
            page.Show();
            Run(0.5);
            during[beginsBehind] = Offered();
            page.Hide();
            // The end comes behind the page in both rounds, so the buttons may return only with
            // the Show that follows.
            hold(false);
            Run(0.1);
            page.Show();
            Run(0.5);
            EXPECT_EQ(Offered(), all) << name;
        }
        // Without this, a holder that takes nothing away would pass the other two comparisons.
        EXPECT_NE(during[false], all) << name;
        EXPECT_EQ(during[true], during[false]) << name;
    }
}

TEST_F(RoomButtonsTest, WhatThingsOfferMakesRoomForThePlacingOfAVehicle) {
    GoTo("moon-garden");
    Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    AwaitNode("UIRefreshScene");
    Run(2);
    Watcher::Dispatch(M::VehicleTestDrive, "6"); // the user stands at a vehicle that can be tried
    // The node is looked up once, when the lambda is made, and each call looks at that same one.
    // It lets 0.2 seconds pass first, and an active node that has faded to nothing counts as
    // unseen.
    auto isSeen = [offer = Node::FindInWorld("testdriveBtn")] {
        Run(0.2);
        return offer->IsActive() && engine::CanvasGroup::At(*offer).alpha > 0;
    };
    EXPECT_TRUE(isSeen());
    Watcher::Dispatch(UIBagEnterCtr::bagEnterSetData, Create<BagList>());
    EXPECT_FALSE(isSeen()) << "half below the buttons for the vehicle that is being placed";
    // Recovery ends the placing that the message with the BagList began, and the offer has to come
    // back without being dispatched again.
    Node::FindBehaviour<BagEnterView>()->Recovery();
    EXPECT_TRUE(isSeen());
}

TEST_F(RoomButtonsTest, NothingOpensBelowTheOfferOfASingleThing) {
    GoTo("moon-garden");
    Await([] { return RoomSync::GetInstance()->IsInRoom(); });
    AwaitNode("UIRefreshScene");
    Run(2);
    Watcher::Dispatch(M::ShowCommodityShowcase, "6");
    AwaitNode("UICommodityShowcase");
    Run(0.5);
    // Of what the garden offers otherwise, the bag, presets, wheel, jump, record and settings are
    // gone, while turning, leaving and walking remain.
    EXPECT_EQ(Offered(), "turn out stick");
}

TEST_F(RoomButtonsTest, NobodyFliesToVictory) {
    auto vehicles = Vehicle::VehicleManager::GetInstance();
    // No frame passes between the request and the question, so the call itself must decide whether
    // there will be a vehicle.
    auto ask = [&] {
        vehicles->PlayerCreateVehicleRequest("vehicle_jetpack", "9015291",
                                             OwnPlayer()->ThisNode().Position(), {});
        return vehicles->GetHasCreateVehicle();
    };
    EnterRace();
    AwaitStage(1);
    EXPECT_FALSE(ask()) << "in a race";
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");

    GoTo("parkour");
    Await([] {
        return GameProcedure::GetInstance()->IsPlaying(MSceneType::LevelParkour) && OwnPlayer();
    });
    EXPECT_FALSE(ask()) << "in parkour";
    HomeController::GetInstance()->BackHome();
    AwaitNode("UIMain");

    GoTo("hiding-house");
    Await([] { return IsHunt(GameState::Ready) && OwnPlayer(); });
    server->Make("games", "break=1");
    EXPECT_TRUE(ask()) << "nobody plays yet";
    // The user has to sit in the vehicle before the hunt starts, or the check that it is gone
    // would prove little.
    Await([&] { return vehicles->PlayerIsEnterVehicle(); });
    server->Make("games", "rate=8");
    Await([] { return IsHunt(GameState::Playing); });
    // A vehicle allowed before the game is taken away as play begins; refusing new ones would not
    // be enough.
    EXPECT_FALSE(vehicles->Find(vehicles->OwnVehicleId())) << "it came along into the hunt";
    EXPECT_FALSE(ask()) << "in the hunt";
}
