// The camera over the plaza of friends: what counts as a tap, and as two.
#include "engine/draw/Camera.h"
#include "engine/physics/BoxCollider.h"
#include "social/plaza/CameraPersonUI.h"
#include "social/plaza/PersonUserInfoItem.h"
#include "tests/ui/UiRoots.h"

namespace {

// Simulated touches go through the camera to two people at x -1 and 1, who write down what they
// hear of them. Tap aims at a person by projecting their place onto the screen, the component on
// the camera's node tells taps from drags, and the callbacks add to the shared text heard. Heard
// waits, then empties that text, so one expectation leaves nothing behind for the next.
class PlazaCameraTest : public UiRoots {
protected:
    PlazaCameraTest() {
        auto node = Create<Node>("QbCamera", At("UGUI"));
        camera = node->Add<engine::Camera>();
        node->Add<CameraPersonUI>();
        node->SetPosition({0, 0, -5});
        left = Person("left", -1);
        right = Person("right", 1);
        Run(0.1);
    }
    Ref<PersonUserInfoItem> Person(const std::string& name, float x) {
        auto node = Create<Node>(name);
        node->SetPosition({x, 0, 0});
        node->Add<engine::BoxCollider>();
        auto person = node->Add<PersonUserInfoItem>();
        person->Click = true;
        person->onClick = [this, name] { heard += name + " once, "; };
        person->onLengthClick = [this, name] { heard += name + " twice, "; };
        return person;
    }
    void Tap(const Ref<PersonUserInfoItem>& person, Vector2 way = {}) {
        Vector2 at(camera->WorldToScreen(person->ThisNode().Position()));
        engine::Touch::Down(at);
        Run(0.02);
        // A way other than zero moves the finger between down and up, which makes the touch a
        // drag.
        engine::Touch::Move(at + way);
        engine::Touch::Up();
        Run(0.04);
    }
    std::string Heard() {
        // A single tap is held back until no second can follow, so 0.6 seconds must pass before
        // its absence means anything.
        Run(0.6);
        return std::exchange(heard, "");
    }
    Ref<engine::Camera> camera;
    Ref<PersonUserInfoItem> left, right;
    std::string heard;
};

} // namespace

TEST_F(PlazaCameraTest, TellsTapsFromDragsAndOneFromTwo) {
    ASSERT_TRUE(CameraPersonUI::Instance());
    Tap(left);
    EXPECT_EQ(heard, "") << "a second one may come";
    EXPECT_EQ(Heard(), "left once, ");
    Tap(left);
    Tap(left);
    EXPECT_EQ(Heard(), "left twice, ");
    // Quick taps on two people count as neither a single tap on one nor a double one.
    Tap(left);
    Tap(right);
    EXPECT_EQ(Heard(), "");
    Tap(right, {6, 0});
    EXPECT_EQ(Heard(), "");
    Tap(left);
    left->Click = false; // its card closes, and what was tried on it ends
    EXPECT_EQ(Heard(), "");
}

TEST_F(PlazaCameraTest, AFingerMovesItWhileItMay) {
    Vector3 before = camera->ThisNode().Position();
    auto drag = [&] {
        engine::Touch::Down({100, 100});
        Run(0.02);
        engine::Touch::Move({300, 100});
        Run(0.04);
        engine::Touch::Up();
        Run(0.02);
        return camera->ThisNode().Position() - before;
    };
    // The place before is taken once, so the second drag can be measured from it only because this
    // first one moved nothing.
    EXPECT_EQ(drag(), Vector3());
    *CameraPersonUI::isCameraMove = true;
    EXPECT_NEAR(drag().x, 0.5f, 0.01f);
}
