/*
 * Drives a text field as a user does, with typed text, keys, compositions and touches, and checks
 * its text, caret, events and scrolling. MakeField builds a page with one field and focuses it;
 * from then on Touch::Type, Press and Compose reach it through the global input and not through
 * the field itself. Tests that need a field nobody types in deactivate it first. Carets are
 * counted in bytes of UTF-8, while a limit counts an emoji such as a thumb as two.
 */
#include "engine/controls/InputField.h"
#include "engine/base/Type.h"
#include "engine/controls/ScrollView.h"
#include "engine/gfx/Window.h"
#include "engine/input/Pointers.h"
#include "engine/ui/Label.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

class InputFieldTest : public Screen {
protected:
    // Widgets words such as "InputField.limit: 5" may follow.
    Ref<InputField> MakeField(const std::string& words = "") {
        // The words are pasted into the braces of the template, so they must be entries that can
        // stand after a comma. An empty string leaves the field with its defaults.
        page = BuildText("/Input: {input: Name, at: centre, size: [700, 128], " + words + "}", top);
        Run(0.1);
        auto field = page->Find("Input")->Get<InputField>();
        field->Activate();
        return field;
    }
    static void Press(Key key, bool shift = false, bool control = false) {
        Pointers::Handle(
            {.kind = InputEvent::Kind::KeyDown, .key = key, .shift = shift, .control = control});
    }
    static void Compose(std::string text) {
        Pointers::Handle({.kind = InputEvent::Kind::Composition, .text = std::move(text)});
    }
    std::string Shown() const { return page->Find("Input/View/Text")->Get<Label>()->Text(); }

    Ref<Node> page;
};

TEST_F(InputFieldTest, EditsAtTheCaret) {
    auto field = MakeField();
    std::string last;
    field->changed.Add([&](const std::string& text) { last = text; });
    ASSERT_TRUE(Touch::Type("Hello 👩‍👩‍👧 you"));
    Press(Key::Home);
    // The caret goes from 0 to 5, behind "Hello", and Backspace takes the "o". One more step
    // passes the space, so that Delete finds the emoji right behind the caret and leaves two
    // spaces.
    Press(Key::Right, false, true); // by a word
    Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "Hell 👩‍👩‍👧 you");
    Press(Key::Right);
    Press(Key::Delete); // a family emoji is one character
    EXPECT_EQ(field->Text(), "Hell  you");

    Press(Key::End);
    // Shift keeps the anchor at the end while the caret goes back a word, which selects "you" for
    // cutting. Afterwards everything is selected and replaced by the clipboard, and the listener
    // hears the result.
    Press(Key::Left, true, true);
    Press(Key::X, false, true);
    EXPECT_EQ(Window::Clipboard(), "you");
    EXPECT_EQ(field->Text(), "Hell  ");
    Press(Key::A, false, true);
    Press(Key::V, false, true);
    EXPECT_EQ(last, "you");
}

// For instance emoji from a panel in place of the keyboard.
TEST_F(InputFieldTest, WhatIsPutInGoesToTheCaretAlsoWhileNobodyTypes) {
    auto field = MakeField();
    field->SetText("ab");
    // Each insertion moves the caret along: "a1b" with the caret at 2, then "a12b". If it stayed
    // at 1, the result would be "a21b".
    field->SetCaret(1);
    field->Deactivate();
    field->Insert("1");
    field->Insert("2");
    EXPECT_EQ(field->Text(), "a12b");
}

TEST_F(InputFieldTest, WhatItsPageTakesAwayLeavesTheCaretInItsPlace) {
    auto field = MakeField();
    // The listener sets the text while the field is still reporting a change, as a page does that
    // allows no spaces.
    field->changed.Add([field](std::string text) {
        std::erase(text, ' ');
        field->SetText(text);
    });
    field->SetText("春夏");
    // Each of these letters takes three bytes, so 3 is the place between them. The space moves the
    // caret to 4, and when the listener removes it the caret has to be at 3 again, or the next
    // letter would land elsewhere.
    field->SetCaret(3);
    ASSERT_TRUE(Touch::Type(" "));
    ASSERT_TRUE(Touch::Type("秋"));
    EXPECT_EQ(field->Text(), "春秋夏");

    // Byte 4 lies inside a letter, both in the old text and in "ab春", whose last letter covers
    // bytes 2 to 4. What is typed next must not split it.
    field->SetCaret(4);
    field->SetText("ab春");
    ASSERT_TRUE(Touch::Type("c"));
    EXPECT_EQ(field->Text(), "ab春c");
}

