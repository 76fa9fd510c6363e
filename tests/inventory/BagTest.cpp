// The bag: a tap uses a thing or puts it away, refusals lose nothing, and the local server counts right.
#include "components/CLoadComponent.h"
#include "components/fireworks/FireworkModel.h"
#include "config/tables/CfgManager.h"
#include "core/events/MessageTypes.h"
#include "core/module/MoxEventType.h"
#include "engine/animation/Animator.h"
#include "engine/controls/ListView.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Slider.h"
#include "engine/scene/Assets.h"
#include "engine/text/PeersText.h"
#include "inventory/bag/BagUse.h"
#include "inventory/bag/BagView.h"
#include "inventory/bag/UIBagCtr.h"
#include "inventory/bag/UIBagEnterCtr.h"
#include "inventory/tools/BagToolCtr.h"
#include "player/CameraController.h"
#include "player/HeldCamera.h"
#include "player/PlayerController.h"
#include "player/PlayerSet.h"
#include "player/guns/FpsPersonController.h"
#include "proto/records/RewardData.h"
#include "scene/RefreshSceneController.h"
#include "tasks/reward/RewardUse.h"
#include "tests/LocalServer.h"
#include "tests/chat/ChatTest.h"
#include "tests/components/Downloaded.h"
#include "tour/Guest.h"
#include "ui/dialogs/UniversalHnit.h"

using brask::events::GameCustomEvent;

namespace {

// Drives the bag page with canned server answers. The constructor fills the item table, the
// answers and the player; a test then opens the page, taps a cell by its number and compares the
// page, the requests that went out and the tool or firework in use. An answer has to be changed
// before the step that asks for it. Asked() hands over the requests gathered since its last call,
// so a bare call before a tap drops those made by opening the page. The last test leaves the page
// aside and questions a LocalServer through a Guest.
class BagTest : public ChatTest {
protected:
    BagTest() {
        brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIBagCtr,
                                                                   "UIBagCtr");
        // The last column says what a thing does. For 1402 it is speed 2, half the size and 5000
        // milliseconds, and later tests check these very numbers. Neither 1401 nor 1402 names a
        // place on the body, while 2301 goes to Hand_R.
        Row("1401", "1", "", "UI,1");
        Row("1402", "2", "", "speed,2|shape,0.5|time,5000");
        Row("2301", "23", "Hand_R|0,0,0|0,0,0|1,1,1", "6|2|spark|sun");
        answers["bag/bagTab"] =
            R"({"code": "0", "tab_list": [{"bag_tab_name": "All", "bag_type": "9"},
            {"bag_tab_name": "More", "bag_type": "8"}, {"bag_tab_name": "News"}]})";
        // The order here gives the cell numbers: 1 is the firework, 2 the cake, 3 the fish. The
        // kind comes once as text and twice as a number, so both forms have to be read. The
        // firework alone is marked as new.
        answers["bag/bagList"] = R"({"code": "0", "bag_list": {"total": "3", "list": [
            {"bag_id": "5", "bag_type": 23, "item_id": "2301", "item_name": "Firework", "is_new": 1},
            {"bag_id": "6", "bag_type": "14", "item_id": "1402", "item_name": "Cake", "item_count": 3},
            {"bag_id": "7", "bag_type": 18, "item_id": "9", "item_name": "<b>Koi"}]}})";
        HaveDownloaded("firework", "models/props/firework.glb");
        auto node = Create<Node>("Player");
        engine::BuildTemplate("Charactor/FE_standard", node)
            ->GetOrAdd<engine::Animator>()
            ->SetGraph(*engine::FindAsset<engine::AnimatorGraph>("person"));
        // Tools change the speed and the scale of the role set here, so the tests read both from
        // this player.
        player = node->Add<Player>();
        PlayerController::GetInstance()->SetRole(player);
    }
    // Replaces a row that has the same id, which lets a test give a known item another place or
    // effect. 2301 alone gets a prefab, the name under which the constructor registers the
    // downloaded model.
    static void Row(const std::string& id, const char* type, const char* place,
                    const char* extend) {
        auto row = Create<CFG_Vantor_item>();
        row->id = id;
        row->item_type = type;
        row->item_prefab = id == "2301" ? "firework" : "";
        row->item_skeleton = place;
        row->item_extend = extend;
        CfgManager::Instance().dic_vantor_item[id] = row;
    }
    // The list is asked for after the tabs have been answered, hence two waits in a row. With one
    // of them the cells would not be there yet.
    void Open() {
        brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_BAG_VIEW);
        AwaitAnswers(); // the tabs
        AwaitAnswers(); // and what is there
        Run(0.3);
    }
    static bool IsOpen() { return bool(Node::FindBehaviour<BagView>()); }
    // The page is dereferenced without a check, so the bag must be open when this is called.
    static Ref<Node> Part(const std::string& path) {
        return Node::FindBehaviour<BagView>()->ThisNode().Find("Box/" + path);
    }
    // Looks into the first row, whose cells are numbered from 1. A row holds three things, so 1 to
    // 3 are the numbers that make sense.
    static Ref<Node> Cell(int number) {
        return Part("Things/Things/List/Viewport/Content/item(Clone)/" + ToText(number));
    }
    // Writes one page of the list, with the same count on each thing. The total is at least the
    // last id: Things(1, 60, 5) says 60, while Things(1, 60, 9, 90) says 90 and so announces 30
    // more on a later page.
    static std::string Things(int first, int last, int each, int total = 0) {
        Json list = Json::Array();
        for (int id = first; id <= last; ++id)
            list.Append(Json::Object({{"bag_id", id}, {"bag_type", 13}, {"item_count", each}}));
        const Json page = Json::Object({{"total", std::max(total, last)}, {"list", list}});
        return Json::Object({{"code", "0"}, {"bag_list", page}}).Write();
    }
    static Ref<engine::ScrollView> Place() {
        return Part("Things/Things/List")->Get<engine::ScrollView>();
    }
    // Reads the first cell of the front row. Things() puts one count on a whole page, so the
    // result does not depend on which row of that page is in front.
    static std::string FirstCount() {
        auto row = Place()->Get<engine::ListView>()->Rows().front();
        return row->ThisNode().Find("1/Cell/Count/Label")->Get<engine::Label>()->Text();
    }
    Ref<Player> player;
};

} // namespace

