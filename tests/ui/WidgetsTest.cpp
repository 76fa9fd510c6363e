/*
 * Builds small pages from template text, works them with simulated fingers and compares what the
 * controls show and tell. BuildText hangs the page below the screen's top node, and the tests
 * reach its parts through the shared page member. Run lets time pass, for layout, movements and
 * routines. Listeners write into local strings and counters, so a test can tell a change that was
 * announced from one that was only made, and see an event that comes twice.
 */
#include "engine/base/Type.h"
#include "engine/controls/Badge.h"
#include "engine/controls/Button.h"
#include "engine/controls/DropDown.h"
#include "engine/controls/Progress.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Sheet.h"
#include "engine/controls/Slider.h"
#include "engine/controls/TimeRing.h"
#include "engine/controls/Toggle.h"
#include "engine/controls/ToggleGroup.h"
#include "engine/input/Pointers.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextLinks.h"
#include "engine/ui/Theme.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

class WidgetsTest : public Screen {
protected:
    // Needs page to be built and the path to exist below it. A template that begins with "/Like"
    // names a child, so its path starts with that name.
    template <class T>
    Ref<T> Get(std::string_view path) const {
        return page->Find(path)->Get<T>();
    }
    Ref<Node> page;
};

TEST_F(WidgetsTest, ButtonIsTappedBetweenItsParts) {
    // The template gives the button no picture of its own, only an icon and a text with room
    // between them. The button itself has to answer where neither is hit.
    page = BuildText(
        "/Like: {at: centre, row: 60, Button: , /Heart: {icon: like}, /Count: {text: 7}}", top);
    Run(0.1);
    int clicks = 0;
    Get<Button>("Like")->clicked.Add([&] { ++clicks; });
    Tap(page->Find("Like"));
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, ButtonIsHeldClickedAndOff) {
    // Three buttons of 100 fill the 300 behind Buy. A press at 147 lies over the third of them
    // too, which spans 50 to 150, and Buy has to keep it.
    page = BuildText("{/Behind: {row: , at: centre, size: [300, 100], /1: {Button: , size: 100}, "
                     "/2: {Button: , size: 100}, /3: {Button: , size: 100}}, "
                     "/Buy: {button: main, text: Buy, at: centre, size: [300, 136]}}",
                     top);
    Run(0.1);
    auto button = Get<Button>("Buy");
    auto label = Get<Label>("Buy/Label");
    int clicks = 0;
    button->clicked.Add([&] { ++clicks; });

    // At the button's edge, which shrinks away.
    Touch::Down(Canvas::ToPixel(button->ThisNode(), {147, 0}));
    Run(0.2);
    EXPECT_TRUE(button->IsHeld());
    EXPECT_NEAR(button->ThisNode().LocalScale().x, 0.96f, 1e-4f);
    Touch::Up();
    Run(0.2);
    EXPECT_EQ(clicks, 1);
    EXPECT_NEAR(button->ThisNode().LocalScale().x, 1, 1e-4f);

    // Off, it looks so and is deaf, but has its own colours again afterwards.
    Colour ink = label->Colour();
    button->SetInteractable(false);
    EXPECT_EQ(label->Colour(), Theme::Current().colours["ink_off"]);
    EXPECT_EQ(Get<Picture>("Buy")->Fill(), Fill("field"));
    // The taps from here on have to land on something, so the asserts hold, but must not click.
    // The count is compared at the very end, where it is still the 1 of the first press.
    ASSERT_TRUE(Touch::Tap(page->Find("Buy")));
    button->SetInteractable(true);
    EXPECT_EQ(label->Colour(), ink);
    EXPECT_EQ(Get<Picture>("Buy")->Fill(), Fill("accent gradient"));

    // A busy button makes its label transparent instead of removing it. The width has to stay the
    // same, or the layout would jump.
    float width = label->ThisNode().Rectangle().Width();
    button->SetBusy(true);
    Run(0.1);
    ASSERT_TRUE(Touch::Tap(page->Find("Buy")));
    EXPECT_EQ(label->Colour().a, 0);
    EXPECT_EQ(label->ThisNode().Rectangle().Width(), width);
    button->SetBusy(false);

    // The group sits on the page, above the button, whose own switch is on again. What lies below
    // a deaf group is deaf as well.
    page->Add<CanvasGroup>()->SetInteractable(false);
    ASSERT_TRUE(Touch::Tap(page->Find("Buy")));
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, SmallButtonsAnswerAroundThemselves) {
    page = BuildText("/Add: {button: small quiet, text: Add, at: centre, size: [100, 92]}", top);
    Run(0.1);
    int clicks = 0;
    Get<Button>("Add")->clicked.Add([&] { ++clicks; });
    // The button is 92 high and so drawn only up to 46 from its centre. The 128 reach up to 64: a
    // press at 60 counts, one at 70 doesn't.
    for (float up : {60.0f, 70.0f}) { // inside and outside the 128 that a finger needs
        Touch::Down(Canvas::ToPixel(*page->Find("Add"), {0, up}));
        Touch::Up();
    }
    EXPECT_EQ(clicks, 1);
}