TEST_F(InputFieldTest, TagsAreLettersToWhoeverWritesThem) {
    auto field = MakeField();
    ASSERT_TRUE(Touch::Type("a<b>c"));
    Press(Key::Home);
    Press(Key::Right);
    Press(Key::Right);
    Press(Key::Delete);
    EXPECT_EQ(field->Text(), "a<>c");
}

TEST_F(InputFieldTest, ShowsWhatIsComposed) {
    auto field = MakeField();
    ASSERT_TRUE(Touch::Type("ab"));
    // With the caret between "a" and "b", the composed letters are shown there but do not belong
    // to the text yet. Backspace would take the "a" if the field acted on it during the
    // composition.
    Press(Key::Left);
    Compose("ni");
    EXPECT_EQ(Shown(), "anib");
    EXPECT_EQ(field->Text(), "ab");
    Press(Key::Backspace); // the key belongs to the input method
    Compose("");
    ASSERT_TRUE(Touch::Type("你"));
    EXPECT_EQ(field->Text(), "a你b");
}

TEST_F(InputFieldTest, KeepsToItsRules) {
    struct Case {
        const char *words, *typed, *text;
    };
    // Letters that break a rule are dropped one by one and the rest is kept. For an integer,
    // "-1.2-3x" loses the point, the second minus and the "x"; a decimal keeps its first point, an
    // email its first @. With a limit of 5, "ab" and one thumb make 4, and a second thumb would
    // make 6.
    for (auto [words, typed, text] :
         {Case{"InputField.limit: 5", "ab👍👍", "ab👍"}, // each is two units, and never cut
          Case{"InputField.limit: 5", "a\nb", "a b"},
          Case{"InputField: {lines: multi}", "a\nb", "a\nb"},
          Case{"InputField.kind: integer", "-1.2-3x", "-123"},
          Case{"InputField.kind: decimal", "1.2.3", "1.23"},
          Case{"InputField.kind: letters-and-digits", "a-b 1é", "ab1"},
          Case{"InputField.kind: email", "m ia@x@y.z", "mia@xy.z"}}) {
        auto field = MakeField(words);
        ASSERT_TRUE(Touch::Type(typed));
        EXPECT_EQ(field->Text(), text) << words;
    }
}

TEST_F(InputFieldTest, WhatIsWrongAndFullCanBeEmptied) {
    auto field = MakeField("InputField.limit: 3");
    // The limit keeps "012", so the field is full as well as wrong when the button is tapped.
    ASSERT_TRUE(Touch::Type("0123"));
    field->SetWrong("No number begins with 0");
    Run(0.1);
    ASSERT_TRUE(Touch::Tap(page->Find("Input/Clear")));
    EXPECT_EQ(field->Text(), "");
}

// The result of a search still shows when a finger has scrolled through it.
TEST_F(InputFieldTest, ASearchCanBeEndedAlsoWhileNobodyTypes) {
    for (bool isSearch : {false, true}) {
        auto field = MakeField(isSearch ? "InputField.search: true" : "");
        ASSERT_TRUE(Touch::Type("mia"));
        // Without focus, only a search field keeps its clear button. Tapping it has to report the
        // end once more, since the page would otherwise go on looking for "mia".
        field->Deactivate();
        Run(0.1);
        std::string looksFor = "mia"; // as pages do that ask once it is typed
        field->ended.Add([&](const std::string& text) { looksFor = text; });
        EXPECT_EQ(page->Find("Input/Clear")->IsActive(), isSearch);
        EXPECT_EQ(Touch::Tap(page->Find("Input/Clear")).has_value(), isSearch);
        Run(0.1);
        EXPECT_EQ(field->Text(), isSearch ? "" : "mia");
        EXPECT_EQ(looksFor, field->Text());
        EXPECT_FALSE(page->Find("Input/Clear")->IsActive());
        Destroy(page);
    }
}

TEST_F(InputFieldTest, TheFirstTapChoosesAllOfANumber) {
    auto field = MakeField("InputField.kind: decimal");
    field->SetText("1.25");
    field->Deactivate();
    // The tap that gives the field its focus selects the whole number, so "3" replaces "1.25". A
    // tap while it has the focus only places the caret: the "0" may land on either side of the
    // "3", and so only the length is checked.
    ASSERT_TRUE(Touch::Tap(&field->ThisNode()));
    ASSERT_TRUE(Touch::Type("3"));
    EXPECT_EQ(field->Text(), "3");
    ASSERT_TRUE(Touch::Tap(&field->ThisNode())); // to go on with it
    ASSERT_TRUE(Touch::Type("0"));
    EXPECT_EQ(field->Text().size(), 2u);
}

