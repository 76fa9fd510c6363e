/*
 * Plays through the messages and questions laid over the pages: toasts, rising prompts, tips,
 * yes-or-no dialogs, notices and long-press hints. Each test shows something by its public call or
 * by an event, lets pretended time run through fades and timers, and then looks at nodes by path,
 * at their text and alpha and at what a tap would meet. Answers gather in one string in the order
 * they come, which shows who was answered, how and when. Dialogs run by a controller need that
 * controller registered first.
 */
#include "animaker/TipBtn.h"
#include "config/tables/DataController.h"
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Rectangle.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"
#include "ui/dialogs/HintBillboard.h"
#include "ui/dialogs/LeaveQuestion.h"
#include "ui/dialogs/MessagePlate.h"
#include "ui/dialogs/PromptController.h"
#include "ui/dialogs/UIOptionController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIController.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/mvc/GameCustomEvent.h"
#include "ui/mvc/LandScapeChange.h"
#include "ui/mvc/ViewCfgTemplate.h"
#include "ui/older/NoticePrefab.h"
#include "ui/older/UIPrompt.h"
#include "util/CustomUtils.h"

namespace {

// Holds the paths at which the shared toast and the shared question appear, and the record of
// answers. A path only leads somewhere once its dialog has been shown for the first time.
class DialogsTest : public UiRoots {
protected:
    static constexpr const char* Toast = "UGUI/UILayerSys/UniversalHnit";
    static constexpr const char* Question = "UGUI/UILayerPop/hintbillboard";

    // The node must exist and carry a CanvasGroup. A dialog that has faded out is still found and
    // has alpha 0, so this tells seen from unseen where the node's existence can't.
    static float Alpha(std::string_view path) {
        return At(path)->Get<engine::CanvasGroup>()->Alpha();
    }

    // Writes every answer down as "name:yes ".
    Callback<bool> Note(const std::string& name) {
        // The name is copied because dialogs keep the callback longer than this call lasts. The
        // fixture itself is only pointed to, so the callback is for use within the test.
        return [this, name](bool yes) { answers += name + (yes ? ":yes " : ":no "); };
    }
    std::string answers;
};

} // namespace

// -- Toasts ------------------------------------------------------------------------------------------

TEST_F(DialogsTest, ANewToastTakesThePlaceAndTimeOfTheOneBefore) {
    UniversalHnit::Hide(); // does nothing before there was a toast
    UniversalHnit::Show(2, "取消");
    Run(0.5);
    EXPECT_EQ(TextAt(Toast), "Cancel");
    UniversalHnit::Show(2, "确定");
    EXPECT_EQ(TextAt(Toast), "OK");
    // The second toast is now 1.9 of its 2 seconds old, but 2.4 have passed since the first. On
    // the first one's clock it would have gone already.
    Run(1.9);
    EXPECT_EQ(Alpha(Toast), 1);
    EXPECT_FALSE(CanTap(At(std::string(Toast) + "/Plate"))) << "what lies behind it can be tapped";
    Run(0.4);
    EXPECT_EQ(Alpha(Toast), 0);
    EXPECT_TRUE(CanTap(Behind()));

    // The layer is part of the toast's path: this one stands below the popup root, apart from the
    // one above. It is hidden before a frame has run and must still end up invisible.
    UniversalHnit::Show(2, "确定", UILayer::Popup);
    UniversalHnit::Hide();
    Run(0.3);
    EXPECT_EQ(Alpha("UGUI/UILayerPop/UniversalHnit"), 0);
}

TEST_F(DialogsTest, WhatShowsWhileItsRootIsOffIsNotLeftOver) {
    auto root = At("UGUI/UILayerSys");
    engine::BuildTemplate("UI/Common/UIPrompt", root);
    Run(0.02);
    // Adds the toast's alpha, 1 when fully there, to the number of active prompts. So 2 means both
    // are showing, and a toast that is still fading would show up as a fraction.
    auto shown = [&] {
        int count = 0;
        for (Node* item : UIPrompt::Instance()->ThisNode().Children())
            count += item->IsActive();
        return Alpha(Toast) + count;
    };
    UniversalHnit::Show(1, "取消");
    UIPrompt::Instance()->onShow("one");
    Run(0.5);
    EXPECT_EQ(shown(), 2);
    // Time passes while the root is off. When it comes back, messages whose moment has gone by
    // must not appear or go on from where they stood.
    root->SetActive(false);
    UniversalHnit::Show(1, "取消");
    UIPrompt::Instance()->onShow("two");
    Run(0.5);
    root->SetActive(true);
    Run(0.02);
    EXPECT_EQ(shown(), 0);
}