TEST_F(BagTest, ATapUsesAThingAndAnotherOnePutsItAway) {
    Open();
    ASSERT_TRUE(IsOpen() && Cell(3));
    EXPECT_EQ(Cell(3)->Find("Name")->Get<engine::Label>()->Text(), engine::PeersText("<b>Koi"));
    EXPECT_TRUE(Cell(1)->Find("Cell/New")->IsActive());
    Tap(Cell(3));
    EXPECT_TRUE(IsOpen()) << "a fish is only to have";
    Asked();
    Tap(Cell(1));
    AwaitAnswers();
    EXPECT_FALSE(IsOpen());
    // The whole text is compared, so this also shows that a firework is marked as seen but no
    // bag/bagUse is sent for it.
    EXPECT_EQ(Asked(), "bag/bagClick?bag_id=5 ");
    EXPECT_TRUE(FireworkModel::GetInstance()->IsComponentOnUse("5"));

    Open();
    EXPECT_TRUE(Cell(1)->Find("Cell/InUse")->IsActive());
    Tap(Cell(2)); // the hands are free for it
    AwaitAnswers();
    EXPECT_FALSE(FireworkModel::GetInstance()->IsComponentOnUse("5"));
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "1402");
    // Both numbers come from the row of 1402, "speed,2|shape,0.5".
    EXPECT_EQ(player->moveToolSpeed, 2);
    EXPECT_EQ(player->ThisNode().LocalScale().x, 0.5f);
    Open();
    Asked();
    Tap(Cell(2));
    AwaitAnswers();
    EXPECT_EQ(Asked(), "") << "putting away costs nothing";
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "");
    EXPECT_EQ(player->moveToolSpeed, 1);
    EXPECT_EQ(player->ThisNode().LocalScale().x, 1);

    // The tool is taken directly here, without the server. It must be in use when the page opens
    // and gone before the tap, so that the page still offers to put away something that is no
    // longer held.
    BagToolCtr::GetInstance()->UseBagTool("1402", "1");
    Open();
    BagToolCtr::GetInstance()->UnUseBagTool(); // the thing's time is over meanwhile
    Asked();
    Tap(Cell(2));
    AwaitAnswers();
    EXPECT_EQ(Asked(), "") << "another one is eaten";
}

