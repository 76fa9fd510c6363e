/*
 * Moves fingers over an on-screen stick and checks the direction it reports and where its ring and
 * knob are drawn. The fixture builds the stick and lets a Walker listen to it; Touch feeds in the
 * fingers, and each report lands in a static list that the tests read through Last. Letting go has
 * to end in a report of zero, since a listener would otherwise go on with the last direction.
 */
#include "engine/controls/Joystick.h"
#include "engine/base/Type.h"
#include "engine/gfx/InputEvent.h"
#include "engine/input/Pointers.h"
#include "tests/TemplateText.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

// Walks as the stick says.
class Walker : public Behaviour {
    DESCRIBED(Walker)
    void Listen(const Ref<Joystick>& stick) {
        stick->moved.Add({this, [](Vector2 way) { ways.push_back(way); }});
    }
    // The list is static so that it can still be read when the page, and the Walker with it, has
    // been destroyed. It outlives each test too, which is why the fixture empties it.
    static inline std::vector<Vector2> ways;
};
DESCRIBE(Walker, Behaviour)

// A ring with a radius of 100 that rests at (200, 200), in an area of 600.
class JoystickTest : public Screen {
protected:
    JoystickTest() {
        page = BuildText(R"(
/Stick:
  at: bottom-left
  size: 600
  Joystick: {ring: Ring, knob: Knob, shrinks: false}
  /Ring: {fill: hud, at: bottom-left, pivot: centre, size: 200, move: [200, 200]}
  /Knob: {fill: glass, at: bottom-left, pivot: centre, size: 80, move: [200, 200]}
)",
                         top);
        Run(0.02);
        stick = page->Find("Stick")->Get<Joystick>();
        Walker::ways.clear();
        page->Add<Walker>()->Listen(stick);
    }
    // Measured from the lower left corner of the stick's area, which is also the corner of the
    // screen, so the results compare directly with the places of the fingers.
    Vector2 Middle(const char* name) const {
        return page->Find(name)->Rectangle().AreaIn(*page->Find("Stick")).Centre() -
               page->Find("Stick")->Rectangle().Area().Low();
    }
    // With nothing reported yet this gives (9, 9), which no test expects, so silence is not
    // mistaken for a report of zero.
    static Vector2 Last() { return Walker::ways.empty() ? Vector2{9, 9} : Walker::ways.back(); }

    Ref<Node> page;
    Ref<Joystick> stick;
};

TEST_F(JoystickTest, ComesToTheThumbAndFollowsIt) {
    Touch::Down({400, 300});
    EXPECT_EQ(Middle("Stick/Ring"), (Vector2{400, 300}));
    // Moves of 13 and 12 pixels are still taken as resting. Once the thumb has gone further, 12
    // pixels are enough to count, as the second case below shows.
    Touch::Move({400, 313});
    Touch::Move({400, 312});
    EXPECT_TRUE(Walker::ways.empty()) << "it only rests there";

    struct Case {
        Vector2 thumb, value, ring, knob;
    };
    // The value is the way from the ring's middle to the thumb, divided by the radius of 100. It
    // grows beyond 1 up to 1.5, while the knob stops at the ring's edge. At 550 the thumb is 250
    // away, so the ring moves up by 100 to leave 150. The cases build on each other: the last one
    // counts from the ring's new place.
    const Case cases[] = {
        {{450, 300}, {0.5f, 0}, {400, 300}, {450, 300}},
        {{400, 288}, {0, -0.12f}, {400, 300}, {400, 288}}, // the avatar walks already
        {{400, 295}, {0, 0}, {400, 300}, {400, 295}},
        {{400, 430}, {0, 1.3f}, {400, 300}, {400, 400}}, // outside of the ring it runs
        {{400, 550}, {0, 1.5f}, {400, 400}, {400, 500}}, // the ring follows the thumb
        {{400, 350}, {0, -0.5f}, {400, 400}, {400, 350}},
    };
    for (const Case& c : cases) {
        Touch::Move(c.thumb);
        EXPECT_EQ(stick->Value(), c.value) << c.thumb.x << ", " << c.thumb.y;
        EXPECT_EQ(Last(), c.value);
        EXPECT_EQ(Middle("Stick/Ring"), c.ring);
        EXPECT_EQ(Middle("Stick/Knob"), c.knob);
    }
    Touch::Up();
    EXPECT_EQ(Last(), Vector2::Zero);
    EXPECT_EQ(Middle("Stick/Ring"), (Vector2{200, 200}));
}

TEST_F(JoystickTest, TheFirstFingerLeads) {
    Touch::Down({200, 200}, 1);
    Touch::Move({250, 200}, 1);
    // The second finger lands inside the stick's area while the first still holds it, so neither
    // its moves nor its release may change the value.
    Touch::Down({500, 500}, 2);
    Touch::Move({500, 400}, 2);
    Touch::Up(2);
    EXPECT_EQ(stick->Value(), (Vector2{0.5f, 0}));
    Touch::Down({800, 800}, 3); // the other thumb, on the room
    Touch::Move({200, 250}, 1);
    EXPECT_EQ(stick->Value(), (Vector2{0, 0.5f}));
    Touch::Up(1);
    EXPECT_EQ(Last(), Vector2::Zero);
    // After the release any finger may lead again, and the ring comes to (500, 500), from where 50
    // pixels down make -0.5.
    Touch::Down({500, 500}, 1);
    Touch::Move({500, 450}, 1);
    EXPECT_EQ(stick->Value(), (Vector2{0, -0.5f})) << "and the next time";
}

TEST_F(JoystickTest, LetsGoWhateverHappens) {
    struct Case {
        const char* what;
        std::function<void()> happens;
    };
    // All cases share one page, so the one that destroys it has to be the last.
    const Case cases[] = {
        {"the app loses its pointers", [] { Pointers::ReleaseAll(); }},
        {"a trap", [&] { stick->Release(); }},
        {"it is switched off", [&] { stick->SetInteractable(false); }},
        {"its page is hidden", [&] { page->SetActive(false); }},
        {"its page closes", [&] { DestroyNow(page); }},
    };
    for (const Case& c : cases) {
        Touch::Down({200, 200});
        Touch::Move({250, 200});
        ASSERT_EQ(Last(), (Vector2{0.5f, 0})) << c.what;
        c.happens();
        EXPECT_EQ(Last(), Vector2::Zero) << c.what;
        // Emptying the list after the report of zero shows that the thumb, which is still down,
        // causes no further report until it is put down anew.
        Walker::ways.clear();
        Touch::Move({300, 200}); // the thumb is still there
        Touch::Up();
        EXPECT_TRUE(Walker::ways.empty()) << c.what;
        // The reference is empty once the page is destroyed; otherwise whatever the case switched
        // off is switched on again for the next one.
        if (page) {
            page->SetActive(true);
            stick->SetInteractable(true);
        }
    }
}

} // namespace