TEST_F(DialogsTest, ALongToastWrapsWithinThePage) {
    UniversalHnit::Show(2,
                        "Your room is full of people who came to see the new roof garden tonight");
    Run(0.5);
    auto label = At(Toast)->GetBelow<engine::Label>();
    EXPECT_GT(label->Layout().Lines().size(), 1u);
    EXPECT_FALSE(label->Layout().IsCut());
    // Measured in the units of the layer, 1080 wide: the plate may use at most 1080 - 2 * 48 = 984
    // and should use at least 900 before it wraps.
    Rect plate = label->ThisNode().Parent()->Rectangle().AreaIn(*At("UGUI/UILayerSys"));
    EXPECT_GE(plate.width, 900);
    EXPECT_LE(plate.width, 1080 - 2 * 48);
}

TEST_F(DialogsTest, SidewaysAToastStandsAboveAQuestionUntilItIsAnswered) {
    *LandScapeChange::isLandscape = true;
    // Reads where the present toast stands, whereas the next lambda shows a new one first. Both
    // are needed, for a toast that was there before the question and for one that comes after it.
    auto now = [&] { return At(std::string(Toast) + "/Plate")->Position().y; };
    auto height = [&] {
        UniversalHnit::Show(1, "取消");
        Run(0.02);
        return now();
    };
    const float usual = height();
    HintBillboard::Show("提示", "是否离开座位?", Note("leaves"));
    Run(0.5);
    EXPECT_GT(now(), usual) << "it was there before the question";
    EXPECT_GT(height(), usual);
    Tap(At(std::string(Question) + "/GB/Sure"));
    // The place is free from the answer on, not from the end of the fade, since no time but a
    // single frame has passed.
    EXPECT_EQ(height(), usual) << "the question still fades out";
}

TEST_F(DialogsTest, AToastStandsBelowWhatReachesIntoItsPlace) {
    // Shows a message in the given orientation and returns the upper edge of its plate, measured
    // in the layer, so that plates of different heights can be compared.
    auto height = [&](const char* message, bool isSideways) {
        *LandScapeChange::isLandscape = isSideways;
        UniversalHnit::Show(1, message);
        Run(0.02);
        auto plate = At(std::string(Toast) + "/Plate");
        return plate->Rectangle().AreaIn(*At("UGUI/UILayerSys")).Top();
    };
    const float upright = height("取消", false), sideways = height("取消", true);
    // Held upright, the bare "3" stands lower than a usual message. Sideways both share one place,
    // and the next usual message is back at its own, so nothing of the special case sticks.
    EXPECT_LT(height("3", false), upright) << "a room's buttons are there";
    EXPECT_NEAR(height("3", true), sideways, 1);
    EXPECT_NEAR(height("取消", false), upright, 1);
    // The strip stands alone in the world, without a parent or a size. Its AboveMessages alone
    // must bring toasts down in both orientations.
    Create<Node>("strip")->Add<AboveMessages>();
    EXPECT_LT(height("取消", false), upright);
    EXPECT_LT(height("取消", true), sideways);
}

TEST_F(DialogsTest, PromptsRiseTogetherAndAreUsedAgain) {
    engine::BuildTemplate("UI/Common/UIPrompt", At("UGUI/UILayerSys"));
    auto prompts = UIPrompt::Instance();
    Node& node = prompts->ThisNode();
    Run(0.02);
    // The second round must find the copies of the first: the count of children stays at 4, where
    // new copies would make it 7.
    for (int round = 0; round < 2; ++round) {
        for (const char* text : {"one", "two", "three"}) {
            prompts->onShow(text);
            Run(0.2);
        }
        ASSERT_EQ(node.ChildCount(), 4) << "the template and its copies";
        Ref<Node> last = node.Child(3);
        EXPECT_EQ(last->GetBelow<engine::Label>()->Text(), "three");
        // After 0.2 seconds the newest prompt hasn't left its start. At 1.9 it has risen by more
        // than 100, and at 2.3 it is off, like the two that came before it.
        EXPECT_EQ(last->Child(0)->Rectangle().AnchoredPosition().y, 0);
        Run(1.7);
        EXPECT_GT(last->Child(0)->Rectangle().AnchoredPosition().y, 100);
        Run(0.4);
        for (Node* item : node.Children())
            EXPECT_FALSE(item->IsActive());
    }
}

