/*
 * Feeds touches, pointer moves and keys to Pointers and checks who hears of them, and in which
 * order. Handlers derived from PressBox append to one shared text, which Heard() returns and
 * clears, so a comparison covers what came since the last one; Field and Hover keep their own
 * records. Nodes are laid over one another in the canvas, where a later sibling lies in front, and
 * places count from the lower left corner.
 */
#include "engine/input/Pointers.h"
#include "engine/base/Type.h"
#include "engine/input/Focus.h"
#include "engine/input/Keys.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

// Can be dragged, and things can be dropped on it.
class Plate : public PressBox {
    DESCRIBED(Plate)
    void OnBeginDrag(const PointerEvent&) override { Hear("begin"); }
    void OnDrag(const PointerEvent& event) override { way += event.delta; }
    void OnEndDrag(const PointerEvent&) override { Hear("end"); }
    // Hear appends this node's own name, so the text reads "drop of plate on target".
    void OnDrop(const PointerEvent& event) override {
        Hear("drop of " + event.dragged->Name() + " on");
    }
    Vector2 way;
};
DESCRIBE(Plate, PressBox)

// Hears only of what it names.
class Field : public Box, public PointerHandler {
    DESCRIBED(Field)
    void OnSelect() override { text += "<"; }
    void OnDeselect() override { text += ">"; }
    void OnKey(const InputEvent& event) override { text += event.text; }
    std::string text;
};
DESCRIBE(Field, Box)

class Hover : public Box, public PointerHandler {
    DESCRIBED(Hover)
    void OnPointerEnter(const PointerEvent&) override { ++inside; }
    void OnPointerExit(const PointerEvent&) override { --inside; }
    // A count and not a flag, so that a doubled enter or a lost exit shows.
    int inside = 0;
};
DESCRIBE(Hover, Box)

class Holdable : public PressBox {
    DESCRIBED(Holdable)
    void OnLongPress(const PointerEvent&) override { Hear("long press"); }
};
DESCRIBE(Holdable, PressBox)

class PointersTest : public Screen {
protected:
    template <class T>
    Ref<Node> MakeNode(const char* name, const Ref<Node>& parent, Rect area) {
        return Ref<Node>(&Make<T>(name, parent, area)->ThisNode());
    }
};

TEST_F(PointersTest, BringsEventsToTheFirstThatHandlesThem) {
    auto button = MakeNode<PressBox>("buy", top, {100, 100, 200, 100});
    auto label = MakeNode<Box>("label", button, {0, 0, 200, 100});
    // The label handles nothing, so the press goes up to the button it lies in.
    ASSERT_TRUE(Touch::Tap(label));
    EXPECT_EQ(Heard(), "down buy, up buy, click buy");
    ASSERT_TRUE(Touch::Tap(button));
    // The tap on the label and this one count together, as both reach the same button.
    EXPECT_EQ(Heard(), "down buy, up buy, double click buy");

    MakeNode<PressBox>("other", top, {400, 100, 200, 100});
    Touch::Down({150, 150});
    Touch::Move({500, 150});
    Touch::Up();
    // The release goes to the button that was pressed, not to the one under the finger, and makes
    // no click.
    EXPECT_EQ(Heard(), "down buy, up buy") << "let go over another";

    // Two fingers at once.
    Touch::Down({150, 150}, 1);
    Touch::Down({500, 150}, 2);
    ASSERT_EQ(Pointers::Down().size(), 2u);
    EXPECT_TRUE(Pointers::Down()[1].began);
    Run(0.02);
    EXPECT_FALSE(Pointers::Down()[1].began);
    Touch::Up(1);
    Touch::Up(2);
    Run(1);
    // "buy" was clicked moments before, so its click counts as double; the click on "other" is its
    // first.
    EXPECT_EQ(Heard(), "down buy, down other, up buy, double click buy, up other, click other");
}

