// Farms: everybody sees the same one in the same bed, a refusal costs nothing, and a plant is picked once.
#include "components/CLoadComponent.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "inventory/BagList.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/garden/CropFarmClick.h"
#include "inventory/garden/CropFarmComponent.h"
#include "inventory/garden/CropFarmSeedMode.h"
#include "inventory/garden/InsectComponent.h"
#include "inventory/garden/SeedBinderComponent.h"
#include "proto/records/RewardData.h"
#include "proto/records/RoomData.h"
#include "scene/LightSceneController.h"
#include "scene/RefreshSceneSpawn.h"
#include "tests/components/Thing.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent, brask::uikit::Emvc;
using State = CropFarmSeedMode::CropFarmEnum;

namespace {

// The settings of a bed as the room's document stores them. Scene() and Bed() use the same text,
// so the document and the placed thing agree.
constexpr const char* Farm = R"({"componentkey": "CropFarmSave"})";
constexpr int Grows = 100; // seconds

// Lets beds stand in a room, answers their requests from a prepared list and looks at the plots.
// The order of the steps matters: Scene() writes the document first, then the answers are set,
// then beds are placed and RevertInfo() makes them ask. OwnPlot() does all this for one bed of
// user 7, who is the user of these tests. Times are given as the age of a plant against the
// server's clock, so no test has to wait for one to grow.
class FarmTest : public Api {
protected:
    FarmTest() {
        CLoadComponent::GetInstance();
        auto row = Create<CFG_Vantor_Seed>();
        row->seed_id = "1";
        row->seed_grow_time = ToText(Grows);
        // The three stages add up to the whole time: 40 + 30 + 30 = 100 seconds.
        row->seed_grow_time_a = "40";
        row->seed_grow_time_b = row->seed_grow_time_c = "30";
        CfgManager::Instance().dic_CFG_Vantor_Seed["1"] = row;
        // Adds up the rewards instead of showing them, so a reward given twice shows as a doubled
        // sum.
        Watcher::On(MessageTypes::Open_CommonGet_Reward,
                    [this](const Shared<RewardData>& reward, const Callback<>&) {
                        coins += reward->reward_jb;
                    });
    }

    static int Now() { return MainAccountData::Instance()->ServerTime(); }
    // A plant sown the given number of seconds ago. An age of 50 leaves 50 seconds to grow, and
    // 150 means it has been ripe for 50. The farm id is the owner and the plot counted from 0, as
    // in "7_0".
    static std::string Sown(const char* farmId, int age) {
        return Format(R"({"farm_id": "{0}", "seed_id": "1", "st": {1}, "et": {2}})", farmId,
                      Now() - age, Now() - age + Grows);
    }
    static std::string Of(const char* owner, const std::string& sown) {
        return Format(R"({"master": {"user_id": "{0}"}, "farm_list": [{1}]})", owner, sown);
    }
    static std::string Reply(const std::string& farms) {
        return Format(R"({"code": "0", "farm_list": [{0}]})", farms);
    }

    // Its document, before anything stands.
    static void Scene(const std::vector<const char*>& guids) {
        auto scene = Create<CustomScenesData>();
        scene->scene_data = Create<SceneData>();
        List<Shared<BuildsData>> things;
        for (const char* guid : guids) {
            auto thing = Create<BuildsData>();
            thing->guid = guid;
            // The bed is the second component of the thing, so whoever counts the beds must look
            // past the first one.
            thing->objcomponents = {R"({"componentkey": "BoxExtendSave"})", Farm};
            things.push_back(thing);
        }
        scene->scene_data->mbuilds = {things};
        Create<Node>("scene")->Add<RefreshSceneSpawn>()->Inti(scene, {});
    }
    // The plots are children of "plant_pos" and have to exist before PlaceThing() puts the
    // component on the node.
    static Ref<CropFarmComponent> Bed(const char* guid, int plots = 2) {
        auto node = Create<Node>(guid);
        auto places = Create<Node>("plant_pos", node);
        for (int i = 0; i < plots; ++i)
            Create<Node>(ToText(i + 1), places);
        PlaceThing(node, guid, Farm);
        return node->Get<CropFarmComponent>();
    }
    // Counts from 0, though the nodes are named from 1. The result is empty when the plot offers
    // nothing, so tests use it as a yes or no as well.
    static Ref<CropFarmSeedMode> Plot(const Ref<CropFarmComponent>& bed, int number = 0) {
        return bed->ThisNode().Find("plant_pos")->Child(number)->Get<CropFarmSeedMode>();
    }
    Ref<CropFarmSeedMode> OwnPlot(const std::string& sown = "") {
        Scene({"a"});
        answers = {Reply(Of("7", sown))};
        auto bed = Bed("a");
        CropFarmComponent::RevertInfo(true);
        Await([&] { return bool(Plot(bed)); });
        return Plot(bed);
    }
    static Shared<BagList> Seed() {
        auto seed = Create<BagList>();
        seed->item_id = "1";
        return seed;
    }