TEST_F(DialogsTest, ASecondTipTakesThePageOfTheFirst) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::PromptController,
                                                               "PromptController");
    auto tips = PromptController::Instance();
    std::string called;
    auto note = [&](const char* name) {
        return Callback<>([&called, name] {
            // The page must be closed before the callback runs, so that a callback may open the
            // next one without having it closed at once.
            EXPECT_FALSE(brask::uikit::Emvc::Inst()->ViewMgr()->IsShowView(EnumUIView::PromptView));
            called += name;
        });
    };
    tips->OpenPhotoGraph("取消", note("first "));
    Run(0.5);
    tips->OpenPhotoGraph("确定", 2, note("second "));
    // The second tip takes over the page instead of adding another. The first one's callback is
    // dropped, which is why only "second " is heard in the end.
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 1);
    EXPECT_EQ(TextAt("UGUI/UILayerPop/PromptView"), "OK");
    Run(1.1); // at double speed
    EXPECT_EQ(called, "second ");
    EXPECT_EQ(At("UGUI/UILayerPop")->ChildCount(), 0);
}

TEST_F(DialogsTest, OfTwoMessagesTheSecondWaits) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::PromptController,
                                                               "PromptController");
    // Tells whether the toast and whether the tip can be seen. The tip's page may not exist yet or
    // any more, so it is looked up in a way that may find nothing.
    auto shown = [] {
        auto tip = Node::FindInWorld("UGUI/UILayerPop/PromptView/PromptView");
        return std::pair(Alpha(Toast) > 0, tip && tip->Get<engine::CanvasGroup>()->Alpha() > 0);
    };
    auto tip = [] { PromptController::Instance()->OpenPhotoGraph("保存成功"); };
    auto toast = [] { UniversalHnit::Show(1, "取消"); };
    toast();
    // The tip is asked for while the toast shows, so it waits: at 0.5 seconds there is only the
    // toast, at 1.7 only the tip. Then the roles change, and the new toast waits for the tip.
    tip();
    Run(0.5);
    EXPECT_EQ(shown(), std::pair(true, false));
    Run(1.2);
    EXPECT_EQ(shown(), std::pair(false, true));
    toast();
    Run(1);
    EXPECT_EQ(shown(), std::pair(false, true));
    Run(1.5);
    EXPECT_EQ(shown(), std::pair(true, false));
    tip();
    // Hiding the toast early must let the waiting tip in right away, not when the toast's second
    // would have been up.
    UniversalHnit::Hide();
    Run(0.3);
    EXPECT_EQ(shown(), std::pair(false, true)) << "though its time wasn't over";
}

// -- Questions ---------------------------------------------------------------------------------------

TEST_F(DialogsTest, AQuestionIsAnsweredByATap) {
    // In both cases "old" hears no, because the second question takes its place before anybody
    // could answer. Only "new" depends on the button.
    struct {
        const char *tapped, *answer;
    } cases[] = {{"/GB/Sure", "old:no new:yes "}, {"/GB/Cancel", "old:no new:no "}};
    for (const auto& c : cases) {
        answers.clear();
        HintBillboard::Show("提示", "是否删除此作品", Note("old"));
        HintBillboard::Show("提示", "是否删除此作品", Note("new"), true, 0.2f, Colour::White,
                            Colour::Clear, "确定", "取消");
        Run(0.3);
        EXPECT_EQ(TextAt(std::string(Question) + "/GB/title"), "Delete this work?");
        EXPECT_EQ(TextAt(std::string(Question) + "/GB/Cancel"), "Cancel");
        EXPECT_FALSE(CanTap(Behind()));
        Tap(Question + std::string(c.tapped));
        EXPECT_EQ(answers, c.answer);
        // No time has passed since the tap, so the dialog is still fading here. It may not swallow
        // touches meanwhile.
        EXPECT_TRUE(CanTap(Behind())) << "it lets touches through at once";
        Run(0.3);
        EXPECT_EQ(Alpha(Question), 0);
    }
}

