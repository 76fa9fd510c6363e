// Through the avatar's eyes, and a craft that flies by keys.
#include "components/cameras/FirstPlayCameraController.h"
#include "components/rides/AircraftVehicleControllerBase.h"
#include "core/events/MessageTypes.h"
#include "engine/input/Keys.h"
#include "engine/physics/RigidBody.h"
#include "player/CameraController.h"
#include "player/PlayerCamera.h"
#include "player/PlayerController.h"
#include "tests/player/OwnAvatar.h"

using engine::InputEvent, engine::Key, engine::Keys;

// Drives the first-person camera, a craft flown by keys, and the hand-over of control between
// craft and avatar. Input goes in as camera messages or key events, Run lets frames pass, and
// results are read from nodes, bodies and the player and camera controllers. Those controllers are
// shared, so whatever a view or craft takes from them has to come back when it ends. The fixture
// adds nothing to UiRoots.
class SteeringTest : public UiRoots {};

TEST_F(SteeringTest, TheViewThroughOnesEyesIsGivenBack) {
    CameraController::GetInstance()->Init();
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    auto eye = rig->GetCameraTran();
    auto above = eye->Parent();
    Vector3 place = eye->LocalPosition();
    // One view ends by Clear, the other because its avatar is destroyed while the view is still
    // on. Frames are twice as long in the second pass, yet the same hundred messages must turn the
    // avatar by the same 33.3 degrees.
    for (bool endsBySelf : {true, false}) {
        auto avatar = Create<Node>("avatar");
        auto head = Create<Node>("head", avatar);
        head->SetLocalPosition({0, 1.4f, 0.1f});
        auto view = avatar->Add<FirstPlayCameraController>();
        view->CameraInit(avatar, head);
        for (int i = 0; i < 100; ++i) {
            Watcher::Dispatch(MessageTypes::camerahandle, 2.f, 30.f);
            Run(endsBySelf ? 0.02 : 0.04, endsBySelf ? 0.02 : 0.04);
        }
        EXPECT_NEAR(eye->LocalAngles().x, -65, 0.1f) << "no further up";
        EXPECT_NEAR(avatar->Angles().y, 33.3f, 0.1f) << "depends on how long a frame is";
        EXPECT_LT((eye->Position() - head->Position()).Length(), 0.02f);
        if (endsBySelf)
            view->Clear();
        else
            DestroyNow(avatar);
        Run(0.04);
        // The eye has followed the avatar's head, so this fails if it was destroyed along with the
        // avatar.
        ASSERT_TRUE(eye);
        EXPECT_EQ(eye->Parent(), above);
        EXPECT_TRUE(rig->IsEnabled());
        if (endsBySelf)
            EXPECT_LT((eye->LocalPosition() - place).Length(), 3);
        Destroy(avatar);
    }
}

TEST_F(SteeringTest, ACraftFliesByKeys) {
    auto node = Create<Node>("craft");
    auto body = node->Add<engine::RigidBody>();
    body->usesGravity = false;
    auto craft = node->Add<AircraftVehicleControllerBase>();
    engine::SetField(*craft, "m_rigibody", body);
    auto press = [](Key key, bool down) {
        Keys::Handle(
            {.kind = down ? InputEvent::Kind::KeyDown : InputEvent::Kind::KeyUp, .key = key});
    };
    press(Key::A, true);
    press(Key::D, true);
    press(Key::L, true);
    Run(1);
    EXPECT_LT(node->Position().x, -0.3f) << "A counts before D";
    EXPECT_NEAR(body->Velocity().y, 1, 0.1f);
    for (Key key : {Key::A, Key::D, Key::L})
        press(key, false);
    // The climb goes on after L is released: about 1 after the first second, then 10 and not 13
    // twelve seconds later, because it is capped. Sideways speed dies away meanwhile.
    Run(12);
    EXPECT_FLOAT_EQ(body->Velocity().y, 10);
    EXPECT_NEAR(body->Velocity().x, 0, 0.01f);
}

TEST_F(SteeringTest, WhoseCraftGoesWalksAgain) {
    StandOnFloor();
    for (const std::string goes : {"out of sight", "for good"}) {
        auto craft = Create<Node>("craft");
        craft->Add<AircraftVehicleControllerBase>()->EnableControl(true);
        EXPECT_FALSE(PlayerController::GetInstance()->IsContorl);
        // Switching off leaves the craft in the world, so control must come back without its
        // destruction.
        goes == "for good" ? Destroy(craft) : craft->SetActive(false);
        Run(0.1);
        EXPECT_TRUE(PlayerController::GetInstance()->IsContorl) << goes;
    }
}