    int coins = 0;
};

} // namespace

TEST_F(FarmTest, FarmsAreDealtInTheOrderOfTheDocument) {
    Scene({"a", "b", "c"});
    // The third farm holds a plant on plot 9, which a bed with two plots does not have. It must be
    // passed over and leave both plots free.
    answers = {Reply(Of("21", Sown("21_0", 5)) + "," + Of("22", Sown("22_1", 5)) + "," +
                     Of("7", Sown("7_9", 5)))};
    // The beds arrive as c, then a, and b comes at the very end. By order of arrival c would get
    // owner 21; by the document a gets 21, b gets 22 and c gets 7.
    auto c = Bed("c"), a = Bed("a");
    CropFarmComponent::RevertInfo(true);
    Await([&] { return a->OwnerId() == "21"; });
    // The scene asks for them, too.
    EXPECT_TRUE(std::ranges::any_of(
        questions, [](const auto& question) { return question.body.contains("count=3"); }));
    EXPECT_TRUE(Plot(a, 0) && !Plot(a, 1)) << "others are offered no empty plots";
    EXPECT_TRUE(c->isFarmOwner() && Plot(c, 0) && Plot(c, 1));
    EXPECT_FALSE(Plot(c, 0)->vantor_Seed());
    EXPECT_EQ(Bed("b")->OwnerId(), "22") << "it came late";
}

TEST_F(FarmTest, WhatAPlotOffers) {
    struct Case {
        const char* owner;
        int age;
        State state;
        bool isProtected;
    } cases[] = {{"7", 50, State::grow, false},
                 {"7", 150, State::ownercaizhai, false},
                 {"21", 50, State::grow, false},
                 {"21", 150, State::othecaizhai, true},
                 {"21", 250, State::othecaizhai, false}};
    // One bed for each case, with the farms in the same order, so case i is found in bed i.
    std::string farms;
    std::vector<const char*> guids = {"0", "1", "2", "3", "4"};
    for (const Case& c : cases)
        farms += (farms.empty() ? "" : ",") + Of(c.owner, Sown("7_0", c.age));
    Scene(guids);
    answers = {Reply(farms)};
    std::vector<Ref<CropFarmComponent>> beds;
    for (const char* guid : guids)
        beds.push_back(Bed(guid));
    CropFarmComponent::RevertInfo(true);
    Await([&] { return bool(Plot(beds[4])); });
    for (std::size_t i = 0; i < std::size(cases); ++i) {
        // A ripe plant of user 21 is kept for its owner at an age of 150, that is 50 seconds after
        // it was ready, and is open to others at 250, 150 seconds after.
        EXPECT_EQ(Plot(beds[i])->State(), cases[i].state) << i;
        EXPECT_EQ(Plot(beds[i])->isProtected(), cases[i].isProtected) << i;
    }
    std::size_t asked = questions.size();
    Plot(beds[3])->ClickState();
    Run(0.2);
    EXPECT_EQ(questions.size(), asked) << "it is kept for its owner";
}

TEST_F(FarmTest, ASeedNeedsAPlot) {
    auto plot = OwnPlot();
    answers = {Format(R"({"code": "0", "farm_info": {0}})", Sown("7_0", 0))};
    plot->ClickState();
    // A seed without a row in the table must not use up the waiting plot: the known seed that
    // follows is still sown there.
    auto newer = Seed(); // newer than this client's table
    newer->item_id = "99";
    Watcher::Dispatch(MessageTypes::bag_seed_use, newer);
    for (int taps = 0; taps < 3; ++taps)
        Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    Await([&] { return plot->State() == State::grow; });
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("UniversalHnit")) << "the first one is still being sown";
    // Now the plant stands and no plot is waiting, so the same seed brings a message.
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    Run(0.1);
    EXPECT_TRUE(Node::FindInWorld("UniversalHnit"));
}