TEST_F(BagTest, ARefusalLosesNothingAndCanBeTriedAgain) {
    // The good answers are kept aside and refusals put in their place, so that the same texts can
    // be given back one at a time below.
    auto tabs = std::exchange(answers["bag/bagTab"], R"({"code": "5"})");
    auto things = std::exchange(answers["bag/bagList"], R"({"code": "5"})");
    AllowErrors("Http request complete");
    Open();
    ASSERT_TRUE(Part("Things/Failed")->IsActive());
    // The list is still refused at this point. The second failure therefore shows up in the list's
    // own last row and not over the whole page, and each of the two has its own place to tap.
    answers["bag/bagTab"] = tabs;
    Tap(Part("Things/Failed"));
    AwaitAnswers();
    AwaitAnswers();
    EXPECT_FALSE(Part("Things/Failed")->IsActive());
    auto failed = Part("Things/Things/List/Viewport/Content/more(Clone)/Failed");
    ASSERT_TRUE(failed && failed->IsActive());
    answers["bag/bagList"] = things;
    Tap(failed);
    AwaitAnswers();
    ASSERT_TRUE(Cell(2));

    answers["bag/bagUse"] = R"({"code": "110143", "message": "There is none left"})";
    Tap(Cell(2));
    AwaitAnswers();
    // The tool must not be taken before the server agrees. The same tap works after the answer
    // changes, so a refusal leaves the cell usable.
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "");
    EXPECT_TRUE(Node::FindBehaviour<UniversalHnit>()) << "nobody is told";
    answers["bag/bagUse"] = R"({"code": "0"})";
    Tap(Cell(2));
    AwaitAnswers();
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "1402");
    EXPECT_FALSE(IsOpen());
}

TEST_F(BagTest, OnlyTheChosenTabShowsThePictureOfAChosenOne) {
    Open();
    // Gives two flags for a tab: whether its "Chosen" part is on and whether its plain picture is.
    // Exactly one of them should be on, so a chosen tab reads (true, false) and another one
    // (false, true).
    auto shown = [](const std::string& tab) {
        auto node = Part("Tabs/Viewport/Content/" + tab);
        return std::pair(node->Find("Chosen")->IsActive(), node->Find("Picture")->IsActive());
    };
    const std::pair chosen(true, false), plain(false, true);
    auto expect = [&](const std::string& tab) {
        for (const std::string one : {"8", "9"})
            EXPECT_EQ(shown(one), one == tab ? chosen : plain) << one;
    };
    expect("9"); // without a tap
    Tap(Part("Tabs/Viewport/Content/8"));
    AwaitAnswers();
    expect("8");
}

TEST_F(BagTest, ATabTellsWhatGoesOn) {
    // Three entries, one of them null. The one of type 2 and the null leave no row, so the first
    // row has to be the third entry.
    answers["activity/activityList"] = R"({"code": "0", "activity_list": [
        {"activity_type": "2", "activity_name": "Offer"}, null,
        {"activity_type": "4", "activity_name": "Moons"}]})";
    Open();
    Tap(Part("Tabs/Viewport/Content/-999"));
    AwaitAnswers();
    Run(0.1);
    auto rows = Part("Things/Things/List/Viewport/Content");
    auto row = rows->Find("item(Clone)");
    ASSERT_TRUE(row);
    EXPECT_EQ(row->Find("Name")->Get<engine::Label>()->Text(), "Moons") << "offers show themselves";
}

