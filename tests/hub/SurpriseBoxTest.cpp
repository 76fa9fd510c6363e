// Surprise boxes: whatever becomes of an opening, the user hears of it, pays once, and can open the next one.
#include "engine/controls/Button.h"
#include "tests/net/Api.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/GameCustomEvent.h"

using brask::events::GameCustomEvent;
using brask::uikit::Emvc;

namespace {

// A test queues what the server will say in answers, in the order in which the client will ask,
// and questions keeps what the client did ask. Counting the questions is how a test sees whether a
// tap has paid twice, or whether a page asked for its record again.
class SurpriseBoxTest : public Api {
protected:
    SurpriseBoxTest() {
        for (auto id : {EnumUIController::EyelessBoxFirstController,
                        EnumUIController::EyelessBoxSecondController,
                        EnumUIController::EyelessBoxRewardController})
            Emvc::Inst()->ControllerMgr()->RegistAndInit(id, EnumName(id));
    }
    // Opens the page and waits for it.
    void Open(GameCustomEvent page, const char* path) {
        Emvc::Inst()->EventBus()->Broadcast(page, std::string("1"));
        Await([&] { return bool(Node::FindInWorld(path)); });
        Run(0.1);
    }
    static void Close(GameCustomEvent page) {
        Emvc::Inst()->EventBus()->Broadcast(page);
        Run(0.1);
    }
    static bool IsFree(const char* button) { return !At(button)->Get<engine::Button>()->IsBusy(); }
    // What the user is told.
    static std::string Hint() {
        // Reads the notice and destroys it at once, so that the next call has to wait for a new
        // one instead of reading this one again.
        Await([] { return bool(Node::FindInWorld("UGUI/UILayerSys/UniversalHnit")); });
        std::string text = TextAt("UGUI/UILayerSys/UniversalHnit");
        DestroyNow(At("UGUI/UILayerSys/UniversalHnit"));
        return text;
    }
    static std::string Prizes(const char* list) {
        // The list goes in as raw JSON, so a test can also pass something that is no list, such as
        // a quoted "none".
        return R"({"code": "0", "message": "success", "one": 7, "list": )" + std::string(list) +
               "}";
    }

    static constexpr const char
        *Box = "UGUI/UILayerGuide/EyelessBoxFirstVerticalView/EyelessBoxFirstVerticalView/Sheet/"
               "Buttons/One",
        *Shelf = "UGUI/UILayerGuide/EyelessBoxSecondVerticalView/EyelessBoxScondVerticalView/Sheet/"
                 "Draw",
        *Won = "UGUI/UILayerSys/EyelessBoxRewardVerticalView/EyelessBoxRewardVerticalView/Middle";
    // Numbers come both bare and quoted here, as in one and ten or the ids 1 and "2", and the
    // client has to take either. Neither box carries blind_box_draw, so the shelf counts both as
    // left.
    static constexpr const char* Record = R"({"code": "0", "blind_box": {"type": "zs", "one": 5,
        "ten": "50", "list": [{"blind_box_id": 1, "blind_box_name": "Rose"},
                              {"blind_box_id": "2", "blind_box_name": "Hat"}]}})";
};

} // namespace