TEST_F(FarmTest, WhoClosesTheBagSowsNothing) {
    Callback<> closes;
    // Stands in for the bag page and keeps the callback it would call on closing, so the test can
    // close the bag at the moment it chooses.
    Emvc::Inst()->EventBus()->AddListener(
        GameCustomEvent::OPEN_BAG_EXTRA_VIEW,
        [&](const Any& bag) { closes = bag.As<UIBagCtr::Opening>().closed; });
    auto plot = OwnPlot();
    questions.clear();
    plot->ClickState();
    closes();
    // Closing has freed the plot, so the seed has nowhere to go: the user gets a message and no
    // request is sent.
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    Await([] { return bool(Node::FindInWorld("UniversalHnit")); });
    EXPECT_TRUE(questions.empty());

    AllowErrors("code:5");
    answers = {R"({"code": "5"})"};
    plot->ClickState();
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    // The bag is closed while the sowing is still under way. In ARefusedSowingLeavesThePlotFree it
    // stays open, and there the plot waits for another seed after the refusal.
    closes();
    Await([&] { return questions.size() == 2; }); // the client looks what is there
    EXPECT_FALSE(CLoadComponent::GetInstance()->seedChosen) << "refused, it would wait again";
}

TEST_F(FarmTest, ARefusedSowingLeavesThePlotFree) {
    auto plot = OwnPlot();
    AllowErrors("code:5");
    answers = {R"({"code": "5"})"};
    questions.clear();
    plot->ClickState(); // opens the bag
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed()); // while the first is under way
    Await([&] { return bool(CLoadComponent::GetInstance()->seedChosen); });
    // Two requests in all: one sowing and one look at the farm. A third would mean that the second
    // seed had been sent too.
    Await([&] { return questions.size() == 2; }); // the client looks what is there
    Run(0.2);
    EXPECT_FALSE(questions[1].body.contains("seed_id"));
    EXPECT_EQ(plot->State(), State::bozhong);

    answers = {Format(R"({"code": "0", "farm_info": {0}})", Sown("7_0", 0))};
    // No new tap on the plot is needed, because it went back to waiting after the refusal.
    Watcher::Dispatch(MessageTypes::bag_seed_use, Seed());
    Await([&] { return plot->State() == State::grow; });
    EXPECT_TRUE(questions[2].body.contains("farm_id=7_0") &&
                questions[2].body.contains("seed_id=1"));
}

TEST_F(FarmTest, ARefusedHarvestLeavesThePlantAndTwoTapsBringOneReward) {
    auto plot = OwnPlot(Sown("7_0", 150));
    AllowErrors("code:5");
    // Kept before the answers are replaced: the look after the refusal has to show the plant still
    // standing.
    const std::string farm = answers[0];
    answers = {R"({"code": "5"})", farm, R"({"code": "0", "reward": {"reward_jb": 12}})"};
    questions.clear();
    plot->ClickState();
    Await([&] { return questions.size() == 2 && !IsBusy(); }); // the client looks what is there
    Run(0.2);
    EXPECT_TRUE(plot->vantor_Seed());
    EXPECT_EQ(coins, 0);

    // Two taps before the answer. If both were sent, the requests would be 4 and not 3.
    plot->ClickState();
    plot->ClickState();
    Await([&] { return coins > 0; });
    Run(0.2);
    EXPECT_EQ(coins, 12);
    EXPECT_EQ(questions.size(), 3u);
    EXPECT_EQ(plot->State(), State::bozhong);
}

TEST_F(FarmTest, WhoPicksSecondReadsThatItIsGone) {
    auto plot = OwnPlot(Sown("7_0", 150));
    AllowErrors("code:404");
    // The refusal is followed by a farm without plants, so the client learns from the second
    // answer that the plot is empty.
    answers = {R"({"code": "404"})", Reply(Of("7", ""))};
    questions.clear();
    plot->ClickState();
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_EQ(TextAt("UGUI/UILayerSys/UniversalHnit"), "Somebody has just picked it");
    EXPECT_FALSE(plot->vantor_Seed());
}