TEST_F(InputFieldTest, HidesPasswords) {
    auto field = MakeField("InputField.kind: password");
    ASSERT_TRUE(Touch::Type("geheim é"));
    // One dot stands for each character and not for each byte; the "é" counts once.
    EXPECT_EQ(Shown(), "••••••••");
    Press(Key::Left);
    Press(Key::Backspace);
    EXPECT_EQ(field->Text(), "geheimé");
    // A known text is put on the clipboard first, to show that copying from a password field
    // leaves it as it was.
    Window::SetClipboard("before");
    Press(Key::A, false, true);
    Press(Key::C, false, true);
    EXPECT_EQ(Window::Clipboard(), "before");
}

TEST_F(InputFieldTest, EndsOnceAndTellsWhatWasEntered) {
    auto field = MakeField();
    std::string heard;
    field->submitted.Add([&](const std::string& text) { heard += "enter " + text + ", "; });
    field->ended.Add([&](const std::string& text) { heard += "end " + text; });
    EXPECT_TRUE(Window::TakesText());
    ASSERT_TRUE(Touch::Type("Mia"));
    // Enter reports the entered text first and the end of editing second, and the end must not be
    // told again when the focus goes.
    Press(Key::Enter);
    EXPECT_EQ(heard, "enter Mia, end Mia");
    EXPECT_FALSE(Window::TakesText());
    EXPECT_FALSE(Touch::Type("x"));

    heard.clear();
    field->SetTextSilently("Lin");
    field->Activate();
    // Hiding the page ends the editing as well, and the listener still gets the text.
    page->SetActive(false);
    EXPECT_EQ(heard, "end Lin");
}

TEST_F(InputFieldTest, FollowsFingersAndScrollsToTheCaret) {
    auto field = MakeField();
    ASSERT_TRUE(Touch::Type("The quick brown fox jumps over the lazy dog, twice"));
    Run(0.1);
    auto text = page->Find("Input/View/Text");
    // The text is wider than its view, so it is moved to the left to keep the caret visible; the
    // further it has scrolled, the smaller x is.
    float end = text->Rectangle().AnchoredPosition().x;
    EXPECT_LT(end, -200);
    field->Deactivate();
    field->Insert(", thrice");
    EXPECT_LT(text->Rectangle().AnchoredPosition().x, end) << "nobody sees what they have picked";
    field->Activate();
    Press(Key::Home);
    EXPECT_GT(text->Rectangle().AnchoredPosition().x, end + 200);

    // A double tap on "quick" chooses the word.
    Vector2 place = Canvas::ToPixel(*text, text->Get<Label>()->Layout().CaretAt(6).Centre());
    // The place lies at the "i" of "quick", which covers positions 4 to 8. The selection therefore
    // runs from 4 to 9, with the caret at its end.
    for (int i = 0; i < 2; ++i) {
        Touch::Down(place);
        Touch::Up();
    }
    EXPECT_EQ(field->Anchor(), 4u);
    EXPECT_EQ(field->Caret(), 9u);
}

TEST_F(InputFieldTest, InAPageThatScrollsOnlyATapOpensTheKeyboard) {
    auto scroll = BuildText(R"(
/Page:
  ScrollView:
  size: [1000, 1000]
  /Content: {at: top, size: [1000, 3000], /Input: {input: Name, at: top, size: [700, 128]}}
)",
                            top)
                      ->Find("Page")
                      ->Get<ScrollView>();
    Run(0.1);
    auto field = scroll->ThisNode().GetBelow<InputField>();
    // The finger starts on the field itself, but moving it hands the touch to the page, which
    // scrolls while the field stays without focus.
    ASSERT_TRUE(Touch::Drag(&field->ThisNode(), Vector2{0, 300}));
    EXPECT_GT(scroll->Offset().y, 100);
    EXPECT_FALSE(field->IsFocused());

    // The page may still be gliding after the drag, so it is stopped before it is put back to the
    // top.
    scroll->Stop();
    scroll->SetOffset({});
    ASSERT_TRUE(Touch::Tap(&field->ThisNode()));
    EXPECT_TRUE(Touch::Type("Mia"));
    EXPECT_EQ(field->Text(), "Mia");
}

} // namespace