TEST_F(WidgetsTest, SmallButtonsLeaveEachOtherWhatIsDrawn) {
    // Name and Place are 50 high and lie directly below each other, so the wider reach of either
    // covers part of the other. A point 20 below the centre of Name is 30 above that of Place:
    // outside the 25 that Place draws, but within its reach. Where a button is drawn, it has to
    // win.
    page = BuildText(
        "{/Rows: {at: centre, size: [400, 200], column: , /Name: {Button: , height: "
        "50}, /Row: {height: 50, /Place: {Button: }}}, /Behind: {Button: , at: centre, size: "
        "[800, 800]}, /Close: {Button: , at: centre, size: [50, 50]}}",
        top);
    Run(0.1);
    // Both are centred over the rows and come later in the page, so they would take the presses
    // meant for Name and Place.
    page->Find("Behind")->SetActive(false);
    page->Find("Close")->SetActive(false);
    auto at = [&](const char* name, float up) {
        return Pointers::At(Canvas::ToPixel(*page->Find(name), {0, up}))->Name();
    };
    EXPECT_EQ(at("Rows/Name", -20), "Name");
    EXPECT_EQ(at("Rows/Row/Place", 20), "Place");
    EXPECT_EQ(at("Rows/Row/Place", -40), "Place") << "below it is nothing";
    page->Find("Behind")->SetActive(true);
    page->Find("Close")->SetActive(true);
    // Close draws only 25 upwards, so 40 is in its wider reach, where Behind is drawn. The small
    // button in front still gets it: a large one behind must not eat up its surroundings.
    EXPECT_EQ(at("Close", 40), "Close");
}

TEST_F(WidgetsTest, OneToggleOfAGroupIsOn) {
    page = BuildText("{ToggleGroup: , row: , /A: {chip: page, text: A, on: true}, "
                     "/B: {chip: page, text: B}}",
                     top);
    Run(0.1);
    auto a = Get<Toggle>("A"), b = Get<Toggle>("B");
    std::string heard;
    a->changed.Add([&](bool on) { heard += on ? "A+" : "A-"; });
    b->changed.Add([&](bool on) { heard += on ? "B+" : "B-"; });

    ASSERT_TRUE(Touch::Tap(page->Find("B")));
    // The old choice is told to go off before the new one is told to be on.
    EXPECT_EQ(std::exchange(heard, ""), "A-B+");
    EXPECT_EQ(Get<Picture>("B")->Fill(), Fill("night"));
    EXPECT_EQ(Get<Picture>("A")->Fill(), Fill("card"));
    ASSERT_TRUE(Touch::Tap(page->Find("B"))); // it stays on, since one has to be
    EXPECT_TRUE(b->IsOn());
    // A silent change still keeps the group to one choice and turns B off, but neither toggle
    // tells anyone. The empty text below also covers the second tap on B.
    a->SetOnSilently(true);
    EXPECT_FALSE(b->IsOn());
    EXPECT_EQ(heard, "");

    page->Get<ToggleGroup>()->SetAllowsNone(true);
    a->SetOn(false);
    EXPECT_EQ(page->Get<ToggleGroup>()->Chosen(), nullptr);
}