TEST_F(BagTest, PresentsAreOpenedSeveralAtOnce) {
    // Five of one thing, so the tap asks how many to open before anything goes to the server.
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"total": 1, "list": [
        {"bag_id": "1", "bag_type": "13", "item_id": "3", "item_count": 5, "item_count_type": 3}]}})";
    answers["bag/bagUse"] = R"({"code": "110143"})";
    AllowErrors("Http request complete");
    Open();
    Tap(Cell(1));
    Run(0.1);
    auto several = Part("About/Card/Several");
    ASSERT_TRUE(several->IsActive());
    several->FindDeep("scrollbar")->Get<engine::Slider>()->SetValue(3);
    Asked();
    // The first round is refused and must leave the question on the screen with its number; the
    // second is accepted and closes it. The answer is changed at the end of a round, so it counts
    // for the next one. The slider is not touched again, yet both rounds ask for three.
    for (bool isRefused : {true, false}) {
        Tap(several->Find("btn_sure"));
        AwaitAnswers();
        // Just the beginning is compared, because other requests may follow the use.
        EXPECT_TRUE(Asked().starts_with("bag/bagUse?bag_id=1&use_num=3 "));
        EXPECT_EQ(several->IsActive() && Part("About")->IsActive(), isRefused);
        answers["bag/bagUse"] = R"({"code": "0"})";
    }
    AllowErrors("Transferred a partial file");
    // This answer breaks off on the way. The client cannot know whether the things were used, so
    // it has to ask again for both the user's data and the list.
    answers["bag/bagUse"] = "-"; // the lost answer may have been a yes
    Tap(Cell(1));
    Run(0.1);
    Asked();
    Tap(several->Find("btn_sure"));
    AwaitAnswers();
    const std::string asked = Asked();
    EXPECT_TRUE(asked.contains("user/userInfo") && asked.contains("bag/bagList")) << asked;
}

TEST_F(BagTest, TheListStaysWhereItIsWhenAThingIsUsed) {
    answers["bag/bagList"] = Things(1, 60, 5);
    Open();
    // Scrolls as far as the list goes. A refresh that built the list anew from the top would bring
    // the offset back to 0.
    Place()->SetOffset(Place()->Room());
    Run(0.1);
    const float before = Place()->Offset().y;
    // Changed before the refresh, so that a count of 4 proves the new answer has arrived, and an
    // unmoved list is not just a list that was not refreshed.
    answers["bag/bagList"] = Things(1, 60, 4);
    UIBagCtr::GetInstance()->Refresh();
    AwaitAnswers();
    Run(0.3);
    EXPECT_NEAR(Place()->Offset().y, before, 100); // rows are measured as they come into sight
    EXPECT_EQ(FirstCount(), "4");
}

TEST_F(BagTest, MoreThingsComeAtOnceHoweverManyWereUsed) {
    answers["bag/bagList"] = Things(1, 60, 9, 90);
    // Things 61 to 90 are found under page 2 alone. Five refreshes must not move the page number
    // on, or these would be missed.
    answers["bag/bagList?page=2"] = Things(61, 90, 9);
    Open();
    for (int use = 0; use < 5; ++use) {
        UIBagCtr::GetInstance()->Refresh();
        AwaitAnswers();
    }
    // 60 things at three to a row make 20 rows, and one more stands for what is still to come.
    ASSERT_EQ(Place()->Get<engine::ListView>()->Count(), 21);
    Place()->SetOffset(Place()->Room());
    Run(0.1);
    AwaitAnswers();
    // All 90 are here, so 30 rows, and the extra one at the end is gone.
    EXPECT_EQ(Place()->Get<engine::ListView>()->Count(), 30);
}

TEST_F(BagTest, ARefusedPageLeavesNoOldNumbers) {
    AllowErrors("complete error");
    // The reference stays good while other answers are assigned, so the second page can be turned
    // into a refusal below without looking it up again.
    auto& second = answers["bag/bagList?page=2"] = Things(21, 40, 5);
    answers["bag/bagList"] = Things(1, 20, 5, 40);
    Open();
    Place()->SetOffset(Place()->Room());
    AwaitAnswers();
    // Back to the top, so that the count read later belongs to the first page, which is the one
    // that gets a new answer.
    Place()->SetOffset({});
    Run(0.1);
    // 40 things make 14 rows, the last of them with a single thing.
    ASSERT_EQ(Place()->Get<engine::ListView>()->Count(), 14);
    second = R"({"code": "7"})";
    answers["bag/bagList"] = Things(1, 20, 4, 40);
    UIBagCtr::GetInstance()->Refresh();
    AwaitAnswers();
    EXPECT_EQ(FirstCount(), "4");
    // The 20 things of the first page fill 7 rows, and the row for trying again is the eighth. The
    // things of page 2 are dropped, since their count of 5 would be out of date.
    EXPECT_EQ(Place()->Get<engine::ListView>()->Count(), 8) << "the last row offers to try again";
}

