// What a driver holds, with two thumbs at once.
#include "core/events/MessageTypes.h"
#include "npc/timeline/Taken.h"
#include "tests/ui/UiRoots.h"
#include "ui/mvc/GameCustomEvent.h"
#include "vehicles/VechicleOperateClass.h"
#include "vehicles/controls/VechicleOperateController.h"

using engine::Touch;
using Vehicle::VechicleOperateClass, Vehicle::VehicleKingType;

namespace {

struct Said { // what the vehicle is told
    float vertical, horizontal, power;
    bool brake;
    bool operator==(const Said&) const = default;
};
// GoogleTest finds this by its name and argument, so it has to stay in the namespace of Said.
// Failures then show the values instead of raw bytes.
void PrintTo(const Said& said, std::ostream* out) {
    *out << said.vertical << " " << said.horizontal << " " << said.power
         << (said.brake ? " brake" : "");
}

// Opens the controls by message and listens to what they tell the vehicle. Only the latest message
// is kept in said, so a test compares the state after a touch and not how many messages led there.
class DrivingControlsTest : public UiRoots {
protected:
    DrivingControlsTest() {
        // Touches are given in pixels, some of them fixed, so the window needs a known size.
        engine::Window::SetSize(2400, 1080);
        controller->Init();
        Watcher::On(MessageTypes::VehicleShowmovehandle,
                    Callback<float, float, float, bool>(
                        [this](float v, float h, float p, bool b) { said = {v, h, p, b}; }));
    }
    static void Open(VehicleKingType kind, bool hasHorn = true) {
        SendMessage(GameCustomEvent::OPEN_VechicleOperate_VIEW,
                    VechicleOperateClass{kind, hasHorn, false});
        Run(0.1);
    }
    // Puts a finger on the node's origin, and with a way also drags it that far. CanReach comes
    // first, so that a button covered by another fails here and not as a puzzling value later. The
    // finger stays down until the test lifts it.
    static void Down(const std::string& path, int finger, Vector2 way = {}) {
        auto node = At("UIVechicleOperate")->Find(path);
        ASSERT_TRUE(node) << path;
        auto reached = Touch::CanReach(node);
        ASSERT_TRUE(reached) << reached.error();
        Vector2 thumb = engine::Canvas::ToPixel(*node, {});
        Touch::Down(thumb, finger);
        if (way != Vector2())
            Touch::Move(thumb + way, finger);
    }
    Ref<VechicleOperateController> controller = Create<VechicleOperateController>();
    Said said{};
};

} // namespace

TEST_F(DrivingControlsTest, TwoThumbsDriveACar) {
    Open(VehicleKingType::Car);
    Down("Car/FrowardBtn", 1);
    EXPECT_EQ(said, (Said{0, 0, 1, false}));
    Down("Car/Steer/Left", 2);
    EXPECT_EQ(said, (Said{0, -1, 1, false}));
    // The direction pressed last wins, and lifting the earlier finger must not reset it.
    Down("Car/Steer/Right", 3);
    Touch::Up(2); // the other way is still held
    EXPECT_EQ(said, (Said{0, 1, 1, false}));
    Down("Car/Brake", 2);
    // Braking overrides the pedal and the steering although fingers 1 and 3 are still down.
    // Letting go of the brake doesn't bring them back: they count again only after a new press.
    EXPECT_EQ(said, (Said{0, 0, 0, true}));
    Touch::Up(2);
    EXPECT_EQ(said, (Said{0, 0, 0, false}));
    Touch::Up(1);

    Touch::Up(3);
    Down("Car/Steer/Right", 2);
    Touch::Move({1200, 900}, 2); // the thumb slips off the button
    EXPECT_EQ(said.horizontal, 0);
    Touch::Up(2);

    int horns = 0;
    // Counts only messages with the horn on and the light off.
    Watcher::On(MessageTypes::VehicleOtherhandle,
                Callback<bool, bool>([&](bool horn, bool light) { horns += horn && !light; }));
    Tap(At("carHornBtn"));
    EXPECT_EQ(horns, 1);
}

TEST_F(DrivingControlsTest, EachKindHasItsOwnAndLetsGoAtTheEnd) {
    Open(VehicleKingType::HotAirBalloon, false);
    EXPECT_FALSE(Node::FindInWorld("carHornBtn"));
    Down("HotAirBalloon/FrowardBtn", 1);
    // The drag of 400 pixels goes beyond the stick's range; vertical stops at 1.
    Down("HotAirBalloon/Stick/dot", 2, {0, 400});
    EXPECT_EQ(said, (Said{1, 0, 1, false})); // however far the thumb goes
    // Closed with both fingers still down: the vehicle must be told to let go, or it would drive
    // on without a driver. They are lifted afterwards, as finger 1 is used again below.
    SendMessage(GameCustomEvent::CLOSE_VechicleOperate_VIEW);
    Run(0.1);
    EXPECT_EQ(said, Said{});
    EXPECT_FALSE(Node::FindInWorld("UIVechicleOperate"));
    Touch::Up(1);
    Touch::Up(2);

    for (auto kind : {VehicleKingType::Car, VehicleKingType::Bike, VehicleKingType::Skateboard,
                      VehicleKingType::Boat, VehicleKingType::Jetpack}) {
        Open(kind);
        // The part of the view for a kind is found by the name of its enum value, so renaming one
        // side breaks this.
        Down(std::string(EnumName(kind)) + "/FrowardBtn", 1);
        EXPECT_EQ(said, (Said{0, 0, 1, false})) << EnumName(kind);
        Touch::Up(1);
    }
    Open(VehicleKingType::END); // END: the user only comes along
    EXPECT_FALSE(Node::FindInWorld("FrowardBtn"));
}

// The vehicle was asked for before the talk began.
TEST_F(DrivingControlsTest, ThoseThatComeInATalkWaitForItsEnd) {
    Taken talk;
    talk.Take(Taken::Screen);
    Open(VehicleKingType::Car);
    EXPECT_FALSE(Node::FindInWorld("carHornBtn"));
    // No frames run after this: the controls that were held back must appear at once.
    talk.GiveBack();
    EXPECT_TRUE(Node::FindInWorld("carHornBtn"));
}
