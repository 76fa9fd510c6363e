/*
 * Plays short dialogs in the talk view and checks what the user sees, what can be tapped and what
 * the view reports when it closes. Say() opens the view from JSON, collects the reports in `ends`
 * and waits until the buttons are awake, so a test can tap right after it. A report is the id of
 * the last line, followed by the number of the answer if one was given.
 */
#include "npc/timeline/TalkView.h"

#include "engine/controls/Button.h"
#include "engine/input/Pointers.h"
#include "player/PlayerController.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

namespace {

class TalkViewTest : public UiRoots {
protected:
    Ref<TalkView> Say(const char* lines, bool isFollowed = false) {
        auto view = TalkView::Show(TalksData::Read(*Json::Parse(lines)), {}, isFollowed);
        if (view)
            view->onClose =
                Callback<std::string>([this](const std::string& how) { ends += how + ";"; });
        Run(0.6); // buttons sleep for half a second
        return view;
    }
    static std::string Shown(const Ref<TalkView>& view) {
        std::string shown;
        for (int i = 0; i < view->options->ChildCount(); ++i)
            if (view->options->Child(i)->IsActive())
                shown += view->options->Child(i)->GetBelow<engine::Label>()->Text() + ",";
        return shown;
    }
    bool IsRoomShown() { return CanTap(Behind()); }

    std::string ends;
};

constexpr const char* Two = R"([{"dialog_id": "1", "dialog_content": "Hello"},
    {"dialog_id": "2", "dialog_content": "Tea?", "dialog_type": "2", "dialog_answer_a": "Yes",
     "dialog_answer_b": "No", "dialog_answer_c": "0", "dialog_answer_d": "Later"}])";

} // namespace

TEST_F(TalkViewTest, GoesFromLineToLineAndTellsTheAnswer) {
    auto view = Say(Two);
    EXPECT_FALSE(IsRoomShown());
    EXPECT_EQ(Shown(view), "");
    Tap(view->ThisNode().FindDeep("Next"));
    EXPECT_EQ(view->contentText->Text(), "Tea?");
    // The third answer is "0", which counts as no answer, so its button is hidden. The others keep
    // their places: "Later" is still child 3.
    EXPECT_EQ(Shown(view), "Yes,No,Later,");
    EXPECT_FALSE(CanTap(view->ThisNode().FindDeep("Next")));
    Tap(view->options->Child(3));
    EXPECT_EQ(ends, "") << "that tap was meant for the line before";
    Run(0.6);
    Tap(view->options->Child(3));
    EXPECT_EQ(ends, "2,3;");
    EXPECT_FALSE(view);
    EXPECT_TRUE(IsRoomShown());
}

TEST_F(TalkViewTest, GoesOnByThePhonesBackKey) {
    auto press = [] {
        using enum engine::InputEvent::Kind;
        for (auto kind : {KeyDown, KeyUp}) {
            engine::Pointers::Handle({.kind = kind, .key = engine::Key::Back});
            Run(0.1);
        }
    };
    auto view = Say(Two);
    press();
    EXPECT_EQ(view->contentText->Text(), "Tea?");
    press();
    EXPECT_TRUE(view) << "that was meant for the line before";
    Run(0.6);
    press();
    EXPECT_EQ(ends, "2;") << "there is no answer";
    EXPECT_FALSE(view);
}

// A story may go on while somebody reads a guide.
TEST_F(TalkViewTest, ClosesWhatItWouldLieOver) {
    auto guide =
        BuildText("{fill: page, Button: , BackKey: {yields: true}}", At("UGUI/UILayerPop"));
    bool isClosed = false;
    guide->Get<engine::Button>()->clicked.Add([&] { isClosed = true; });
    Run(0.1);
    Say(Two);
    EXPECT_TRUE(isClosed);
}

TEST_F(TalkViewTest, GoesOnByItself) {
    Say(R"([{"dialog_id": "1", "dialog_duration": "1000"},
            {"dialog_id": "2", "dialog_duration": "500", "dialog_type": "2", "dialog_answer_b": "Yes"}])");
    Run(2);
    // The durations are milliseconds: the lines take 1.5 seconds, and Say() has used up 0.6 of
    // them. The only answer is the second, so it is taken as number 1.
    EXPECT_EQ(ends, "2,1;");
}

TEST_F(TalkViewTest, StaysForTheNextTalk) {
    auto view = Say(R"([{"dialog_id": "1"}])", true);
    Tap(view->ThisNode().FindDeep("Next"));
    EXPECT_EQ(ends, "1;");
    EXPECT_FALSE(IsRoomShown());
    // A followed talk leaves its view standing over the room after its last line, and the next
    // talk moves into that same view.
    EXPECT_EQ(Say(R"([{"dialog_id": "2"}])"), view);
    view->Destroy();
    EXPECT_TRUE(IsRoomShown());
    EXPECT_FALSE(Say("[]")) << "there is nothing to say";
}
