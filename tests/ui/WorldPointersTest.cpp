// Fingers on what stands in the world: colliders and canvases, through a camera.
#include "engine/draw/Camera.h"
#include "engine/input/Pointers.h"
#include "engine/physics/BoxCollider.h"
#include "tests/ui/Screen.h"

using namespace engine;

namespace {

// Writes down what the pointer does to a collider's node, for the tests to compare.
class Board : public Behaviour, public PointerHandler {
    DESCRIBED(Board)
    void OnPointerDown(const PointerEvent&) override { heard += "down "; }
    // A drag brings many of these, one after the other. They are noted as one, so the text doesn't
    // depend on the number of steps.
    void OnDrag(const PointerEvent&) override { heard += heard.ends_with("drag ") ? "" : "drag "; }
    void OnPointerClick(const PointerEvent&) override {
        // Noted before the call, because onClick may destroy the node together with this board.
        heard += "click ";
        if (onClick)
            onClick();
    }
    std::string heard;
    std::function<void()> onClick;
};
DESCRIBE(Board, Behaviour)

class WorldPointersTest : public Screen {
protected:
    // The camera looks along z from -10, so of two things in its way the one with the smaller z is
    // nearer. The member is already initialised when this body runs.
    WorldPointersTest() { camera->ThisNode().SetPosition({0, 0, -10}); }

    static Ref<Node> Block(const char* name, Vector3 place, Vector3 size = Vector3::One) {
        auto node = Create<Node>(name);
        node->SetPosition(place);
        node->Add<BoxCollider>()->SetSize(size);
        return node;
    }
    // Hands over what was heard and empties it for the next step.
    static std::string Taken(const Ref<Board>& board) { return std::exchange(board->heard, {}); }

    Ref<Camera> camera = Create<Node>("Camera")->Add<Camera>();
};

TEST_F(WorldPointersTest, TapsReachTheNearestCollider) {
    auto box = Block("box", {1, 1, 0});
    auto board = box->Add<Board>();
    Tap(box);
    EXPECT_EQ(Taken(board), "down click ");
    EXPECT_FALSE(Pointers::IsOverUi(1));

    // A trigger that nobody asks about is as good as air, a wall isn't.
    auto inWay = Block("zone", {0.8f, 0.8f, -2});
    inWay->Get<Collider>()->SetTrigger(true);
    Tap(box);
    EXPECT_EQ(Taken(board), "down click ");
    inWay->Get<Collider>()->SetTrigger(false);
    EXPECT_FALSE(Touch::Tap(box));
    DestroyNow(inWay);

    // What no camera shows can't be tapped, nor what lies behind a page.
    camera->layers = ~(1 << box->Layer());
    EXPECT_FALSE(Touch::Tap(box));
    camera->layers = -1;
    // Covers the whole screen. It is switched off afterwards, or the drag below would not reach
    // the box.
    auto page = Make("page", top, {0, 0, 1080, 2400});
    EXPECT_FALSE(Touch::Tap(box));
    page->ThisNode().SetActive(false);

    ASSERT_TRUE(Touch::Drag(box, Vector2{300, 0}));
    // A finger that has moved away like this ends without a click.
    EXPECT_EQ(Taken(board), "down drag ");

    // A tap may destroy what was tapped.
    board->onClick = [&] { DestroyNow(box); };
    Tap(box);
    EXPECT_FALSE(box);
    // Frames after the click have to get along without the node that was under the finger.
    Run(0.1);
}

TEST_F(WorldPointersTest, CanvasesInTheWorldAnswerLikeThoseOnTheScreen) {
    auto makeSign = [](const char* name, Vector3 place) {
        auto sign = Create<Node>(name);
        sign->Add<Canvas>()->SetSpace(CanvasSpace::World);
        sign->AddRectangle().SetSize({400, 200});
        // The 400 by 200 units of the canvas become 4 by 2 in the world.
        sign->SetLocalScale({0.01f, 0.01f, 0.01f});
        sign->SetPosition(place);
        return sign;
    };
    auto sign = makeSign("sign", {0, 0, 2});
    sign->SetRotation(Quaternion::FromAngles({0, 40, 0})); // seen askew
    auto left = Make<PressBox>("left", sign, {0, 0, 100, 200});
    auto right = Make<PressBox>("right", sign, {300, 0, 100, 200});
    Tap(&left->ThisNode());
    Tap(&right->ThisNode());
    EXPECT_EQ(Heard(), "down left, up left, click left, down right, up right, click right");
    // Only the right box may be found at its middle, though both hang on the same sign.
    EXPECT_TRUE(Pointers::AllAt(Canvas::ToPixel(right->ThisNode(), {50, 100})).size() == 1);

    // There and back.
    for (Vector2 place : {Vector2{0, 0}, {100, 200}, {37, 150}}) {
        // From the sign to the screen and back through the slanted view. Corners are tried as well
        // as a point inside, and a twentieth of a unit is allowed for rounding.
        Vector2 back = Canvas::ToLocal(left->ThisNode(), Canvas::ToPixel(left->ThisNode(), place));
        EXPECT_LT((back - place).Length(), 0.05f);
    }

    // The nearer sign lies in front, and the screen's canvas before both.
    auto near = makeSign("near", {0, 0, -3});
    auto cover = Make<PressBox>("cover", near, {0, 0, 400, 200});
    EXPECT_FALSE(Touch::Tap(Ref<Node>(&left->ThisNode())));
    Tap(&cover->ThisNode());
    EXPECT_EQ(Heard(), "down cover, up cover, click cover");
    camera->ThisNode().SetRotation(Quaternion::FromAngles({0, 180, 0})); // the camera looks away
    EXPECT_FALSE(Touch::Tap(Ref<Node>(&cover->ThisNode())));
}

TEST_F(WorldPointersTest, TellsHowFarTheFingerMoved) {
    auto way = [] { return Pointers::Axes() * 10; }; // in pixels of this screen
    Touch::Down({500, 500});
    EXPECT_EQ(way(), Vector2()) << "it came out of nowhere";
    Touch::Move({530, 500});
    Touch::Move({530, 480});
    // The moves of one frame add up: 530 - 500 to the right and 480 - 500 down.
    EXPECT_EQ(way(), Vector2(30, -20));
    Touch::Down({0, 0}, 2); // the second finger doesn't count
    Touch::Move({100, 0}, 2);
    EXPECT_EQ(way(), Vector2(30, -20));
    // With the next frame the way starts at nothing again, although both fingers are still down.
    Run(0.02);
    EXPECT_EQ(way(), Vector2());
    Touch::Up(1);
    Touch::Up(2);
}

} // namespace