TEST_F(FarmTest, ABedIsStillAskedForAfterAnotherOneWasPutAway) {
    auto plot = OwnPlot(Sown("7_0", 150));
    AllowErrors("code:404");
    // A second bed comes and goes before the tap. Its end must not stop the first one from asking,
    // so the refusal still leads to a fresh look at the farm.
    DestroyNow(&Bed("b")->ThisNode());
    answers = {R"({"code": "404"})", Reply(Of("7", ""))};
    questions.clear();
    plot->ClickState();
    Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
    EXPECT_FALSE(plot->vantor_Seed());
}

TEST_F(FarmTest, AtHomeTheFirstBedIsTheUsersOwn) {
    Scene({"a", "b"});
    auto first = Bed("a"), second = Bed("b");
    // The test and the controller share this one object, so setting my_home below changes the room
    // the beds see.
    auto room = LightSceneController::GetInstance()->roomData = Create<RoomData>();
    CropFarmComponent::OnRoom();
    Run(0.2);
    EXPECT_FALSE(first->isFarmOwner()) << "it is somebody else's home";
    room->my_home = 1;
    // At home the answer lists plants without an owner around them. Plot 1 has a ripe one, plot 0
    // is free, and the second bed gets nothing.
    answers = {Reply(Sown("7_1", 150))};
    CropFarmComponent::OnRoom();
    Await([&] { return first->isFarmOwner(); });
    EXPECT_EQ(Plot(first, 0)->State(), State::bozhong);
    EXPECT_EQ(Plot(first, 1)->State(), State::ownercaizhai);
    EXPECT_FALSE(Plot(second, 0));
}

TEST_F(FarmTest, ASeedIsFoundOnce) {
    // The settings also serve as the id of the thing, which keeps the three seeds apart.
    auto place = [](const char* settings) {
        auto node = Create<Node>("seed");
        PlaceThing(node, settings, Format(R"({"componentkey": "SeedSave", {0}})", settings));
        return node;
    };
    // With a chance of 0 the seed is hidden. With a seed that is not in the table, the component
    // is not even added.
    EXPECT_FALSE(place(R"("seedID": "1", "prob": 0)")->IsActive());
    EXPECT_FALSE(place(R"("seedID": "2", "prob": 100)")->Get<SeedBinderComponent>());
    auto seed = place(R"("seedID": "1", "prob": 100)")->Get<SeedBinderComponent>();
    ASSERT_TRUE(seed);
    AllowErrors("code:5");
    answers = {R"({"code": "5"})", R"({"code": "0"})"};
    for (std::size_t asked : {1u, 2u}) {
        // Two taps in each step may bring one request. The first request is refused and the seed
        // stays; the second is granted and the seed disappears.
        Await([&] { // it can be tapped again once the answer is there
            seed->Play();
            seed->Play();
            return questions.size() == asked;
        });
        Run(0.1);
    }
    Await([&] { return !seed->ThisNode().IsActive(); });
    EXPECT_EQ(questions.size(), 2u);
}

TEST_F(FarmTest, AnInsectFliesItsWayAndIsStartled) {
    auto node = Create<Node>("bee");
    // The null in the path has to be skipped. The two points left lie at height 1 and differ in z,
    // 0 and 2, so a calm flight stays near 1 and reaches 2.
    PlaceThing(node, "bee", R"({"componentkey": "InsectSave", "CanMove": true,
        "path": [null, {"v3": {"x": 2, "y": 1, "z": 0}}, {"v3": {"x": 2, "y": 1, "z": 2}}]})");
    auto bee = node->Get<InsectComponent>();
    ASSERT_TRUE(bee);
    float highest = 0, furthest = 0;
    auto fly = [&] {
        // The height starts anew for each flight of 10 seconds, so the fright shows in the second
        // one and not in the third.
        highest = 0;
        for (int i = 0; i < 100; ++i) {
            Run(0.1);
            highest = std::max(highest, node->Position().y);
            furthest = std::max(furthest, node->Position().z);
        }
    };
    fly();
    EXPECT_NEAR(furthest, 2, 0.2f);
    EXPECT_LT(highest, 1.1f);
    bee->Play();
    fly();
    EXPECT_GT(highest, 1.7f);
    fly();
    EXPECT_LT(highest, 1.1f) << "it is calm again";
}