// A second tap in haste is meant for what showed before.
TEST_F(PointersTest, AQuickSecondTapIsNotForWhatHasComeThere) {
    auto page = MakeNode<Box>("page", top, {0, 0, 500, 500});
    MakeNode<PressBox>("open", page, {100, 100, 100, 100});
    auto tap = [] {
        Touch::Down({150, 150});
        Run(0.1);
        Touch::Up();
        return Heard();
    };
    EXPECT_EQ(tap(), "down open, up open, click open");
    auto card = MakeNode<Box>("card", top, {0, 0, 500, 500});
    auto next = MakeNode<PressBox>("next", card, {100, 100, 100, 100});
    // The card is a page of its own, as another child of the canvas, so a tap this soon isn't
    // heard at all.
    EXPECT_EQ(tap(), "");
    Run(0.3);
    EXPECT_EQ(tap(), "down next, up next, click next");
    next->SetActive(false);
    MakeNode<PressBox>("close", card, {100, 100, 100, 100});
    // A new button in a page that was already there hears the press, but gets no click.
    EXPECT_EQ(tap(), "down close, up close") << "in the same page";
    Run(0.3);
    EXPECT_EQ(tap(), "down close, up close, click close");
    DestroyNow(card);
    // What comes back to the front counts as new, too.
    EXPECT_EQ(tap(), "");
    Run(0.3);
    EXPECT_EQ(tap(), "down open, up open, click open");
    auto dialog = MakeNode<Box>("dialog", page, {0, 0, 500, 500});
    // With its backdrop the dialog counts as a page of its own, although it lies inside another.
    Make<Backdrop>("Behind", dialog, {0, 0, 500, 500});
    MakeNode<PressBox>("no", dialog, {100, 100, 100, 100});
    EXPECT_EQ(tap(), "") << "a page in the page";
    DestroyNow(dialog);
    Run(0.3);
    EXPECT_EQ(tap(), "down open, up open, click open");

    card = MakeNode<Box>("card", top, {0, 0, 500, 500});
    MakeNode<PressBox>("close", card, {100, 100, 100, 100});
    Run(0.5, 0.5); // one frame: the phone stood still as the card came
    EXPECT_EQ(tap(), "") << "nobody had seen it";
    EXPECT_EQ(tap(), "down close, up close, click close");
}

TEST_F(PointersTest, DragsFromAButtonGoToWhatCanBeDragged) {
    auto plate = MakeNode<Plate>("plate", top, {0, 0, 500, 500});
    auto button = MakeNode<PressBox>("button", plate, {100, 100, 100, 100});
    auto target = MakeNode<Plate>("target", top, {600, 0, 400, 400});

    Touch::Down({150, 150});
    Touch::Move({160, 150});
    Touch::Up();
    EXPECT_EQ(Heard(), "down button, up button, click button") << "too short for a drag";

    ASSERT_TRUE(Touch::Drag(button, target));
    // The button gets its up as the drag begins, which ends its press without a click. The drop is
    // told before the end.
    EXPECT_EQ(Heard(), "down button, up button, begin plate, drop of plate on target, end plate");
    // From the button's centre at 150 to the target's at 800, so the stretch before the drag began
    // is counted too.
    EXPECT_EQ(plate->Get<Plate>()->way.x, 650);

    Touch::Down({50, 50});
    Touch::Move({50, 200});
    // A cancelled touch still brings up and end, so nothing stays pressed or dragged, but it makes
    // no click.
    Pointers::Handle(
        {.kind = InputEvent::Kind::PointerCancel, .pointer = 1, .position = {50, 200}});
    EXPECT_EQ(Heard(), "down plate, begin plate, up plate, end plate") << "taken by the system";
}

TEST_F(PointersTest, ALongPressIsNoClick) {
    auto item = MakeNode<Holdable>("item", top, {0, 0, 100, 100});
    ASSERT_TRUE(Touch::LongPress(item));
    EXPECT_EQ(Heard(), "down item, long press item, up item");
    // This is a single click, as the long press before it didn't count as one.
    ASSERT_TRUE(Touch::Tap(item));
    Run(1);
    EXPECT_EQ(Heard(), "down item, up item, click item");
}

TEST_F(PointersTest, EntersAndLeavesWithEverythingAbove) {
    auto panel = Make<Hover>("panel", top, {0, 0, 300, 300});
    auto item = Make<Hover>("item", Ref<Node>(&panel->ThisNode()), {0, 0, 100, 100});
    auto hover = [&](Vector2 to) {
        Pointers::Handle({.kind = InputEvent::Kind::PointerMove, .position = to});
        return std::pair(panel->inside, item->inside);
    };
    EXPECT_EQ(hover({50, 50}), std::pair(1, 1));
    // Moving from the item to bare panel leaves the item alone; the panel counted as entered
    // throughout.
    EXPECT_EQ(hover({200, 200}), std::pair(1, 0));
    EXPECT_EQ(hover({50, 50}), std::pair(1, 1));
    EXPECT_EQ(hover({500, 500}), std::pair(0, 0));
    EXPECT_FALSE(Pointers::IsOverUi());
}

