/*
 * Checks which labels Words::OnScreen reports and whether each is open or lies behind something.
 * Write and Lay put labels and filled pictures on a screen, then Read lets it run briefly and
 * joins the reported words into one string, so each expectation fixes their order as well.
 */
#include "tour/Words.h"

#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Mask.h"
#include "engine/ui/Picture.h"
#include "tests/ui/Screen.h"

using engine::Colour, engine::Label, engine::Rect;

namespace {

class WordsTest : public Screen {
protected:
    Ref<Label> Write(const char* text, const Ref<Node>& parent, Rect area) {
        auto label = Make<Label>(text, parent, area);
        label->SetText(text);
        return label;
    }
    Ref<engine::Picture> Lay(const char* name, Rect area, Colour colour) {
        auto picture = Make<engine::Picture>(name, top, area);
        picture->SetFill(colour);
        return picture;
    }
    std::string Read() {
        Run(0.04);
        std::string all;
        for (const Words& words : Words::OnScreen())
            all += Format("{0}{1}; ", words.text, words.isOpen ? "" : " (behind)");
        return all;
    }
};

TEST_F(WordsTest, AreThoseThatAUserSees) {
    auto button = Make<PressBox>("button", top, {100, 2000, 400, 100});
    Write("<b>Buy</b>\nnow", &button->ThisNode(), {0, 0, 400, 100});
    auto list = Make("list", top, {0, 1000, 1080, 500});
    list->ThisNode().Add<engine::Mask>();
    Write("first row", &list->ThisNode(), {0, 300, 400, 100});
    // This row spans -300 to -200, outside the list's height of 500, so the mask hides it.
    Write("row below the list", &list->ThisNode(), {0, -300, 400, 100});
    auto toast = Write("Saved", top, {0, 800, 400, 100});
    toast->ThisNode().Add<engine::CanvasGroup>()->SetBlocksPointers(false);
    auto gone = Write("Loading", top, {0, 700, 400, 100});
    gone->ThisNode().Add<engine::CanvasGroup>()->SetAlpha(0);
    Write("outside", top, {2000, 700, 400, 100});
    EXPECT_EQ(Read(), "Buy now; first row; Saved; ");

    // Half-transparent, the shade leaves what is below it readable, and only the words on the
    // button count as behind.
    auto shade = Lay("shade", {0, 0, 1080, 2400}, {0, 0, 0, 0.5f});
    Write("Sure?", top, {0, 100, 400, 100});
    EXPECT_EQ(Read(), "Buy now (behind); first row; Saved; Sure?; ");
    DestroyNow(&shade->ThisNode());

    // Opaque up to 1500, the sheet hides the list, the toast and the question; the button at 2000
    // stays clear.
    Lay("sheet", {0, 0, 1080, 1500}, Colour::White);
    EXPECT_EQ(Read(), "Buy now; ");
}

} // namespace