TEST_F(DialogsTest, TheSafeAnswerComesFirst) {
    // Deleting can't be undone, so there Cancel comes first. The last text holds the words for
    // giving up, but only as the name of a song, so the order must not follow from them.
    for (auto [title, text, first, last] :
         {std::tuple{"提示", "是否删除此作品", "Cancel", "OK"},
          {"提示", "大喇叭数量不足,是否充值VIP获得", "OK", "Cancel"},
          {"轮到你唱了", "从不放弃", "OK", "Cancel"}}) { // a song's name
        HintBillboard::Show(title, text, Note("it"));    // the same dialog each time
        auto box = At(Question)->Find("GB");
        // Counts from the end because the two buttons are the last children of the box: 2 is the
        // one that comes first, 1 the last. As the dialog is used again, a swapped order must also
        // be swapped back.
        auto caption = [&](int fromEnd) {
            return box->Child(box->ChildCount() - fromEnd)->GetBelow<engine::Label>()->Text();
        };
        EXPECT_EQ(caption(2), first);
        EXPECT_EQ(caption(1), last);
    }
}

TEST_F(DialogsTest, ATapBesideTheQuestionIsNo) {
    // This question has no callback, and being replaced by the next one must cope with that.
    HintBillboard::Show("提示", "是否删除此作品", {});
    HintBillboard::Show("提示", "是否删除此作品", Note("it"), true, 0.2f, Colour::White,
                        Colour::Clear, "SURE", "CANCEL", false); // in the picture of its root
    Run(0.3);
    // Near the corner of the screen, well away from the box, so the tap meets what lies around it.
    engine::Touch::Down({20, 20});
    engine::Touch::Up();
    EXPECT_EQ(answers, "it:no ");
}

TEST_F(DialogsTest, EscapeEndsTypingThenSaysNoThenClosesThePage) {
    auto press = [] {
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Escape});
        Run(0.1);
    };
    auto first = BuildText("/Top: {top-bar: First, in Back: {show: true}}", At("UGUI/UGUIRoot"));
    auto page = BuildText("/Name: {field: , at: centre}\n"
                          "/Top: {top-bar: Second, in Back: {show: true}}",
                          At("UGUI/UGUIRoot"));
    // Each Back notes its page and destroys it. The page is captured by value, since the list the
    // loop runs over is gone by the time the button is clicked.
    for (const auto& one : {first, page})
        one->FindDeep("Back")->Get<engine::Button>()->clicked.Add([this, one, page] {
            answers += one == page ? "second " : "first ";
            Destroy(one);
        });
    Run(0.1);
    Tap(Ref<Node>(&page->GetBelow<engine::InputField>()->ThisNode()));
    Run(0.1);
    // The field has the focus, so this press ends the typing and neither page hears of it.
    press();
    EXPECT_EQ(answers, "");
    HintBillboard::Show("提示", "确定", Note("a"));
    Run(0.5);
    // Each press takes one step more: the question is answered with no, then the upper page
    // closes, then the lower one. The pause after each lets what was closed disappear before the
    // next press.
    for (const char* heard : {"a:no ", "a:no second ", "a:no second first "}) {
        press();
        EXPECT_EQ(answers, heard);
        Run(0.5);
    }
}

// The way out of a sheet is the button behind it. High content covers more of that button, and the
// key must find it all the same.
TEST_F(DialogsTest, EscapeClosesASheetHoweverHigh) {
    for (const char* height : {"300", "1500"}) {
        auto page =
            BuildText(std::string("/Sheet: {sheet: Gifts, in Box/Content: {/All: {size: [800, ") +
                          height + "]}}}",
                      At("UGUI/UGUIRoot"));
        page->FindDeep("Behind")->Get<engine::Button>()->clicked.Add(
            [this, height] { answers = height; });
        Run(0.5);
        engine::Pointers::Handle(
            {.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Escape});
        Run(0.1);
        EXPECT_EQ(answers, height);
        // The click only noted the height and closed nothing, so the sheet is taken away by hand
        // before the next one.
        DestroyNow(page);
    }
}

TEST_F(DialogsTest, ANoMayLeadToTheNextQuestion) {
    // The callback shows a new question from within its own answer, so the dialog replaces the
    // very callback that is running.
    HintBillboard::Show("", "", [this, first = std::string("the first one:no ")](bool) {
        HintBillboard::Show("", "", Note("next"));
        answers = first; // the callback lives on, though another one is in its place
    });
    Run(0.3);
    for (int tap = 0; tap < 2; ++tap) // the second one was meant for the first question, too
        Tap(Question + std::string("/GB/Cancel"));
    // The second tap came before any time had passed and must not answer the question that has
    // just appeared. After 0.3 seconds the same dialog takes a tap again.
    EXPECT_EQ(answers, "the first one:no ");
    Run(0.3);
    Tap(Question + std::string("/GB/Sure"));
    EXPECT_EQ(answers, "the first one:no next:yes ");

    answers.clear();
    HintBillboard::Show("", "", [this](bool) { HintBillboard::Show("", "", Note("next")); });
    // Replacing the first question answers it with no, and that opens "next" in the middle of the
    // replacing. "next" is then replaced in turn and hears no, while the last question is still
    // waiting.
    HintBillboard::Show("", "", Note("somebody else's"));
    EXPECT_EQ(answers, "next:no ") << "nobody can see it";
}

