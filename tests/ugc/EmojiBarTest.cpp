// The bar in which comments on posts are written.
#include "engine/controls/InputField.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Rectangle.h"
#include "social/feed/DongTaiNewController.h"
#include "social/feed/InputAndEmojiNode.h"
#include "tests/ui/UiRoots.h"

namespace {

class EmojiBarTest : public UiRoots {
protected:
    // The bar and the page are built by their initialisers before this body runs, so Init can
    // already be given the page that the bar pushes up.
    EmojiBarTest() {
        bar->Get<InputAndEmojiNode>()->Init({page});
        Ask("What is it?", true);
    }
    // Tells the bar what to show in the empty field and whom to give the text. With isKept false,
    // the callback gets a single text and is then dropped.
    void Ask(const std::string& hint, bool isKept) {
        Watcher::Dispatch(
            InputAndEmojiNode::setInputCallbackandsetPlaceholder,
            Callback<std::string>([this](const std::string& text) { sent.push_back(text); }),
            isKept, hint);
        Run(0.1);
    }
    void Write(const std::string& text) {
        bar->FindDeep("Field")->Get<engine::InputField>()->SetText(text);
        Run(0.1);
    }

    Ref<Node> bar = engine::BuildTemplate("Feed/CommentBar", At("UGUI/UILayerPop"));
    Ref<Node> page = engine::BuildTemplate("Feed/Replies", At("UGUI/UILayerPop"));
    std::vector<std::string> sent;
};

} // namespace

TEST_F(EmojiBarTest, SendsWithoutTheEmojiOfKeyboards) {
    auto send = bar->FindDeep("fasongBtn");
    EXPECT_FALSE(send->IsActive());
    // The first emoji is a character from a keyboard and is taken out; the second is the app's own
    // tag and must be sent.
    Write("Hi \U0001F600<sprite=12>");
    Tap(send);
    auto field = bar->FindDeep("Field")->Get<engine::InputField>();
    // A single character, a heart with a variation selector, and two people tied by a joiner. If
    // only the pictures were taken out, the invisible characters would remain and be sent as a
    // text.
    for (const char* unseen : {"\U0001F600", "\u2764\uFE0F", "\U0001F468\u200D\U0001F467"}) {
        Write(unseen);
        Tap(send);
        EXPECT_EQ(field->Text(), unseen) << "nothing of it can be sent, so it stays";
    }
    EXPECT_TRUE(At("UGUI/UILayerSys/UniversalHnit")) << "and the user reads why";
    // A space alone isn't sent either, which is why the list below goes straight on to "again".
    Write(" ");
    Tap(send);
    Write("again");
    Tap(send);
    EXPECT_EQ(sent, (std::vector<std::string>{"Hi <sprite=12>", "again"}));
    EXPECT_FALSE(send->IsActive());

    Ask("Once", false);
    Write("one");
    Tap(send);
    Write("two");
    Tap(send);
    // The third is "one"; by the time of "two" nobody takes the text any more.
    EXPECT_EQ(sent.size(), 3u);
}

TEST_F(EmojiBarTest, RisesForTheEmojiAndSinksAfterThem) {
    auto& place = bar->Rectangle();
    // Measured before the emoji open, to compare with after they close.
    const float low = place.Height();
    Write("so ");
    Tap(bar->FindDeep("Smile"));
    Run(0.1);
    EXPECT_EQ(place.Height(), 885);
    // The bar hides nothing of the page.
    EXPECT_EQ(page->Rectangle().AreaIn(*bar).y, bar->Rectangle().Area().Top());
    // The button named 3 writes sprite 2, and adds it to the text that was there.
    Tap(bar->FindDeep("EmojiItem1(Clone)")->Find("3"));
    EXPECT_EQ(bar->FindDeep("Field")->Get<engine::InputField>()->Text(), "so <sprite=2>");
    // A tap beside the bar puts the emoji away but must keep what was written.
    bar->Get<InputAndEmojiNode>()->MaskClick();
    Run(0.1);
    EXPECT_EQ(place.Height(), low);
    EXPECT_EQ(bar->FindDeep("Field")->Get<engine::InputField>()->Text(), "so <sprite=2>");
    Watcher::Dispatch(DongTaiNewController::showinputandemoji, false);
    EXPECT_FALSE(bar->IsActive());
}

// What somebody began to write about a post stands there when it opens again, and not below another one.
TEST_F(EmojiBarTest, LeavesThePageAloneOnceNobodyWrites) {
    auto field = bar->FindDeep("Field")->Get<engine::InputField>();
    // The bar is asked first and then told the post, and the text is read at once, so the draft
    // has to be back without waiting.
    auto open = [&](const char* post) {
        Ask("Say something", true);
        Watcher::Dispatch(InputAndEmojiNode::writesAbout, post);
        return field->Text();
    };
    open("moon");
    Tap(bar->FindDeep("Field"));
    EXPECT_TRUE(bar->FindDeep("inputMask")->IsActive());
    Write("Half a sen");
    // The Back key ends the writing and takes away the mask that would otherwise cover the page,
    // but the draft remains.
    engine::Pointers::Handle({.kind = engine::InputEvent::Kind::KeyDown, .key = engine::Key::Back});
    Run(0.1);
    EXPECT_FALSE(bar->FindDeep("inputMask")->IsActive());
    // Going to another post and back shows that the draft belongs to its post, not to the field.
    EXPECT_EQ(open("lake"), "");
    EXPECT_EQ(open("moon"), "Half a sen");
    Tap(bar->FindDeep("Smile"));
    Run(0.1);
    // A tapped emoji has to reach the draft just as typed text does.
    Tap(bar->FindDeep("EmojiItem1(Clone)")->Find("3"));
    EXPECT_EQ(open("lake"), "");
    EXPECT_EQ(open("moon"), "Half a sen<sprite=2>");
}
