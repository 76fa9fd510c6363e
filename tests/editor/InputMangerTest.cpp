// Fingers behind the controls of an editor: they look around, and choose.
#include "editor/input/InputManger.h"
#include "building/BuildObject.h"
#include "building/BuildObjectType.h"
#include "core/module/MoxEventType.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "engine/ui/Canvas.h"
#include "player/HeldCamera.h"
#include "proto/records/ItemData.h"
#include "scene/document/ElementData.h"
#include "tests/TemplateText.h"
#include "tests/player/OwnAvatar.h"

using engine::Touch;

namespace {

// Sends fingers to an InputManger and writes down the messages that it gives out. The constructor
// sets up the camera and the listeners, which gather names in heard, turns in turns and zooming in
// zoom. Tests compare these records and empty them where an earlier touch would get in the way.
class InputMangerTest : public OwnAvatar {
protected:
    InputMangerTest() {
        held.Hold();
        auto& camera = engine::Camera::Main()->ThisNode();
        camera.SetParent({});
        camera.SetPosition({0, 4, -6});
        camera.LookAt({0, 0.5f, 0});
        BuildText("{InputManger: , Picture: }", At("UGUI/UGUIRoot"));
        Watcher::On(MoxEventType::RayClickDownHGObject, [this](const Ref<HGObject>& hit) {
            // A tap on nothing still sends a message, with an empty reference. Writing "none "
            // keeps it apart from no message at all, which leaves heard empty.
            heard += hit ? hit->ThisNode().Name() + " " : "none ";
        });
        Watcher::On(MoxEventType::RayClickDownObj, [this](const Ref<engine::Collider>& hit) {
            heard += hit->ThisNode().Name() + " ";
        });
        Watcher::On(MessageTypes::camerahandle,
                    [this](float x, float y) { turns.push_back({x, y}); });
        Watcher::On(MessageTypes::camerascalehandle, [this](float by) { zoom += by; });
        Run(0.04);
    }
    // The collider gives a ray something to hit, and the layer helps to decide what kind of thing
    // was hit.
    static Ref<Node> Box(const char* name, Vector3 place, const char* layer) {
        auto node = Create<Node>(name);
        node->SetPosition(place);
        node->SetLayer(engine::Layers::Number(layer));
        node->Add<engine::BoxCollider>();
        return node;
    }
    static Vector2 Pixel(const Ref<Node>& node) {
        return Vector2(engine::Camera::Main()->WorldToScreen(node->Position()));
    }

    HeldCamera held;
    std::string heard;
    std::vector<Vector2> turns;
    float zoom = 0;
};

} // namespace

TEST_F(InputMangerTest, TapsChoose) {
    auto sofa = Box("sofa", {1, 0.5f, 0}, "build"),
         area = Box("area", {-1, 0.5f, 0}, "EditorComponet");
    // The sofa is a BuildObject and is reported as an HGObject. The area has only its collider and
    // comes with the other message.
    auto build = sofa->Add<BuildObject>();
    build->Init({});
    build->GetModel();
    // No frame runs between press and release, so the choice has to be told by the time the finger
    // is up.
    auto tap = [this](Vector2 at, Vector2 way = {}) {
        heard.clear();
        Touch::Down(at);
        Touch::Move(at + way);
        Touch::Up();
        return heard;
    };
    EXPECT_EQ(tap(Pixel(sofa)), "sofa ");
    EXPECT_EQ(tap(Pixel(area)), "area ");
    EXPECT_EQ(tap({40, 40}), "none ");
    EXPECT_EQ(tap(Pixel(sofa), {90, 0}), "") << "who looks around chooses nothing";
    auto stick = BuildText("{joystick: card, MoveHandle: }", At("UGUI/UGUIRoot"));
    Run(0.02);
    Touch::Down(engine::Canvas::ToPixel(*stick, {}), 2);
    EXPECT_EQ(tap(Pixel(sofa)), "sofa ") << "while the other thumb holds the stick";
    Touch::Up(2);
    *InputManger::caninputdown = false;
    // Expects silence and not "none ": while input is switched off, a tap doesn't even clear the
    // choice.
    EXPECT_EQ(tap(Pixel(sofa)), "");
}

TEST_F(InputMangerTest, OneFingerTurnsAndTwoZoom) {
    Touch::Down({300, 300});
    // Three moves before one frame, 90 pixels in all, must be told as a single turn.
    for (float x : {330.f, 380.f, 390.f})
        Touch::Move({x, 300});
    Run(0.02);
    ASSERT_EQ(turns.size(), 1) << "once a frame";
    // The 90 pixels are cut to what the top speed allows in this frame: 800 * 0.02 = 16.
    EXPECT_LT((turns[0] - Vector2(16, 0)).Length(), 0.1f) << "800 in a second";
    Touch::Down({300, 600}, 2);
    turns.clear();
    // The fingers go from 300 to 350 pixels apart. That has to zoom, and the moving finger must
    // not turn the view as well.
    Touch::Move({300, 650}, 2);
    Run(0.02);
    EXPECT_GT(zoom, 4);
    EXPECT_TRUE(turns.empty());
    Touch::Up(2);
    Touch::Up();
    // Neither finger chose anything when it was lifted, though the second moved by only 50 pixels.
    EXPECT_EQ(heard, "");
}