// Whoever was asked whether to leave is elsewhere by then, and mustn't be sent on later.
TEST_F(DialogsTest, WhatWouldFollowGoesWithItsQuestion) {
    const Callback<> leave = [] {};
    // Each kind of question is tried twice: once still standing, once after it was taken back or
    // its page destroyed. Only in the first round may there be something left to take back or
    // close.
    for (bool isGone : {false, true}) {
        LeaveQuestion::AskWhileWriting(leave);
        if (isGone)
            HintBillboard::TakeBack();
        EXPECT_EQ(LeaveQuestion::TakeBack(leave), !isGone);

        auto page = Create<Node>("page", At("UGUI/UILayerSys"));
        LeaveQuestion::Ask(leave, {}, page);
        if (isGone)
            DestroyNow(page);
        EXPECT_EQ(bool(LeaveQuestion::Close()), !isGone);
    }
}

TEST_F(DialogsTest, QuestionsOfTheirOwnDontDisturbEachOther) {
    // Passing false keeps this question unseen: its alpha is still 0 after the wait, and it adds
    // nothing to the answers.
    HintBillboard::Show("", "", Note("hidden"), false);
    HintBillboard::Show_N("", "", Note("one"));
    HintBillboard::Show_N("", "", Note("two"));
    HintBillboard::Show("", "", Note("parent's"), At("UGUI/UILayerGuide"));
    Run(0.3);
    EXPECT_EQ(Alpha(Question), 0);
    Ref<Node> pop = At("UGUI/UILayerPop");
    // The shared question and the two of their own make three. The children stand in the order
    // they were made, so child 1 is "one" and child 2 is "two".
    ASSERT_EQ(pop->ChildCount(), 3);
    Tap("UGUI/UILayerGuide/hintbillboard/GB/Sure");
    Run(0.3);
    Tap(pop->Child(2)->Find("GB/Sure"));
    Run(0.3);
    Tap(pop->Child(1)->Find("GB/Cancel"));
    EXPECT_EQ(answers, "parent's:yes two:yes one:no ");
}

TEST_F(DialogsTest, ANoticeStaysUntilItWasRead) {
    auto notice = NoticePrefab::RoomBlackSet("title", "<b>Closed</b> tonight");
    // A second notice takes the place of the one that is open and is the same object with a new
    // text.
    EXPECT_EQ(NoticePrefab::RoomBlackSet("title", "Open again", "OK"), notice);
    // Long enough for a toast or a tip to have gone. A notice has to be tapped away.
    Run(5);
    EXPECT_EQ(TextAt("UGUI/UILayerPop/NoticePrefab"), "Open again");
    EXPECT_FALSE(CanTap(Behind()));
    Tap("UGUI/UILayerPop/NoticePrefab/Box/Read");
    EXPECT_TRUE(CanTap(Behind()));
}

TEST_F(DialogsTest, ANoticeWithoutATitleOfItsOwnStandsThere) {
    const std::string box = "UGUI/UILayerGuide/Custom/Box/";
    // The first title is the general one that just announces a message, so the message moves up
    // into its place and no text node is left below. With a title that says something, both are
    // shown.
    for (auto [title, shown] :
         {std::pair{"提示", "There is no room for a vehicle here"}, {"加入黑名单", "Time to go"}}) {
        CustomUtils::Alert(title, "空间太小无法放置载具", {}, "关闭");
        Run(0.3);
        EXPECT_EQ(TextAt(box + "Title"), shown);
        // Compared as a string, since two equal literals need not have the same address.
        EXPECT_EQ(bool(Node::FindInWorld(box + "Text")), title != std::string("提示"));
    }
}