TEST_F(SurpriseBoxTest, AFailedOpeningLocksNothing) {
    const std::string again = "The box didn't open. Try again.";
    // A refusal shows the server's own message if it has one. Without one, or when code 0 comes
    // with a list that holds no prize, the general sentence stands in.
    const std::pair<std::string, std::string> failures[] = {
        {R"({"code": "110150", "message": "There are none today"})", "There are none today"},
        {R"({"code": "110151"})", again},
        {Prizes("[]"), again},
        {Prizes(R"("none")"), again},
        {Prizes("[null, 7]"), again},
    };
    answers = {Record};
    for (const auto& [answer, hint] : failures)
        answers.push_back(answer);
    answers.push_back(Prizes(R"([{"blind_box_id": "99"}])")); // a box that this client doesn't know
    AllowErrors("code:1101");
    Open(GameCustomEvent::EyelessBoxFirstView_Open, Box);
    std::size_t asked = 1;
    for (const auto& [failure, hint] : failures) {
        Tap(Box);
        Await([&] { return questions.size() > asked && !IsBusy(); });
        // Counts up as it compares: 2 questions after the first failure, 6 after the fifth. A
        // client that retried by itself would be ahead of that.
        EXPECT_EQ(questions.size(), ++asked) << "it may cost twice: " << failure;
        EXPECT_EQ(Hint(), hint);
        EXPECT_FALSE(Node::FindInWorld(Won)) << failure;
    }
    Tap(Box);
    Await([&] { return bool(Node::FindInWorld(Won)); });
}

// It may have opened: the page asks anew when it comes back.
TEST_F(SurpriseBoxTest, AfterALostAnswerTheBoxIsAskedForAnew) {
    AllowErrors("blindboxDraw");
    // The second answer is the lost one. The third is Record with the Rose marked as drawn, which
    // is how the server would tell that the opening did go through.
    answers = {Record, "-", engine::Replace(Record, R"("Rose")", R"("Rose", "blind_box_draw": 1)")};
    Open(GameCustomEvent::EyelessBoxFirstView_Open, Box);
    Tap(Box);
    Await([&] { return questions.size() > 1 && !IsBusy(); });
    EXPECT_FALSE(Node::FindInWorld(Won));
    AwaitAnswers();
    Close(GameCustomEvent::EyelessBoxFirstView_Close);
    Open(GameCustomEvent::EyelessBoxFirstView_Open, Box);
    // Had the page reused the record it knew, the last question would still be the one that the
    // tap sent.
    EXPECT_TRUE(questions.back().path.ends_with("blindboxEnter"));
}

TEST_F(SurpriseBoxTest, ABoxWithoutAPriceIsAskedForAnew) {
    answers = {R"({"code": "110149", "message": "That is over"})",
               R"({"code": "0", "blind_box": {"type": 5, "list": [7]}})", Record,
               Prizes(R"([{"blind_box_id": "1"}])")};
    AllowErrors("code:1101");
    Emvc::Inst()->EventBus()->Broadcast(GameCustomEvent::EyelessBoxFirstView_Open,
                                        std::string("1"));
    EXPECT_EQ(Hint(), "That is over");
    Open(GameCustomEvent::EyelessBoxFirstView_Open, Box);
    Tap(Box);
    EXPECT_EQ(Hint(), "The box didn't open. Try again.");
    Close(GameCustomEvent::EyelessBoxFirstView_Close);
    Open(GameCustomEvent::EyelessBoxFirstView_Open, Box);
    Run(0.5); // a quick tap would count as a second one on the page of before
    Tap(Box);
    Await([&] { return bool(Node::FindInWorld(Won)); });
    // Three openings of the page and one paid box. The tap on the page without a price must not
    // have asked the server.
    EXPECT_EQ(questions.size(), 4u);
}

