// Painting more than the day's free pieces costs something, and nobody pays without a yes.
#include "engine/controls/DropDown.h"
#include "engine/controls/InputField.h"
#include "engine/web/WebRequest.h"
#include "room/RoomDoors.h"
#include "scene/document/ElementData.h"
#include "tests/net/Api.h"
#include "ugc/cloth/UICreateClothController.h"
#include "ugc/cloth/UICreateClothDataModel.h"
#include "ugc/create/ElementReplies.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumGameModel.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/EnumgGameProxy.h"

using brask::uikit::Emvc;

namespace {

class ClothPriceTest : public Api {
protected:
    // Choose merely changes the model, so the controller has to be registered before it, to react
    // to the change and ask the server.
    ClothPriceTest() {
        Emvc::Inst()->ModelMgr()->RegisterModel(EnumGameModel::UICreateClothDataModel,
                                                Create<UICreateClothDataModel>());
        Emvc::Inst()->ProxyMgr()->RegistAndInit(EnumgGameProxy::UICreateClothProxy,
                                                "UICreateClothProxy");
        Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UICreateClothController,
                                                     "UICreateClothController");
    }
    // Chooses a garment, and gives how often the server was asked to begin one.
    long Choose(const std::string& bag, const char* answer = "") {
        // Questions from an earlier call would be counted again below.
        questions.clear();
        auto cloth = Create<ElementData>();
        // The same id as in Listed, so that the server's list speaks of this very garment.
        cloth->element_id = "tee";
        cloth->bag_id = bag;
        UICreateClothDataModel::Get()->UpdateData(UICreateClothDataModel::Cloth, cloth);
        // With the answers held back, the first question is out but open when the user leaves.
        // Only then may the answer come, so it meets somebody who is already on the way.
        if (holds) { // a friend calls the user away
            Await([&] { return questions.size() == 1; });
            RoomDoors::SetOut();
            holds = false;
        }
        Settle();
        // An empty answer means that no question about money is expected, so nothing is tapped.
        // "Sure" and "Cancel" are the names of the buttons in the box.
        if (*answer)
            Tap(Format("UGUI/UILayerPop/hintbillboard/GB/{0}", answer));
        // What the tap sets off has to be finished before the questions are counted.
        Settle();
        return std::ranges::count_if(
            questions, [](const auto& asked) { return asked.path.ends_with("elementUgcEnter"); });
    }
    // The server's list with the one garment: Listed("12") says that it was begun as bag 12,
    // Listed("") that it wasn't.
    static std::string Listed(const std::string& bag) {
        return R"({"code": "0", "element_list": {"list": [{"element_id": "tee", "bag_id": ")" +
               bag + R"("}]}})";
    }
    // Five pieces a day are free, so Times(4) leaves one of them and Times(5) none.
    static std::string Times(int now) {
        return Format(R"({"code": "0", "ugc_times_max": 5, "need_jb": 20, "ugc_times_now": {0}})",
                      now);
    }

private:
    // Waits for the requests and for the app itself, then half a second more, so that a box has
    // time to appear.
    static void Settle() {
        Await([] { return !engine::WebRequest::IsAnyUnderWay() && !IsBusy(); });
        Run(0.5);
    }
};

} // namespace

TEST_F(ClothPriceTest, OnlyWithAYes) {
    const std::string refusal = R"({"code": "1"})"; // what follows is refused
    AllowErrors("code:1");
    // The answers follow the order of the questions: how many were made, what was begun, and the
    // beginning itself. Refusing the last one lets the test count the attempt without opening a
    // painting.
    answers = {Times(4), Listed(""), refusal};
    EXPECT_EQ(Choose(""), 1) << "a free one";
    answers = {Times(5), Listed(""), refusal};
    EXPECT_EQ(Choose("", "Cancel"), 0);
    EXPECT_EQ(Choose("", "Sure"), 1);
}

// The list in which the garment was tapped may be old, and not know that it was begun.
TEST_F(ClothPriceTest, WhatWasBegunIsFreeUntilItIsFinished) {
    const std::string refusal = R"({"code": "1"})";
    AllowErrors("code:1");
    // The tapped garment knows its bag in the first round and not in the second. Both times the
    // server's list says 12, so it begins without a question about money, although the free pieces
    // are used up.
    for (const char* known : {"12", ""}) {
        answers = {Times(5), Listed("12"), refusal};
        EXPECT_EQ(Choose(known), 1);
        EXPECT_TRUE(questions.back().body.contains("bag_id=12")) << "it counts as another one";
    }
    // Here the garment still names bag 12 but the server doesn't, so it counts as a new piece,
    // which costs something and can be declined.
    answers = {Times(5), Listed(""), refusal};
    EXPECT_EQ(Choose("12", "Cancel"), 0) << "finished on another phone";
}

TEST_F(ClothPriceTest, NothingBeginsOnTheWayToAFriend) {
    // With 4 made the piece would begin at once, with 5 it would first ask for money; on the way,
    // neither may happen.
    for (int made : {4, 5}) {
        answers = {Times(made)};
        // Choose lets go of the answers and clears this, so it has to be set again for each round.
        holds = true;
        EXPECT_EQ(Choose(""), 0);
        EXPECT_FALSE(Node::FindInWorld("hintbillboard")) << "it asks for money there";
    }
}

TEST_F(ClothPriceTest, WhatItCostsStaysWhileThePaintingIsMended) {
    auto limit = UICreateClothDataModel::Get()->PriceLimit = Create<UGCSettingPrice>();
    // The price of 50 lies between these limits, so they give no reason to change it.
    limit->jb_min = 10;
    limit->jb_max = 100;
    auto open = [] {
        SendMessage(GameCustomEvent::OPEN_CLOTHUPLOAD_VIEW);
        Run(0.1);
    };
    open();
    Tap("sellBtn");
    At("PriceInput")->Get<engine::InputField>()->SetText("50");
    // Hiding the page and opening it again is what must not lose the price.
    Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UICreateClothUploadView)->Hide();
    open();
    EXPECT_EQ(TextAt("PriceInput"), "50");
}

TEST_F(ClothPriceTest, TheWaysToSellComeTheNextTimeWhenTheyWereRefused) {
    AllowErrors("code:7");
    answers = {R"({"code": "7"})",
               R"({"code": "0", "element_sell_types": [{"sell_type_name": "Once"}]})"};
    // The first opening is refused and offers nothing; the second must ask again, and gets one
    // way.
    for (const std::size_t ways : {0u, 1u}) {
        SendMessage(GameCustomEvent::OPEN_CLOTHUPLOAD_VIEW);
        AwaitAnswers();
        Tap("sellBtn");
        auto page = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::UICreateClothUploadView);
        EXPECT_EQ(At("Dropdown")->Get<engine::DropDown>()->Options().size(), ways);
        page->Hide();
    }
}
