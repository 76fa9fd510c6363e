// Behaviours that turn what fingers do into callbacks, turns and zooms.
#include "avatar/editor/FingleScale.h"
#include "engine/controls/Button.h"
#include "tests/ui/Screen.h"
#include "ui/older/EventTriggerListener.h"
#include "ui/older/UGUIEventListenerContainDrag.h"
#include "ui/widgets/UGUIDargEvent.h"

using engine::Touch;

namespace {

// The callback tests append words to heard, so that one comparison of strings checks which
// callbacks ran, how often and in what order.
class ListenersTest : public Screen {
protected:
    // EXPECT and not ASSERT: a tap that fails is reported with its error, and the test goes on.
    static void Tap(const Ref<Box>& box) {
        auto tapped = Touch::Tap(Ref<Node>(&box->ThisNode()));
        EXPECT_TRUE(tapped) << tapped.error();
    }
    Ref<Box> area = Make("area", top, {100, 100, 800, 800});
    std::string heard;
};

} // namespace

TEST_F(ListenersTest, ASecondPressInTimeIsADoubleOne) {
    auto listener = area->ThisNode().Add<UGUIEventListenerContainDrag>();
    listener->onClick = [this] { heard += "single "; };
    Tap(area);
    EXPECT_EQ(heard, "single ");

    heard.clear();
    // Once a double click has a listener, a single one can't be told at once. The wait ends
    // between 0.4 and 0.6 s after the press.
    listener->onLengthClick = [this] { heard += "double "; };
    Tap(area);
    Run(0.4);
    EXPECT_EQ(heard, "") << "not decided yet";
    Run(0.2);
    EXPECT_EQ(heard, "single ");
    Tap(area);
    // 0.3 s lies within the wait, so both presses make one double click and no single one follows
    // it.
    Run(0.3);
    Tap(area);
    Run(0.6);
    EXPECT_EQ(heard, "single double ");

    Tap(area);
    // Switching the node off must drop the press that waits, or another "single " would come
    // during the next 0.6 s.
    area->ThisNode().SetActive(false);
    area->ThisNode().SetActive(true);
    Run(0.6);
    EXPECT_EQ(heard, "single double ") << "a page that opens again wasn't pressed";
}

TEST_F(ListenersTest, AButtonThatIsOffIsNotClicked) {
    area->ThisNode().Add<UGUIEventListenerContainDrag>()->onClick = [this] { heard += "click "; };
    auto button = area->ThisNode().Add<engine::Button>();
    // The button is added after the listener, so its state has to count at the time of the tap.
    // One "click " from two taps shows that the first was refused.
    button->SetInteractable(false);
    Tap(area);
    button->SetInteractable(true);
    Tap(area);
    EXPECT_EQ(heard, "click ");
}

TEST_F(ListenersTest, TheNodeIsToldOfPressesAndDrags) {
    auto listener = EventTriggerListener::Get(area);
    EXPECT_EQ(EventTriggerListener::Get(area), listener);
    // The inner lambda outlives this call, so it takes what by value; the pointer stays valid
    // because it points to a literal.
    auto note = [this](const char* what) {
        return [this, what](const Ref<Node>& node) { heard += what + node->Name() + " "; };
    };
    listener->onDown = note("down ");
    listener->onUp = note("up ");
    listener->onClick = note("click ");
    Tap(area);
    EXPECT_EQ(heard, "down area up area click area ");

    heard.clear();
    auto drags = area->ThisNode().Add<UGUIEvenDrap>();
    drags->OnBeginDragClick = [this] { heard += "begin "; };
    drags->OnEndDargClick = [this] { heard += "end "; };
    // A drag presses and lifts the finger too, but must not count as a click: "click" is missing
    // here.
    ASSERT_TRUE(Touch::Drag(Ref<Node>(&area->ThisNode()), Vector2{100, 0}));
    EXPECT_EQ(heard, "down area begin up area end ");
}

TEST_F(ListenersTest, OneFingerTurnsAndTwoMoveAndZoom) {
    auto gestures = area->ThisNode().Add<VantaClient::FingleScale>();
    float turned = 0, zoomed = 1;
    Vector2 moved, dragged;
    // Turns and moves come as steps and are added up; zooms come as factors and are multiplied.
    gestures->rotateAction = [&](float x) { turned += x; };
    gestures->SingleFingerMoveAction = [&](Vector2 way) { dragged = dragged + way; };
    gestures->scaleAction = [&](float by) { zoomed *= by; };
    gestures->moveAction = [&](Vector2 way) { moved = moved + way; };

    Touch::Down({400, 400}, 1);
    Touch::Move({430, 410}, 1);
    Touch::Move({440, 410}, 1);
    // The finger goes from x 400 over 430 to 440, 30 + 10 = 40. Only x turns, while the drag gets
    // y as well.
    EXPECT_EQ(turned, 40);
    EXPECT_EQ(dragged, Vector2(40, 10));

    Touch::Down({540, 410}, 2); // 100 beside the first
    Touch::Move({640, 410}, 2);
    Touch::Move({650, 410}, 2);
    Touch::Move({450, 410}, 1);
    // The distance between the fingers goes 100, 200, 210 and back to 200 as the first one
    // follows, so the factors multiply to 200 / 100 = 2.
    EXPECT_FLOAT_EQ(zoomed, 2);
    EXPECT_EQ(moved, Vector2()) << "only one finger moved at a time";
    EXPECT_EQ(turned, 40);

    Touch::Up(2);
    Touch::Move({460, 410}, 1);
    // The step is taken from this finger's own last place, 450 to 460, so lifting the other one
    // causes no jump: 40 + 10 = 50.
    EXPECT_EQ(turned, 50) << "the finger that is left goes on";
    Touch::Up(1);
}