TEST_F(BagTest, WhatAnotherPhoneHasUsedUpGoes) {
    Open();
    ASSERT_TRUE(Cell(2));
    answers["bag/bagUse"] = R"({"code": "110143"})";
    // The list asked for after the refusal is empty. Both answers have to be in place before the
    // tap, since the client goes on to the list by itself.
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"total": 0, "list": []}})";
    ExpectError("code:110143");
    Tap(Cell(2));
    AwaitAnswers();
    EXPECT_TRUE(IsOpen());
    // The cell is switched off but not destroyed, so it can still be found and asked.
    EXPECT_FALSE(Cell(2)->IsActive());
}

TEST_F(BagTest, SenselessRowsHarmNobody) {
    answers["bag/bagTab"] = R"({"code": "0", "tab_list": [null, 7, {"bag_type": "9"}]})";
    // The null and the "x" take up no cell, so the things with bag_id 5, 6 and 7 stand in cells 1,
    // 2 and 3. Their item_id is not in the table, and the total and one of the counts make no
    // sense either.
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"total": -1, "list": [null, "x",
        {"bag_id": "5", "bag_type": 23, "item_id": "new", "item_count": "many"},
        {"bag_id": "6", "bag_type": "14", "item_id": "new"},
        {"bag_id": "7", "bag_type": 17, "item_id": "new"},
        {"bag_id": "8", "bag_type": 10, "item_id": "new"}]}})";
    for (auto [number, name] : {std::pair{1, "a firework"}, {2, "a tool"}, {3, "a rod"}}) {
        Open();
        ASSERT_TRUE(IsOpen() && Cell(number)) << name;
        Asked();
        Tap(Cell(number));
        AwaitAnswers();
        // Nothing may be spent on an item this client does not know; the user gets a message
        // instead.
        EXPECT_EQ(Asked().find("bagUse"), std::string::npos) << name;
        auto said = Node::FindBehaviour<UniversalHnit>();
        EXPECT_TRUE(said) << name;
        // The message is removed so that the next round cannot pass on the one left over from this
        // round.
        if (said)
            DestroyNow(&said->ThisNode());
        UIBagCtr::GetInstance()->Close();
        Run(0.1);
    }
}

TEST_F(BagTest, EachKindIsForSomethingElse) {
    answers["pets/petsFollowSimple"] = R"({"code": "5"})";
    // How many loudspeakers there are.
    answers["bag/bagInfo"] = R"({"code": "0", "bag_info": {"item_count": 5}})";
    AllowErrors("Http request complete");
    std::string heard;
    // Both listeners write into the local "heard", so they have to be taken off before the test
    // ends. That is also why the callbacks have names: Off gets the same object as On.
    Callback<int, Shared<BagList>, bool> prop = [&](int kind, const Shared<BagList>&, bool on) {
        heard = Format("prop {0} {1}", kind, on);
    };
    Callback<Shared<BagList>> seed = [&](const Shared<BagList>& thing) {
        heard = "seed " + std::string(thing->item_id);
    };
    Watcher::On(MoxEventType::ShowProp, prop);
    Watcher::On(MessageTypes::bag_seed_use, seed);
    // For each kind: whether the bag is still open after the tap, and what the listeners heard.
    // Kinds 21 and 22 share one message and differ in its number, 0 or 1.
    struct {
        int kind;
        bool staysOpen;
        const char* told;
    } cases[] = {{11, false, ""},
                 {15, true, ""},
                 {16, true, ""},
                 {20, true, ""}, // it is refused
                 {21, false, "prop 0 True"},
                 {22, false, "prop 1 True"},
                 {26, true, "seed 3"},
                 {28, false, ""}};
    for (const auto& c : cases) {
        answers["bag/bagList"] = engine::Replace(R"({"code": "0", "bag_list": {"total": 1, "list": [
                {"bag_id": "1", "bag_type": "KIND", "item_id": "3"}]}})",
                                                 "KIND", ToText(c.kind));
        Open();
        ASSERT_TRUE(IsOpen() && Cell(1)) << c.kind;
        Tap(Cell(1));
        AwaitAnswers();
        Run(0.1);
        EXPECT_EQ(IsOpen(), c.staysOpen) << c.kind;
        // Reading also empties the text, so what one kind told cannot count for the next.
        EXPECT_EQ(std::exchange(heard, ""), c.told) << c.kind;
        UIBagCtr::GetInstance()->Close();
        Run(0.1);
    }
    Watcher::Off(MoxEventType::ShowProp, prop);
    Watcher::Off(MessageTypes::bag_seed_use, seed);
}

