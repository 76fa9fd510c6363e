// What users see when they have got something.
#include "commerce/shop/GoodsSaveData.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "proto/records/RewardData.h"
#include "tests/net/Api.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"

using brask::uikit::Emvc;

namespace {

// Works on the reward page from outside: Give sends a reward as a message, Cells and Confirm read
// the labels that show then. So the tests hold for what a user sees, however the page keeps its
// data.
class RewardTest : public Api {
protected:
    RewardTest() {
        auto id = EnumUIController::CommonGetController;
        Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // The text must be whole JSON, braces included, since the parsed value is asked for at once.
    // Without a second argument the reward has an empty callback.
    static void Give(const std::string& reward, const Callback<>& confirm = {}) {
        Watcher::Dispatch(MessageTypes::Open_CommonGet_Reward,
                          engine::FromJson<RewardData>(Json::Parse(reward).value()), confirm);
        Run(0.1);
    }
    static std::string Cells() {
        std::string names;
        // Every child counts as a cell here, unlike in the lists of tasks, whose first child is a
        // template. One comparison thus checks number, order and text of the cells.
        for (Node* cell : Node::FindInWorld("ElementList")->FindDeep("Content")->Children())
            names += (names.empty() ? "" : "|") + cell->Find("Name")->Get<engine::Label>()->Text();
        return names;
    }
    static std::string Confirm() {
        return Node::FindInWorld("Confirm")->GetBelow<engine::Label>()->Text();
    }
};

} // namespace

// A case has the inside of a JSON object, the cells and the label of the button. The label offers
// an action if there is one single thing to use. Money beside it doesn't matter: 50 coins and a
// cat still give "Try it now", but a car, a rose and a cat give "Lovely!".
TEST_F(RewardTest, ListsEverythingAndOffersToUseASingleThing) {
    const std::string pet =
        R"("reward_pets": [{"pets_id": "1", "pets_name": "Cat", "pets_count": "1"}])";
    const std::string car = R"("reward_element": [{"element_id": "2", "element_type_id": "3",
                                "element_sub_type_id": "9", "element_name": "Car"}])";
    const std::string hat =
        R"("reward_element": [{"element_type_id": "1", "element_name": "Hat"}])";
    // Three edges in one: an empty list brings no cell, a count that is no number is left out, and
    // a name can't bring markup. Only its "<" is wrapped in noparse, which is enough to make the
    // label show the tag as text.
    const std::string rod = R"("reward_pets": [], "reward_item": [{"item_id": "4", "item_type": "3",
                                "item_name": "<b>Rod", "item_count": "x"}])";
    const std::string gift = R"("reward_gifts": [{"gifts_name": "Rose", "gifts_count": "5"}])";
    // Cells come in the page's own order: the last case names pet, element and gift, and shows
    // Car, Rose, Cat. An amount of -3 and a list that is null give no cell, and a count of 1 isn't
    // written out.
    const std::string cases[][3] = {
        {R"("reward_jb": 50, )" + pet, "50|Cat", "Try it now"},
        {R"("reward_jb": 20, "reward_zs": -3, )" + car, "20|Car", "Drive it now"},
        {hat, "Hat", "Lovely!"},
        {rod, "<noparse><</noparse>b>Rod", "Take it now"},
        {gift, "Rose ×5", "Lovely!"},
        {pet + ", " + car + R"(, "reward_item": null, )" + gift, "Car|Rose ×5|Cat", "Lovely!"},
    };
    for (const auto& [reward, cells, confirm] : cases) {
        Give("{" + reward + "}");
        EXPECT_EQ(Cells(), cells);
        EXPECT_EQ(Confirm(), confirm) << reward;
        Watcher::Dispatch(MessageTypes::Close_CommonGet);
        Run(0.1);
        EXPECT_FALSE(Node::FindInWorld("UICommonGet"));
    }
}

// The kinds spell the same five fields with different prefixes. GetRewardThingDatas brings them to
// one shape, so the same letters must come out whichever kind they went in by.
TEST_F(RewardTest, EachKindBringsItsWordsAndPictures) {
    auto reward = engine::FromJson<RewardData>(*Json::Parse(R"({
        "reward_element": [{"element_id": "a", "element_name": "b", "element_icon": "c", "element_desc": "d", "element_count": "e"}],
        "reward_item": [{"item_id": "a", "item_name": "b", "item_icon": "c", "item_desc": "d", "item_count": "e"}],
        "reward_gifts": [{"gifts_id": "a", "gifts_name": "b", "gifts_icon": "c", "gifts_desc": "d", "gifts_count": "e"}],
        "reward_pets": [{"pets_id": "a", "pets_name": "b", "pets_icon": "c", "pets_desc": "d", "pets_count": "e"}]})"));
    auto things = reward->GetRewardThingDatas();
    // Without this, a kind that is dropped would go unnoticed, for the loop checks only what is
    // there.
    ASSERT_EQ(things.size(), 4u);
    for (const auto& thing : things)
        EXPECT_EQ(engine::ToJson(thing).Write(),
                  R"({"id":"a","name":"b","icon":"c","desc":"d","count":"e"})");
}