TEST_F(WidgetsTest, WhatIsChosenWhileHiddenIsChosenAloneOnceItShows) {
    // B is on from the template, and the other choice is made while the page is hidden. A stands
    // before B and C after it, so a group that merely kept the first or the last one would fail in
    // one of the rounds.
    for (const char* chosen : {"A", "C"}) {
        page = BuildText("{show: false, ToggleGroup: , row: , /A: {chip: page, text: A}, "
                         "/B: {chip: page, text: B, on: true}, /C: {chip: page, text: C}}",
                         top);
        Get<Toggle>(chosen)->SetOnSilently(true);
        page->SetActive(true);
        Run(1);
        for (const char* name : {"A", "B", "C"})
            EXPECT_EQ(Get<Toggle>(name)->IsOn(), std::string(name) == chosen) << name;
        ASSERT_TRUE(Touch::Tap(page->Find("B"))); // at once, not only the second time
        EXPECT_TRUE(Get<Toggle>("B")->IsOn());
        // The next round builds its page below the same top, so this one has to go first.
        Destroy(page);
    }
}

TEST_F(WidgetsTest, SliderTellsUnlessSetSilently) {
    page = BuildText("/Size: {slider: 0.5, at: centre, size: [464, 128]}", top);
    Run(0.1);
    auto slider = Get<Slider>("Size");
    std::string heard;
    slider->changed.Add([&](float value) { heard += ToText(value) + " "; });
    slider->SetValue(0.75f);
    slider->SetValueSilently(0.25f);
    // Beyond the range, so it is cut to 1 and told as that. The silent 0.25 doesn't appear in the
    // text.
    slider->SetValue(7);
    EXPECT_EQ(std::exchange(heard, ""), "0.75 1 ");

    // The knob's way is 400 units long.
    slider->SetRange(0, 10);
    slider->SetWhole(true);
    heard.clear();
    Touch::Down(Canvas::ToPixel(slider->ThisNode(), {-200, 0}));
    // From -200 to -42 are 158 of the 400 units. On a range of 10 that is 3.95, which becomes 4 in
    // whole steps. The 300 upwards don't matter, and letting go tells nothing more.
    Touch::Move(Canvas::ToPixel(slider->ThisNode(), {-42, 300}));
    Touch::Up();
    EXPECT_EQ(heard, "0 4 ");
}

TEST_F(WidgetsTest, AFingerOnASliderStillScrollsItsPage) {
    page = BuildText("{/Rows: {scroll: down, at: centre, size: [600, 300], in Viewport/Content: "
                     "{/Size: {slider: 0.5, size: [464, 128]}, /More: {height: 900}}}}",
                     top);
    Run(0.1);
    auto slider = page->FindDeep("Size")->Get<Slider>();
    auto view = page->GetBelow<ScrollView>();
    auto drag = [&](Vector2 way) {
        EXPECT_TRUE(Touch::Drag(Ref<Node>(&slider->ThisNode()), way));
        Run(3); // until the view rests
    };
    // Mostly upwards, so the drag belongs to the page and the slider must keep its value despite
    // the 20 sideways.
    drag({20, 200});
    EXPECT_EQ(slider->Value(), 0.5f);
    EXPECT_GT(view->Offset().y, 100);
    // Back to the start, so that the offset after the next drag can be compared with 0.
    view->SetOffset({});
    Run(0.1);
    // Mostly sideways, so now the slider takes it: 100 of 400 is a quarter, from 0.5 to 0.75, and
    // the page stays. The press after it shows that the slider also answers without a drag.
    drag({100, 20});
    EXPECT_EQ(slider->Value(), 0.75f);
    EXPECT_NEAR(view->Offset().y, 0, 1);
    Touch::Down(Canvas::ToPixel(slider->ThisNode(), {-200, 0}));
    Touch::Up();
    EXPECT_EQ(slider->Value(), 0);
}

// Raises the value a little each frame until it reaches 0.5. The bar is passed by value, since a
// coroutine keeps its parameters across its waits, while a reference might outlive what it refers
// to.
Routine FillSlowly(Ref<Progress> bar) {
    for (float part = 0; part < 0.5f; part += 0.01f) {
        bar->SetValue(part);
        co_await NextFrame();
    }
}

TEST_F(WidgetsTest, ProgressMovesThoughEachFrameBringsAValue) {
    page = BuildText("/Done: {progress: 0, at: centre, size: [400, 32]}", top);
    Run(0.1);
    auto bar = Get<Progress>("Done");
    bar->StartRoutine(FillSlowly(bar));
    Run(0.96);
    // The full width is 400, so values below 0.5 allow less than 200. More than 120 means that the
    // fill keeps up, instead of starting its movement afresh with every new value and hardly
    // getting anywhere.
    EXPECT_GT(page->Find("Done/Fill")->Rectangle().Width(), 120);
}