TEST_F(PointersTest, BringsKeysToWhatHasTheFocus) {
    auto field = Make<Field>("field", top, {0, 0, 100, 100});
    auto other = Make<Field>("other", top, {200, 0, 100, 100});
    EXPECT_FALSE(Touch::Type("x"));
    ASSERT_TRUE(Touch::Tap("Screen/field"));
    ASSERT_TRUE(Touch::Type("a"));
    // Tapping the field that has the focus keeps it: its text shows no ">" between a and b.
    ASSERT_TRUE(Touch::Tap("Screen/field"));
    ASSERT_TRUE(Touch::Type("b"));
    ASSERT_TRUE(Touch::Tap("Screen/other"));
    ASSERT_TRUE(Touch::Type("c"));
    other->ThisNode().SetActive(false);
    Run(0.02);
    EXPECT_FALSE(Focus::Current());
    EXPECT_EQ(field->text, "<ab>");
    // There is no closing ">": a field that is switched off loses the focus without OnDeselect.
    EXPECT_EQ(other->text, "<c");
}

TEST_F(PointersTest, KeysAreHeldUntilTheyGoUp) {
    using Kind = InputEvent::Kind;
    auto press = [](Key key, Kind kind = Kind::KeyDown) {
        Pointers::Handle({.kind = kind, .key = key});
    };
    press(Key::W);
    press(Key::Left);
    press(Key::A);
    Run(0.1);
    // Left and A mean the same way but don't add up to -2.
    EXPECT_EQ(Keys::Direction(), Vector2(-1, 1));
    press(Key::Left, Kind::KeyUp);
    EXPECT_EQ(Keys::Direction(), Vector2(-1, 1)) << "A is still held";
    press(Key::D);
    EXPECT_EQ(Keys::Direction(), Vector2(0, 1)) << "both ways at once";

    // Who types doesn't walk, and who leaves the window lets go of everything.
    auto field = Make<Field>("field", top, {0, 0, 100, 100});
    Focus::Set(&field->ThisNode());
    EXPECT_FALSE(Keys::IsHeld(Key::W));
    Focus::Set({});
    // The focus hides held keys without forgetting them, so W counts again with no new press. Blur
    // does forget them.
    EXPECT_TRUE(Keys::IsHeld(Key::W));
    Pointers::Handle({.kind = Kind::Blur});
    EXPECT_FALSE(Keys::IsHeld(Key::W));
}

TEST_F(PointersTest, ATapTellsWhatIsInItsWay) {
    auto button = MakeNode<PressBox>("buy", top, {100, 100, 200, 100});
    auto why = [&] {
        auto tapped = Touch::Tap(button);
        return tapped ? "nothing" : tapped.error();
    };
    // A plain Box is in the way even though it handles nothing. Most obstacles are cleared before
    // the next is set up, so that one reason is told at a time.
    auto dialog = MakeNode<Box>("dialog", top, {0, 0, 1080, 2400});
    EXPECT_EQ(why(), "Screen/buy is behind Screen/dialog");
    dialog->SetActive(false);
    auto group = top->Add<CanvasGroup>();
    group->SetBlocksPointers(false);
    EXPECT_EQ(why(), "Screen/buy is in a canvas group that lets pointers through");
    DestroyNow(group);
    button->Rectangle().SetAnchoredPosition({2000, 0});
    EXPECT_EQ(why(), "Screen/buy lies outside the screen");
    button->SetActive(false);
    // The button still lies outside the screen, so being switched off is told first.
    EXPECT_EQ(why(), "Screen/buy is switched off");
    EXPECT_EQ(Heard(), "");
}

TEST_F(PointersTest, SurvivesWhatGoesInTheMiddle) {
    // The pressed button, what was to be dragged and the focus go while a finger is down.
    auto plate = MakeNode<Plate>("plate", top, {0, 0, 500, 500});
    MakeNode<PressBox>("button", plate, {100, 100, 100, 100});
    Touch::Down({150, 150});
    // The finger is still down, but neither the move nor the release may reach what is gone.
    DestroyNow(plate);
    Touch::Move({150, 400});
    Touch::Up();
    EXPECT_EQ(Heard(), "down button");
    EXPECT_FALSE(Pointers::At({150, 150}));

    MakeNode<PressBox>("new", top, {100, 100, 100, 100});
    Touch::Down({150, 150});
    // The press that began before this still gets its up, without a click.
    Pointers::SetEnabled(false);
    Touch::Up();
    EXPECT_FALSE(Touch::Tap("Screen/none"));
    Pointers::SetEnabled(true);
    EXPECT_EQ(Heard(), "down new, up new");
}

} // namespace