TEST_F(RewardTest, WhatComesNextTakesThePlaceOfWhatShows) {
    std::string story;
    answers = {R"({"code": "0", "goods_list": [{"goods_name": "Hat", "goods_type_id": "1"}]})"};
    // This reward must wait for its answer, and the rewards of 1 and 2 coins overtake it. Its
    // callback gives yet another one, so a page has to open while one is being closed.
    Watcher::Dispatch(MessageTypes::Open_CommonGet_Shop2, List<std::string>{"7"}, Callback<>([&] {
                          story += "closed ";
                          Give(R"({"reward_jb": 4})");
                      }));
    Give(R"({"reward_jb": 1})", [&] { story += "first "; });
    Give(R"({"reward_jb": 2})", [&] { story += "second "; });
    Tap("Confirm");
    EXPECT_EQ(story, "") << "it was meant for the button that brought this";
    Await([&] { return questions.size() == 1 && !IsBusy(); });
    EXPECT_EQ(Cells(), "2") << "the hat has come late";
    EXPECT_EQ(Confirm(), "Lovely!");
    Run(0.3);
    Tap("Confirm"); // also when a coin flies by
    // The callback of the 1 coin is dropped, since 2 coins took its place before anybody confirmed
    // it. The shop's callback runs although its hat never showed, and brings the 4.
    EXPECT_EQ(story, "closed second ");
    EXPECT_EQ(Cells(), "4");
    // The first tap comes right after the 4 coins and must not close them. The second comes more
    // than a second later and does.
    for (bool isSeen : {false, true}) {
        engine::Touch::Down({20, 200}), engine::Touch::Up(); // a tap beside the page
        Run(0.1);
        EXPECT_EQ(bool(Node::FindInWorld("UICommonGet")), !isSeen)
            << "a tap in haste was meant for what showed before";
        Run(1);
    }
    EXPECT_EQ(story, "closed second ");
}

// When an answer is lost, a toast says so at once. The client then looks itself, and finds the reward.
TEST_F(RewardTest, NothingOlderIsReadOverIt) {
    Toast("没有收到回应,请先查看是否已成功", 3);
    Run(0.5);
    auto toast = At("UGUI/UILayerSys/UniversalHnit")->Get<engine::CanvasGroup>();
    // The toast must be seen in full first, or the 0 below would prove nothing.
    ASSERT_EQ(toast->Alpha(), 1);
    Give(R"({"reward_jb": 20})");
    Run(0.5);
    EXPECT_EQ(toast->Alpha(), 0);
}

// The page opens before the account has the coins. The purse must follow a change that comes while
// it shows: 50 and 20 make 70.
TEST_F(RewardTest, MoneyThatIsCountedLaterShowsInItsPurse) {
    Give(R"({"reward_jb": 20})");
    MainAccountData::Instance()->CalculateMoney(20, 0); // the answer that had it was lost
    EXPECT_EQ(Node::FindInWorld("jinbiText")->Get<engine::Label>()->Text(), "70");
}

TEST_F(RewardTest, WhatAGameOfARoomBringsIsTakenAtOnce) {
    auto id = EnumUIController::RoomGameRewardCtr;
    Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    answers = {R"({"code": "0"})", R"({"code": "0", "ajb": 5, "azs": 2})"};
    // The first game brings no money, so no page may open. The second brings 5 and 2. As a number,
    // the flag is also the count of questions to get past: more than 0, then more than 1.
    for (const bool brings : {false, true}) {
        Watcher::Dispatch(MessageTypes::Open_Reward, std::string("darts 7"));
        Await([&] { return questions.size() > std::size_t(brings); });
        Run(0.1);
        EXPECT_TRUE(brings || !Node::FindInWorld("UICommonGet"));
    }
    // Nobody is kept busy until the answer comes.
    Await([] { return bool(Node::FindInWorld("UICommonGet")); });
    EXPECT_EQ(Cells(), "5|2");
}

TEST_F(RewardTest, BoughtClothesCanBeWornAtOnceInTheShopOnly) {
    auto line = Create<GoodsSaveData>();
    line->goods_id = "7";
    line->goods_num = 1;
    // A cart comes as records or as bare ids, and both must work with both messages, which makes
    // four rounds.
    const Any carts[] = {List<Shared<GoodsSaveData>>{line}, List<std::string>{"7"}};
    for (const Any& cart : carts)
        for (const auto& [event, confirm] :
             {std::pair{MessageTypes::Open_CommonGet_Shop, "Wear it now"},
              std::pair{MessageTypes::Open_CommonGet, "Lovely!"}}) {
            questions.clear();
            answers = {
                R"({"code": "0", "goods_list": [{"goods_name": "Hat", "goods_type_id": "1"}]})"};
            Watcher::Dispatch(event, cart, Callback<>());
            // The cart has no names, so "Hat" can only come from the server's answer.
            Await([] { return Cells() == "Hat"; });
            EXPECT_EQ(Confirm(), confirm);
            Watcher::Dispatch(MessageTypes::Close_CommonGet);
            Run(0.1);
        }
}