TEST_F(WidgetsTest, DropDownOpensAndTakesAChoice) {
    page = BuildText("{/Who: {drop-down: , at: centre, size: [500, 128], "
                     "DropDown.options: [Everybody, Friends, Nobody]}, "
                     "/Beside: {icon-button: page, icon: close, at: top}}",
                     top);
    Run(0.1);
    auto who = Get<DropDown>("Who");
    // No option has the index -1, so a listener that was not called can't pass for a choice.
    int told = -1;
    who->changed.Add([&](int value) { told = value; });
    ASSERT_TRUE(Touch::Tap(page->Find("Who")));
    // The list needs a moment after the tap before its entries can be hit.
    Run(0.1);
    ASSERT_TRUE(Touch::Tap(page->FindDeep("Nobody")));
    EXPECT_EQ(told, 2);
    EXPECT_EQ(Get<Label>("Who/Text")->Text(), "Nobody");
    EXPECT_FALSE(who->IsOpen());

    ASSERT_TRUE(Touch::Tap(page->Find("Who")));
    EXPECT_TRUE(who->IsOpen());
    ASSERT_TRUE(Touch::Tap(page->Find("Beside")));
    EXPECT_FALSE(who->IsOpen()) << "a press elsewhere closes it";
}

TEST_F(WidgetsTest, DropDownInAShortListShowsAllThatTheScreenHasRoomFor) {
    page = BuildText("{/Rows: {scroll: down, at: bottom, size: [600, 300], in Viewport/Content: "
                     "{/Sky: {drop-down: }, /Space: {height: 900}}}}",
                     top);
    List<std::string> skies;
    // Forty entries are far more than fit, so the height of the list is decided by the room it is
    // given.
    for (int i = 0; i < 40; ++i)
        skies.push_back("sky " + std::to_string(i));
    auto sky = page->FindDeep("Sky")->Get<DropDown>();
    sky->SetOptions(skies);
    sky->SetValue(1);
    Run(0.1);
    Touch::Down(Canvas::ToPixel(*page->FindDeep("Sky"), {}));
    Run(0.2); // the button shrinks below the finger
    Touch::Up();
    Run(0.2);
    auto list = page->FindDeep("Sky")->Find("List");
    // The rows are only 300 high and sit at the bottom of the screen. The list must not be cut to
    // them, but its top has to stay below the upper edge of the screen.
    EXPECT_GT(list->Rectangle().Height(), 600) << "above it, beyond the rows";
    EXPECT_LT(list->Rectangle().AreaIn(*top).Top(), top->Rectangle().Area().Top());
    ASSERT_TRUE(Touch::Tap(page->FindDeep("sky 3")));
    EXPECT_EQ(sky->Value(), 3);
    // The last entry can be tapped only if the list opens scrolled down to it.
    sky->SetValue(39);
    Run(0.1);
    sky->Open();
    Run(0.1);
    EXPECT_TRUE(Touch::Tap(page->FindDeep("sky 39"))) << "the chosen one is in sight";
}

TEST_F(WidgetsTest, SheetIsDraggedDownToClose) {
    page = BuildText("/Sheet: {sheet: Settings, in Box/Content: {/Space: {height: 600}}}", top);
    Run(0.1);
    auto box = page->Find("Sheet/Box");
    bool closed = false;
    box->Get<Sheet>()->closed.Add([&] { closed = true; });
    float place = box->Rectangle().AnchoredPosition().y;

    // Too short a way to close: the box has to return to its place. The drag of 400 further down
    // is long enough.
    ASSERT_TRUE(Touch::Drag(box, {0, -100}, 30));
    Run(0.5);
    EXPECT_FALSE(closed);
    EXPECT_FLOAT_EQ(box->Rectangle().AnchoredPosition().y, place) << "it comes back";
    ASSERT_TRUE(Touch::Drag(box, {0, -400}, 30));
    Run(0.5);
    EXPECT_TRUE(closed);
}