TEST_F(DialogsTest, ALongPressTellsWhatAThingIs) {
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(EnumUIController::UITipsCtr,
                                                               "UITipsCtr");
    int taps = 0;
    auto icon = Behind();
    // Asks for just as long a press as a long press takes here, so the hint opens.
    DataController::CustomArg->longPressTime = engine::Pointers::LongPressTime;
    icon->Add<TipBtn>()->SetData("goods/lantern.png", "灯笼", "For walks after dark",
                                 [&] { ++taps; });
    Tap(icon);
    EXPECT_EQ(taps, 1);
    EXPECT_TRUE(engine::Touch::LongPress(icon));
    Run(0.04);
    // The press that opened the hint must not count as a tap as well.
    EXPECT_EQ(taps, 1);
    EXPECT_EQ(TextAt("UGUI/UILayerPop/UITipsView/Tips/bg/desc"), "For walks after dark");
    Tap("UGUI/UILayerPop/UITipsView/Tips/bg/Close");
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerPop/UITipsView"));

    EXPECT_TRUE(engine::Touch::LongPress(icon));
    Run(0.04);
    EXPECT_TRUE(Node::FindInWorld("UGUI/UILayerPop/UITipsView"));
    SendMessage(GameCustomEvent::OPEN_LOAD_VIEW, true); // a friend calls from another room
    Run(0.04);
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerPop/UITipsView"));

    for (float needed : {2, 0}) { // longer than that press, and never
        DataController::CustomArg->longPressTime = needed;
        // With no hint to open, each of these two presses counts as an ordinary tap, which brings
        // the count from 1 to 3.
        EXPECT_TRUE(engine::Touch::LongPress(icon));
    }
    Run(0.04);
    EXPECT_EQ(taps, 3);
    EXPECT_FALSE(Node::FindInWorld("UGUI/UILayerPop/UITipsView"));
}

TEST_F(DialogsTest, ANoticeFitsThePageAndGoesByItself) {
    auto id = EnumUIController::UINoticeController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, "UINoticeController");
    const char* notice = "UGUI/UILayerPop/UINoticeView/UINotice/Panel";
    for (const char* text :
         {"One", "Whoever finds the last lantern first opens the gate for all"}) {
        SendMessage(GameCustomEvent::OPEN_NOTICE, std::string(text));
        Run(1.2); // the second comes before the first has gone
        EXPECT_EQ(TextAt(notice), text);
    }
    // Measured with the longer text in it: the plate must stay narrower than the layer.
    const Rect plate = At(notice)->Child(0)->Rectangle().Area();
    EXPECT_LT(plate.width, At("UGUI/UILayerPop")->Rectangle().Area().width);
    // The notice is still there at this moment and lets taps through to the page. It is gone a
    // second later, about 2.2 after it was shown.
    EXPECT_TRUE(CanTap(Behind()));
    Run(1);
    EXPECT_FALSE(Node::FindInWorld(notice));
}

TEST_F(DialogsTest, AQuestionWithTwoAnswersGivesWayToTheNext) {
    auto id = EnumUIController::UIOptionController;
    brask::uikit::Emvc::Inst()->ControllerMgr()->RegistAndInit(id, "UIOptionController");
    // Sends the question as an event, the way other code asks for it, and lets it open. One that
    // is still open is answered with no by that.
    auto ask = [&](const std::string& text, const Callback<bool>& heard) {
        auto question = Create<CommonOptionViewData>();
        question->desc = text;
        question->action = heard;
        SendMessage(brask::events::GameCustomEvent::OPEN_OPTION_VIEW, question);
        Run(0.3);
    };
    ask("Leave?", Note("leave"));
    ask("Stand up?", Note("stand"));
    EXPECT_EQ(TextAt("desc"), "Stand up?");
    // Closing all views counts as a no too, so whoever asked "Stand up?" isn't left without an
    // answer.
    brask::uikit::Emvc::Inst()->ViewMgr()->HideAllView(); // on the way to a room
    Run(0.1);
    EXPECT_FALSE(Node::FindInWorld("desc"));
    ask("Stay?", Note("stay"));
    auto yes = At("surelevelBtn")->Get<engine::Button>();
    // Both clicks fall into the same frame, before the view can disappear. Only the first may
    // answer, hence the single "stay:yes " below.
    yes->clicked();
    yes->clicked(); // two thumbs
    EXPECT_EQ(answers, "leave:no stand:no stay:yes ");
    Run(0.1);
    // A question without a callback must still close when it is tapped, and adds nothing to the
    // answers.
    ask("Go?", {});
    Tap("cancellevelBtn");
    EXPECT_FALSE(Node::FindInWorld("desc"));
    EXPECT_EQ(answers, "leave:no stand:no stay:yes ");
}
