// What one writes in stands above the on-screen keyboard, on every page.
#include "engine/controls/Button.h"
#include "engine/controls/InputField.h"
#include "engine/files/Files.h"
#include "engine/gfx/Graphics.h"
#include "tests/TemplateText.h"
#include "tests/ui/UiRoots.h"

using engine::Canvas, engine::InputField, engine::Touch, engine::Window;

namespace {

// The fixture keeps the root under which the pages are built, and the text of a small page that
// moves out of the keyboard's way through a LowerForKeyboard of its own. The tests build their
// pages only after the fixture has found that root.
class AboveKeyboardTest : public UiRoots {
protected:
    // Takes the keyboard's height as a share of the screen's: 0.4 of a screen 2400 pixels high
    // makes 960. The screen is read at the call, so a test that sets the window's size must do
    // that first.
    static void ShowKeyboard(float part) {
        engine::Device::Pretend().keyboardHeight = part * float(engine::Graphics::Height());
    }

    const Ref<Node> root = At("UGUI/UGUIRoot");
    static constexpr const char* makesRoom = R"(
LowerForKeyboard:
pivot: top
column:
align: bottom
/Send: {button: main, text: Send}
/Name: {input: Name, height: 128}
)"; // by itself
};

TEST_F(AboveKeyboardTest, EveryPagesFieldsCanBeSeen) {
    AllowErrors(""); // most pages miss their controllers
    struct Screen {
        int width, height;
        float keyboard;
    };
    int seen = 0;
    // The keyboard is 0.4 * 2400 = 960 pixels high on the upright screen and 0.55 * 1080 = 594 on
    // the sideways one, which leaves 486 pixels for the page there.
    for (const Screen& screen : {Screen{1080, 2400, 0.4f}, {2400, 1080, 0.55f}}) {
        Window::SetSize(screen.width, screen.height);
        ShowKeyboard(screen.keyboard);
        for (const std::string& file :
             engine::Files::Walk(engine::Files::ContentFolder() + "/templates/UI")) {
            root->SetActive(false); // of most pages nothing is to run
            auto page = engine::BuildTemplate("UI/" + file.substr(0, file.rfind('.')), root);
            const auto fields = page->GetAllBelow<InputField>(Inactive::Include);
            // The root was off while the page was built. It goes on only for pages with a field,
            // so the others are destroyed without having run.
            root->SetActive(!fields.empty());
            for (const auto& field : fields) {
                // The search included fields in inactive parts, so everything from the field up to
                // the root is switched on before it is measured. The loop stops at the root, which
                // was dealt with above.
                for (Ref<Node> node(&field->ThisNode()); node != root; node = node->Parent())
                    node->SetActive(true);
                Run(0.08, 0.04);
                const Rect rests = Canvas::InPixels(field->ThisNode());
                if (rests.y < 0 || rests.Top() > float(screen.height))
                    continue; // one scrolls to it first, or the page is never held like this
                // Counts only the fields that are really tried. One that fits on both screens
                // counts twice.
                ++seen;
                field->Activate();
                Run(0.4, 0.04);
                // The caret is checked rather than the whole field, because a tall field may reach
                // below the keyboard's edge while the line being written is in view.
                const Rect caret = Window::Caret();
                EXPECT_TRUE(caret.y >= engine::Device::KeyboardHeight() &&
                            caret.Top() <= float(screen.height))
                    << file << ", " << field->ThisNode().Name() << ", " << screen.width
                    << " wide: its caret is " << caret.y << " high";
                // Writing ends before the next field is measured, so that its place at rest isn't
                // taken from a page still raised for this one.
                field->Deactivate();
            }
            DestroyNow(page);
        }
    }
    // Without this the test would also pass if the folder were empty or if each field were skipped
    // as off the screen.
    EXPECT_GT(seen, 100);
}

// The press ends the writing, which lets the page sink back. If it sank while the finger was still
// down, the button would slide away and the release would miss it.
TEST_F(AboveKeyboardTest, AButtonStaysBelowTheFingerThatEndsTheWriting) {
    const char* pages[] = {// gives way
                           R"(
/Name: {input: Name, at: bottom, size: [600, 128], margin: [0, 0, 0, 200]}
/Send: {button: main, text: Send, at: bottom, margin: [0, 0, 0, 400]}
)",
                           makesRoom};
    for (const char* text : pages) {
        // The round before left its keyboard up. It has to go before the new page is measured at
        // rest.
        engine::Device::Pretend().keyboardHeight = 0;
        auto page = BuildText(text, root);
        const auto send = page->Find("Send");
        int sent = 0;
        send->Get<engine::Button>()->clicked.Add([&] { ++sent; });
        auto field = page->Find("Name")->Get<InputField>();
        auto place = [&] { return Canvas::InPixels(field->ThisNode()); };
        Run(0.1);
        const Rect rests = place();
        field->Activate();
        Run(0.1);
        EXPECT_EQ(place(), rests) << "there is no keyboard";
        ShowKeyboard(0.4f);
        Run(0.1);
        EXPECT_GE(place().y, engine::Device::KeyboardHeight());

        // The button's centre is read after the page has made room, since that is where a finger
        // would find it.
        const Vector2 finger = Canvas::InPixels(*send).Centre();
        Touch::Down(finger);
        Run(0.1);
        Touch::Move(finger + Vector2{1, 1}); // no finger is quite still
        Run(0.1);
        Touch::Up();
        Run(0.1);
        // One click shows that the button was still under the finger at the release. The field is
        // back at its old place although the pretended keyboard is still up, so it is the end of
        // writing that lowers it.
        EXPECT_EQ(sent, 1);
        EXPECT_FALSE(field->IsFocused());
        EXPECT_EQ(place(), rests);
        DestroyNow(page);
    }
}

TEST_F(AboveKeyboardTest, WhatOneGoesOnWithIsSeenToo) {
    AllowErrors(""); // the page misses its controller
    Window::SetSize(1080, 2400);
    ShowKeyboard(0.4f);
    auto page = engine::BuildTemplate("UI/Login/UILogin", root);
    const auto send = page->FindDeep("SendCodeBtn"), other = page->FindDeep("Others");
    Run(0.1);
    page->FindDeep("phoneInput")->Get<InputField>()->Activate();
    Run(0.4, 0.04);
    // The page rises far enough to show the button one needs after the number, but no further:
    // what lies lower may stay behind the keyboard, whose upper edge is at 960 pixels.
    EXPECT_GE(Canvas::InPixels(*send).y, engine::Device::KeyboardHeight());
    EXPECT_LT(Canvas::InPixels(*other).y, engine::Device::KeyboardHeight());
}

TEST_F(AboveKeyboardTest, AThumbThatRestsOnTheStickKeepsNoFieldCovered) {
    auto page = BuildText(makesRoom, root);
    const auto name = page->Find("Name"), send = page->Find("Send");
    int sent = 0;
    send->Get<engine::Button>()->clicked.Add([&] { ++sent; });
    ShowKeyboard(0.4f);
    // A second pointer, number 2, stays down near the corner through both taps. The field must
    // still rise and the button still click while it is held.
    Touch::Down({9, float(engine::Graphics::Height()) - 9}, 2);
    Run(0.1);
    Tap(name);
    Run(0.1);
    EXPECT_GE(Canvas::InPixels(*name).y, engine::Device::KeyboardHeight());
    Tap(send);
    EXPECT_EQ(sent, 1);
    // Lifted at the end so that the pointer isn't left down after the test.
    Touch::Up(2);
}

} // namespace