TEST_F(WidgetsTest, ASheetFollowsTheFirstThumbAndClosesOnce) {
    page = BuildText("/Sheet: {sheet: Settings, in Box/Content: {/Space: {height: 600}}}", top);
    Run(0.1);
    auto box = page->Find("Sheet/Box");
    int closed = 0;
    box->Get<Sheet>()->closed.Add([&] { ++closed; });
    // From here on this name is the height of the sheet and hides the fixture's node, which
    // BuildText still needed above.
    auto top = [&] { return box->Rectangle().AnchoredPosition().y; };
    const float place = top();
    const Vector2 from = Canvas::ToPixel(*box, box->Rectangle().Area().Centre());
    // Moves one finger in thirty steps with frames between them, measured from where the sheet lay
    // at rest. The fingers keep 60 pixels apart.
    auto pull = [&](int finger, float down) {
        for (int i = 1; i <= 30; ++i) {
            Touch::Move(from + Vector2{finger * 60.f, -down * float(i) / 30}, finger);
            Run(0.02);
        }
    };
    auto press = [&](int finger) { Touch::Down(from + Vector2{finger * 60.f, 0}, finger); };

    press(1);
    press(2);
    pull(1, 60);
    const float one = top();
    pull(2, 60);
    EXPECT_FLOAT_EQ(top(), one) << "the other one only rests there";
    // The first finger lets go after a short pull, so the sheet goes back although the second
    // still rests on it. Lifting that one must not close anything either.
    Touch::Up(1);
    Run(0.5);
    EXPECT_FLOAT_EQ(top(), place);
    Touch::Up(2);
    Run(0.5);
    EXPECT_EQ(closed, 0);

    press(1);
    press(2);
    pull(1, 400);
    pull(2, 400);
    // This release closes the sheet. The second finger, which has gone as far, lets go while the
    // sheet is on its way out and must not close it again.
    Touch::Up(1);
    Run(0.1);
    Touch::Up(2);
    Run(1);
    EXPECT_EQ(closed, 1);
}

TEST_F(WidgetsTest, LinksInTextsAnswerTaps) {
    page = BuildText(
        "/Rules: {text: 'Our <a href=terms>Terms of Use</a>', at: centre, TextLinks: }", top);
    Run(0.1);
    std::string target;
    Get<TextLinks>("Rules")->clicked.Add([&](const std::string& link) { target += link; });
    const TextLayout& text = Get<Label>("Rules")->Layout();
    // The first place is in the plain "Our", the second in the link. Targets are strung together,
    // so "terms" alone means that just one of the two presses was told.
    for (Vector2 place : {text.CaretAt(1).Centre(), text.Links()[0].area.Centre()}) {
        Touch::Down(Canvas::ToPixel(*page->Find("Rules"), place));
        Touch::Up();
    }
    EXPECT_EQ(target, "terms");
}

TEST_F(WidgetsTest, ARingRunsOutOnce) {
    page = BuildText("/Time: {time-ring: hud, value: 0.3}", top);
    Run(0.1);
    auto ring = Get<TimeRing>("Time/Ring");
    EXPECT_EQ(ring->Value(), 0.3f);
    int ended = 0;
    ring->ended.Add([&] { ++ended; });
    // Starts from a full ring, not from the 0.3 it showed: after 1.5 of 3 seconds it stands at
    // 0.5.
    ring->RunOut(3);
    Run(1.5);
    EXPECT_NEAR(ring->Value(), 0.5f, 0.02f);
    ring->RunOut(1); // another fish bites
    Run(0.9);
    EXPECT_EQ(ended, 0);
    // Now 4.4 seconds have passed since the first start. Had its 3 seconds gone on beside the new
    // countdown, the end would have been told twice.
    Run(2);
    EXPECT_EQ(ended, 1);
    EXPECT_EQ(ring->Value(), 0);
    ring->RunOut(1);
    ring->Stop(); // the fish is caught
    Run(2);
    EXPECT_EQ(ended, 1);
}

TEST_F(WidgetsTest, BadgeCountsUpTo99) {
    page = BuildText("/New: {badge: 3, at: centre}", top);
    auto badge = Get<Badge>("New");
    // At 0 the badge disappears but its label still reads "0". 99 is the last number written out,
    // and 100 is the first that becomes "99+".
    for (auto [count, text] : {std::pair{0, "0"}, {99, "99"}, {100, "99+"}}) {
        badge->SetCount(count);
        EXPECT_EQ(badge->ThisNode().IsActive(), count > 0);
        EXPECT_EQ(Get<Label>("New/Label")->Text(), text);
    }
}

} // namespace