// Whoever leaves the page while its light still runs has won all the same.
TEST_F(SurpriseBoxTest, TheShelfKnowsWhatIsGone) {
    constexpr const char* Left = "UGUI/UILayerGuide/EyelessBoxSecondVerticalView/"
                                 "EyelessBoxScondVerticalView/Sheet/Head/Left";
    // The last record gets the mark before the names of both boxes, so nothing is left in it; that
    // is where "All yours" comes from.
    answers = {
        Record, Prizes(R"([{"blind_box_id": 2, "exchange_jb": "30"}])"),
        R"({"code": "110150", "message": "All of it is yours"})",
        engine::Replace(Record, R"("blind_box_name")", R"("blind_box_draw": 1, "blind_box_name")")};
    AllowErrors("code:1101");
    Open(GameCustomEvent::EyelessBoxSecondView_Open, Shelf);
    EXPECT_EQ(TextAt(Left), "Left: 2 of 2");
    Tap(Shelf);
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    Run(0.5);
    Tap("UGUI/UILayerGuide/EyelessBoxSecondVerticalView/EyelessBoxScondVerticalView/Top/Back");
    EXPECT_EQ(Hint(), "The box did open. Look into your bag.") << "the light still ran";
    Open(GameCustomEvent::EyelessBoxSecondView_Open, Shelf);
    // The client marks box 2 as gone in the record it holds, so reopening the shelf needs no third
    // question.
    EXPECT_EQ(questions.size(), 2u) << "it is known";
    EXPECT_EQ(TextAt(Left), "Left: 1 of 2");

    // Takes the third answer, a refusal. It shows that the held record is out of date, so a fourth
    // question follows without the user doing anything.
    Tap(Shelf); // the user has emptied it on another phone
    EXPECT_EQ(Hint(), "All of it is yours");
    EXPECT_TRUE(IsFree(Shelf));
    AwaitAnswers();
    EXPECT_EQ(TextAt(Left), "All yours") << "it must be asked for anew";
}

TEST_F(SurpriseBoxTest, WhoIsCalledAwayHearsOfThePrize) {
    const std::string prize = Prizes(R"([{"blind_box_id": 2}])");
    // One record serves both pages: the second page finds what the first one asked for, so its
    // first question is already the opening of a box.
    answers = {Record, prize, prize};
    MainAccountData::Instance()->userBase->zs = 50;
    for (auto [page, button] : {std::pair(GameCustomEvent::EyelessBoxFirstView_Open, Box),
                                {GameCustomEvent::EyelessBoxSecondView_Open, Shelf}}) {
        Open(page, button);
        Run(0.5); // a quick tap would count as a second one on the page of before
        Tap(button);
        AwaitAnswers();
        Run(0.5);
        Emvc::Inst()->ViewMgr()->PopAllView(true);
        EXPECT_EQ(Hint(), "The box did open. Look into your bag.") << button;
    }
}

TEST_F(SurpriseBoxTest, APageThatCoversTheShelfKeepsNoPrizeBack) {
    answers = {Record, Prizes(R"([{"blind_box_id": 2}])")};
    Open(GameCustomEvent::EyelessBoxSecondView_Open, Shelf);
    Tap(Shelf);
    Await([&] { return questions.size() == 2 && !IsBusy(); });
    Run(0.5);
    auto page = At("UGUI/UILayerGuide/EyelessBoxSecondVerticalView");
    page->SetActive(false);
    // Gives a prize that ignored the hidden page ample time to show up; checked at once, the next
    // line would prove little.
    Run(5);
    EXPECT_FALSE(Node::FindInWorld(Won)) << "it would lie over the other page";
    page->SetActive(true);
    Await([&] { return bool(Node::FindInWorld(Won)); });
    EXPECT_TRUE(IsFree(Shelf));
}

TEST_F(SurpriseBoxTest, NothingComesAfterTheLastPrize) {
    // Box 2 is gone already, marked with a quoted "1", so winning box 1 leaves nothing. Both the
    // Again button of the reward page and the shelf's own button have to take that into account.
    answers = {R"({"code": "0", "blind_box": {"type": "jb", "one": 50, "list": [
                   {"blind_box_id": "1"}, {"blind_box_id": "2", "blind_box_draw": "1"}]}})",
               Prizes(R"([{"blind_box_id": "1"}])")};
    Open(GameCustomEvent::EyelessBoxSecondView_Open, Shelf);
    Tap(Shelf);
    Await([&] { return bool(Node::FindInWorld(Won)); });
    EXPECT_FALSE(Node::FindInWorld(std::string(Won) + "/Card/Buttons/Again"));
    Close(GameCustomEvent::EyelessBoxRewardView_Close);
    EXPECT_FALSE(At(Shelf)->Get<engine::Button>()->IsInteractable());
}