TEST_F(BagTest, APetIsCalledAndSentAway) {
    answers["bag/bagList"] = R"({"code": "0", "bag_list": {"total": 1, "list": [
        {"bag_id": "1", "bag_type": "20", "item_id": "3"}]}})";
    // The same tap means two things. With no pet following, the request has type=1; when pet 3
    // follows already, it has type=2.
    for (auto [follows, asked] : {std::pair("", "type=1"), {"3", "type=2"}}) {
        MainAccountData::Instance()->userBase->pets_id = follows;
        Open();
        Asked();
        Tap(Cell(1));
        AwaitAnswers();
        // The blank at the end closes the request, so that type=1 does not also match a longer
        // number.
        EXPECT_TRUE(Asked().contains(Format("pets/petsFollowSimple?pets_id=3&{0} ", asked)));
    }
}

TEST_F(BagTest, WhatGoesIntoTheHandTakesThePlaceOfALamp) {
    auto tools = BagToolCtr::GetInstance();
    // Puts 1401 into the right hand, the place the firework of row 2301 needs. 1402 has no place,
    // so the two can be in use together and the spell stays.
    Row("1401", "1", "Hand_R|0,0,0", "UI,1");
    for (auto [tool, stays] : {std::pair{"1401", false}, {"1402", true}}) {
        tools->UseBagTool(tool, "1");
        ASSERT_EQ(tools->GetBagId(), tool);
        Open();
        Tap(Cell(1));
        Run(0.1);
        EXPECT_TRUE(FireworkModel::GetInstance()->IsComponentOnUse("5")) << tool;
        EXPECT_EQ(tools->GetBagId() == tool, stays) << tool;
        // Ends the firework, so that the next round starts with none in use and its check means
        // something.
        Watcher::Dispatch(MessageTypes::FireworkOnQuit);
    }
    Row("1701", "17", "", "");
    // A rod that comes as a reward is used without the bag page, yet it has to clear the hand as
    // well.
    auto rod = Json::Parse(R"({"reward_item": [{"item_id": "1701", "item_type": "3"}]})");
    tools->UseBagTool("1401", "1");
    RewardUse::Of(*engine::FromJson<RewardData>(*rod))->action();
    EXPECT_EQ(tools->GetBagId(), "") << "just won";
    Watcher::Dispatch(MessageTypes::fishPickUpExitController);
    // The lamp is taken up again because the rod has just replaced it; otherwise the next check
    // would pass by itself.
    tools->UseBagTool("1401", "1");
    EXPECT_TRUE(FpsController::FpsPersonController::InitController(true));
    EXPECT_EQ(tools->GetBagId(), "") << "a toy gun that lay in the room";
}

TEST_F(BagTest, WhoIsCarriedOffLeavesTheBagAlone) {
    auto controllers = brask::uikit::Emvc::Inst()->ControllerMgr();
    controllers->RegistAndInit(EnumUIController::UIBagEnterCtr, "UIBagEnterCtr");
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    CLoadComponent::GetInstance(); // which shows and hides the way to it
    Run(0.1);
    auto canOpen = [] { return bool(Node::FindInWorld("tran_bg")); };
    ASSERT_TRUE(canOpen());
    Open();
    // Tells the listeners that the user is taken up by an action with somebody, or free again. The
    // first must close the open bag and hide the button, the second brings the button back.
    auto tell = [](bool busy) {
        Watcher::Dispatch(MessageTypes::ComponentInteractionState, busy,
                          busy ? UseInteractionState::doubleActionImageCard
                               : UseInteractionState::None);
    };
    tell(true);
    Run(0.1);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(canOpen());
    tell(false);
    EXPECT_TRUE(canOpen());
}

