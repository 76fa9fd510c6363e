// Plots of land: boards show what the server said, homes stand on those that were sold, and likes count once.
#include "components/plots/PlotSellBoardComponent.h"
#include "config/account/MainAccountData.h"
#include "room/RoomSync.h"
#include "tests/LocalServer.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "tests/player/OwnAvatar.h"

namespace {

class PlotTest : public Api {
protected:
    // The server is a member, so it is already built when this body asks for its address.
    PlotTest() {
        MainAccountData::Instance()->cdn_url = server.Web() + "/content";
        RoomSync::GetInstance()->curroomid = "playground";
    }
    // The settings start with the value of componentkey, quotes included, and further fields may
    // follow it.
    static Ref<Node> Thing(const char* guid, const std::string& settings) {
        auto node = Create<Node>(guid);
        PlaceThing(node, guid, R"({"componentkey": )" + settings + "}");
        return node;
    }
    static Ref<PlotSellBoardComponent> Board(const char* guid) {
        return Thing(guid, R"("PlotSellSave", "groundId": "2")")->Get<PlotSellBoardComponent>();
    }
    static Ref<Node> Home() { return Node::FindInWorld("FaceModel"); }

    LocalServer server;
};

} // namespace

TEST_F(PlotTest, LikesCountOnceOnEveryBoardOfThePlot) {
    // The answers are used in this order: the list, a like that is accepted, a refusal and a like
    // taken back. The null and the 5 in the list must be passed over, which leaves two plots, and
    // ids may be numbers or text.
    answers = {R"({"code": "0", "ground_list": [null, 5, {"ground_id": 1, "sold": "0"},
                   {"ground_id": "2", "sold": "1",
                    "home": {"scene_id": "7", "zan_num": "10", "is_stared": 0}}]})",
               R"({"code": "0", "is_stared": "1"})", R"({"code": "9"})",
               R"({"code": "0", "is_stared": 0})"};
    AllowErrors("code:9");
    auto plots = Thing("plots", R"("PlotSellTriggerSave")")->Get<PlotSellTriggerComponent>();
    plots->Play();
    plots->Play(); // asked again at once
    Await([] { return PlotSellTriggerComponent::GetGroundData().size() == 2; });
    auto first = Board("first"), second = Board("second");
    first->Play();
    second->Play();
    ASSERT_TRUE(first->Ground());
    struct Case {
        const char* type;
        // From 10 likes the first tap makes 11, the refused one leaves 11, and the last goes back
        // to 10.
        int likes;
    } cases[] = {{"type=1", 11}, {"type=2", 11}, {"type=2", 10}};
    // The list was the one question so far, although Play was called twice.
    std::size_t asked = 1;
    for (const Case& c : cases) {
        // The count is looked at before tapping, so no tap follows once a question is out. Two
        // taps in a row must still send a single question.
        Await([&] { // it can be tapped again once the answer is there
            if (questions.size() > asked)
                return true;
            first->ClickGoodEventHandle(true, {});
            first->ClickGoodEventHandle(true, {});
            return false;
        });
        EXPECT_EQ(questions.size(), ++asked);
        EXPECT_TRUE(questions.back().body.contains(c.type)) << questions.back().body;
        // The first board was tapped but the second is read, so both must share the plot's data.
        // After the refusal the expected 11 is also the old value, so this may hold before the
        // answer is in; the tapping above then goes on until the next question is out.
        Await([&] { return second->Ground()->home->zan_num == c.likes; });
    }
}

// The list of plots is asked for when somebody comes near the first of them.
TEST_F(PlotTest, WhoStandsAtABoardSeesItWhenTheListComes) {
    answers = {R"({"code": "0", "ground_list": [{"ground_id": "2", "sold": "0"}]})"};
    CameraController::GetInstance()->Init();
    auto player = MakePlayer();
    // Without gravity the player stays at the board while the test waits, as there is no floor
    // here.
    player->useGravity = false;
    player->ThisNode().SetPosition({0, -0.5f, 0});
    PlayerController::GetInstance()->SetRole(player);
    auto board = Board("board");
    Run(0.1);
    EXPECT_FALSE(board->Ground());
    Thing("plots", R"("PlotSellTriggerSave")")->Get<PlotSellTriggerComponent>()->Play();
    // Nobody calls Play on the board; the arriving list alone must give it its plot.
    Await([&] { return bool(board->Ground()); });
}

TEST_F(PlotTest, AHomeStandsOnWhatWasSold) {
    AllowErrors("nowhere");
    auto plots = Thing("plots", R"("PlotSellTriggerSave")")->Get<PlotSellTriggerComponent>();
    auto plot = Create<PlotSellSceneGroundData>();
    plot->ground_id = "2";
    plot->ground_pos = "10.5, 0, -3";
    plot->home = Create<PlotSellSceneGroundHomeData>();
    plot->home->facade_model = "house"; // this server sends no facade_id
    // The plot is captured by reference, so each call announces whatever its fields hold at that
    // moment.
    auto changed = [&] { Watcher::Dispatch(PlotSellTriggerComponent::refreshModelPlotSell, plot); };
    auto model = [] {
        // Exactly one child counts, so a second home from the repeated notice would keep the wait
        // below from ending.
        return Home() && Home()->ChildCount() == 1 ? Home()->Child(0) : Ref<Node>();
    };
    changed();
    changed(); // once more while it loads
    Await([&] { return bool(model()); });
    EXPECT_EQ(model()->Position(), Vector3(10.5f, 0, -3));
    auto before = model();
    changed();
    Run(0.2);
    EXPECT_EQ(model(), before) << "it is the same home";

    plot->home->facade_id = "2";
    plot->home->facade_model = "nowhere";
    changed();
    // A model that can't be loaded must not leave the former home standing.
    Await([&] { return Home()->ChildCount() == 0; });
    plot->home->facade_model = "house"; // the server has mended it
    // The notice is sent again on each round, and a failed load must not keep a later one from
    // being tried.
    Await([&] {
        changed();
        return bool(model());
    });
    // Homes belong to the trigger: when its node goes, "FaceModel" must go too. The short run
    // gives the destruction its frame.
    Destroy(&plots->ThisNode());
    Run(0.04);
    EXPECT_FALSE(Home());
}