TEST_F(BagTest, WhoHoldsALampIsOfferedNoActions) {
    auto page = engine::BuildTemplate("UI/SceneModule/UIRefreshScene", At("UGUI/UGUIRoot"));
    Run(0.1);
    auto tools = BagToolCtr::GetInstance();
    auto actions = page->FindDeep("yusheBtn");
    tools->UseBagTool("1401", "1");
    // The message asks for the actions to be shown while a tool is held. It must be remembered,
    // not dropped, because they have to appear as soon as the tool is put away, with no second
    // message.
    Watcher::Dispatch(MessageTypes::Showyushebtn, true); // the avatar has got up from a seat
    EXPECT_FALSE(actions->IsSwitchedOn());
    tools->UnUseBagTool();
    EXPECT_TRUE(actions->IsSwitchedOn());
    DestroyNow(page);
}

TEST_F(BagTest, AnotherPageEndsThePlacingOfAVehicle) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UIBagEnterCtr,
                                                               "UIBagEnterCtr");
    brask::uikit::Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::OPEN_CREATE_BAG_VIEW);
    Run(0.1);
    // An empty thing is enough to start the placing, which shows as the node "tran_use".
    Watcher::Dispatch(UIBagEnterCtr::bagEnterSetData, Create<BagList>());
    ASSERT_TRUE(Node::FindInWorld("tran_use"));
    // Opening and closing the bag must end the placing and leave the ordinary button behind.
    Open();
    UIBagCtr::GetInstance()->Close();
    EXPECT_FALSE(Node::FindInWorld("tran_use"));
    EXPECT_TRUE(Node::FindInWorld("tran_bg")) << "there is no way to the bag any more";
}

TEST_F(BagTest, ASpellStaysInTheRoomWhereItWasCast) {
    AllowErrors("没有animator"); // the user has no body
    Open();
    Tap(Cell(2));                    // the cake
    // The order matters: the tap sends the request, then the player is replaced, and the answer
    // comes last. A spell that looked up the current player at that moment would land on the new
    // one.
    DestroyNow(&player->ThisNode()); // the user is in the next place before the server answers
    player = Create<Node>("Player")->Add<Player>();
    PlayerController::GetInstance()->SetRole(player);
    AwaitAnswers();
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "");
    EXPECT_EQ(player->ThisNode().LocalScale().x, 1);
}

TEST_F(BagTest, ASpellWhoseAnswerWasLostIsNotWasted) {
    AllowErrors("Transferred a partial file");
    // The server may have counted the use, so the spell is given all the same.
    answers["bag/bagUse"] = "-";
    BagUse::TakeTool("1402", "6");
    Await([] { return BagToolCtr::GetInstance()->GetBagId() == "1402"; });
}

TEST_F(BagTest, ASpellIsNotWastedOnWhoSits) {
    Asked();
    // While the user sits, the request itself is held back, so no cake is spent.
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::SingleAction;
    BagUse::TakeTool("1402", "6"); // for instance offered after cooking
    AwaitAnswers();
    EXPECT_EQ(Asked(), "");
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
    BagUse::TakeTool("1402", "6");
    CLoadComponent::GetInstance()->currentInteractionStateEnum =
        UseInteractionState::SingleAction; // the user sits down before the answer
    AwaitAnswers();
    Run(0.1);
    // By now the cake is paid for, but a seated user cannot take it. It waits until the state is
    // None again and is then applied without another request.
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "");
    CLoadComponent::GetInstance()->currentInteractionStateEnum = UseInteractionState::None;
    Run(0.1);
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "1402");
}

TEST_F(BagTest, AToolTakesWhatThereIs) {
    auto tools = BagToolCtr::GetInstance();
    Row("1501", "5", "Wing_L|0,0,0", "speed,2"); // a bone that nobody has
    tools->UseBagTool("1501", "1");
    // The tool counts as taken even though there is nowhere to hang its model.
    EXPECT_EQ(tools->GetBagId(), "1501");
    Row("1502", "5", "", "walk,cook_stir"); // one clip of its own
    tools->UseBagTool("1502", "1");
    // The clip is loaded in the background, so the test waits for it. One clip is enough for the
    // tool to change how the user moves.
    Await([&] { return bool(tools->walkClip); });
    EXPECT_TRUE(tools->NeedChangeAni());
}

TEST_F(BagTest, ASpellEndsByItselfAndTheRoomTakesTheBagAlong) {
    BagToolCtr::GetInstance()->UseBagTool("1402", "1");
    // The row gives 5000 milliseconds: after 4.5 seconds the spell still works, after 5.5 it is
    // over.
    Run(4.5);
    EXPECT_EQ(player->moveToolSpeed, 2);
    Run(1);
    EXPECT_EQ(player->moveToolSpeed, 1);
    BagToolCtr::GetInstance()->UseBagTool("1401", "1");
    // 2301 is of kind 23. Refusing it must leave the tool that is already held.
    BagToolCtr::GetInstance()->UseBagTool("2301", "1"); // no tool
    EXPECT_EQ(BagToolCtr::GetInstance()->GetBagId(), "1401");
    EXPECT_FALSE(BagToolCtr::GetInstance()->NeedChangeAni()) << "it has no clips to walk by";

    CameraController::GetInstance()->Init();
    Open();
    EXPECT_TRUE(HeldCamera::IsHeld());
    // Closing on a change of scene must also let go of the camera, which the open bag was holding.
    Watcher::Dispatch(RefreshSceneController::Refreshscene_scenechange);
    Run(0.1);
    EXPECT_FALSE(IsOpen());
    EXPECT_FALSE(HeldCamera::IsHeld());
}

TEST_F(BagTest, ASpellEndsInALargeSeatToo) {
    auto seat = Create<Node>("Seat");
    seat->SetLocalScale({3, 2, 3});
    BagToolCtr::GetInstance()->UseBagTool("1402", "1");
    player->ThisNode().SetParent(seat);
    BagToolCtr::GetInstance()->UnUseBagTool();
    // The size in the world is compared, not the local one. In a seat scaled 3, 2, 3 the local
    // scale has to become 1/3, 1/2, 1/3 for the user to be of normal size.
    EXPECT_NEAR((player->ThisNode().Scale() - Vector3::One).Length(), 0, 0.001f);
}

TEST_F(BagTest, TheLocalServerCounts) {
    LocalServer server;
    auto ann = Create<Guest>(server.Api(), "Ann");
    // Writes the list as one line, in the order the server gives it, so a single comparison covers
    // order, counts and the mark for new things.
    auto counts = [&](const char* order = "0") {
        std::string counts;
        const Json reply = ann->Ask("bag/bagList", {{"bag_type", "14"}, {"orderType", order}});
        for (const Json& thing : reply["bag_list"]["list"].Items())
            counts += thing["item_name"].AsText() + " " + thing["item_count"].AsText() +
                      (thing["is_new"].AsInt() ? " new, " : ", ");
        return counts;
    };
    auto use = [&](const char* bagId, const char* number) {
        return ann->Ask("bag/bagUse", {{"bag_id", bagId}, {"use_num", number}})["code"].AsText();
    };
    EXPECT_EQ(counts(), "Lantern 1 new, Mouse cake 3, ");
    EXPECT_EQ(counts("1"), "Mouse cake 3, Lantern 1 new, ");
    // Looking at a thing takes its mark away but not the thing: the lantern is listed later
    // without "new".
    ann->Ask("bag/bagClick", {{"bag_id", "2"}});
    EXPECT_EQ(use("2", "1"), "0"); // a lantern lasts
    EXPECT_EQ(use("3", "2"), "0");
    // Two are asked for and one is left. The refusal must not take that one, which the next count
    // confirms.
    EXPECT_NE(use("3", "2"), "0") << "there is one left";
    EXPECT_EQ(counts(), "Lantern 1, Mouse cake 1, ");
    EXPECT_EQ(use("3", "1"), "0");
    // At zero the cake leaves the list and is not shown with a count of 0.
    EXPECT_EQ(counts(), "Lantern 1, ");
}
