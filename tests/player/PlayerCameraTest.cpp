// The camera of the rooms: never behind a wall nor in a head, whatever fingers do, and the same at any rate of frames.
#include "player/PlayerCamera.h"
#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "engine/draw/MeshRenderer.h"
#include "engine/physics/BoxCollider.h"
#include "player/CameraController.h"
#include "player/FreeView.h"
#include "player/HeldCamera.h"
#include "player/PlayerController.h"
#include "player/others/Ai.h"
#include "tests/OwnData.h"
#include "tests/World.h"

#include <random>

namespace {

// Moves the room camera by messages and frames, then reads its place, look angle and field of
// view. The fixture initialises CameraController, gives it a bare node to follow and dispatches
// camerastartpos, so each test begins with a camera already placed. Tests then move that node,
// dispatch finger messages and run frames before they measure. Holders of the camera take it over
// by HeldCamera and must hand it back unchanged, while FreeView and Ai::HideFrom are called
// directly with chosen points.
class PlayerCameraTest : protected OwnData, public World {
protected:
    PlayerCameraTest() {
        CameraController::GetInstance()->Init();
        person = Create<Node>("Somebody");
        CameraController::GetInstance()->SetCharactor(person);
        Watcher::Dispatch(MessageTypes::camerastartpos);
    }
    // The place is the centre of the box and the size its full extent: 1 thick at 3.5 has its
    // inner face at 3.
    static void Wall(Vector3 place, Vector3 size) {
        auto wall = Create<Node>("Wall");
        wall->SetTag("camera_zoom");
        wall->SetPosition(place);
        wall->Add<engine::BoxCollider>()->SetSize(size);
    }
    static Ref<engine::Camera> Camera() { return CameraController::GetInstance()->GetCamera(); }
    static Vector3 Place() { return Camera()->ThisNode().Position(); }

    Ref<Node> person;
};

} // namespace

TEST_F(PlayerCameraTest, StaysInTheRoom) {
    // The two passes build opposite walls, then floor and ceiling: heights 1.5 - 2 and 1.5 + 2
    // with thickness 1 leave 0 to 3 free. Inside, x and z run from -3 to 3, so the limits 2.9 and
    // 0.1 below keep the camera 0.1 off every face.
    for (float side : {-1.f, 1.f}) {
        Wall({side * 3.5f, 1.5f, 0}, {1, 3, 8});
        Wall({0, 1.5f, side * 3.5f}, {8, 3, 1});
        Wall({0, 1.5f + side * 2, 0}, {8, 1, 8});
    }
    Wall({0, 1.5f, 0}, {0.6f, 3, 0.6f}); // a pillar
    person->SetPosition({1.5f, 0, 0});
    // A fixed seed repeats the same walk on each run, so a failure can be reproduced.
    std::minstd_rand random(7);
    auto any = [&](float most) {
        return std::uniform_real_distribution<float>(-most, most)(random);
    };
    for (double frame : {1 / 30., 1 / 144.})
        for (int turn = 0; turn < 60; ++turn) {
            Vector3 way = Vector3(any(1), 0, any(1)).Normalised() * 2.5f;
            float sideways = any(60), up = any(30);
            for (double t = 0; t < 0.4; t += frame) {
                Vector3 to = person->Position() + way * float(frame);
                // A step is dropped if it would bring the person within 0.3 of a wall or of the
                // pillar, whose half width is 0.3. The camera is still turned in such a frame, so
                // it also gets tested while the person stands in a corner.
                if (std::max(std::abs(to.x), std::abs(to.z)) < 2.7f &&
                    std::max(std::abs(to.x), std::abs(to.z)) > 0.6f)
                    person->SetPosition(to);
                Watcher::Dispatch(MessageTypes::camerahandle, sideways, up);
                engine::RunFrame(frame);
                Vector3 camera = Place();
                ASSERT_LT(std::max(std::abs(camera.x), std::abs(camera.z)), 2.9f);
                // The larger of the two distances measures a square around the pillar: above 0.35
                // is outside its 0.3 on at least one axis.
                ASSERT_GT(std::max(std::abs(camera.x), std::abs(camera.z)), 0.35f)
                    << "in the pillar";
                ASSERT_GT(camera.y, 0.1f);
                ASSERT_LT(camera.y, 2.9f);
            }
        }
}

TEST_F(PlayerCameraTest, APinchDoesTheSameAtAnyRate) {
    auto pinch = [&](double frame) {
        Watcher::Dispatch(MessageTypes::camerastartpos);
        int steps = int(0.3 / frame);
        for (int i = 0; i < steps; ++i) {
            // The pinch adds up to 24 at either rate: at 144 frames a second it is 43 steps of
            // about 0.56, at 30 it is 9 of about 2.67.
            Watcher::Dispatch(MessageTypes::camerascalehandle, 24.f / float(steps));
            engine::RunFrame(frame);
        }
        // Half a second without fingers lets the zoom settle, so the comparison is of final values
        // and not of moments on the way.
        Run(0.5, frame);
        return Camera()->fieldOfView;
    };
    float slow = pinch(1 / 30.), fast = pinch(1 / 144.);
    EXPECT_NEAR(slow, fast, 0.1f);
    EXPECT_LT(fast, 45);
    // Far more than a pinch gives, to show that the field of view stops at 30.
    Watcher::Dispatch(MessageTypes::camerascalehandle, 1000.f);
    Run(2);
    EXPECT_NEAR(Camera()->fieldOfView, 30, 0.1f);
}

TEST_F(PlayerCameraTest, IsThereAtOnceWhenSomebodyIsElsewhere) {
    Run(0.5);
    // The settled offset is kept, because after the jump the camera must have the same one within
    // 0.02 s. A camera that glided over the 100 units would still be far away.
    Vector3 beside = Place() - person->Position();
    person->SetPosition({100, 0, 40});
    Run(0.02);
    EXPECT_LT((Place() - person->Position() - beside).Length(), 0.05f);
}

TEST_F(PlayerCameraTest, LooksAheadWithWhoDrives) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    rig->SetCharactor(person, 1);
    // Drives for two seconds at 60 frames a second, a speed of 5 being about 0.083 a frame, and
    // returns how many degrees the look is off the person's heading. A negative speed moves
    // backwards without changing the heading.
    auto drive = [&](float speed) {
        for (int frame = 0; frame < 120; ++frame) {
            person->SetPosition(person->Position() + person->Forward() * (speed / 60));
            engine::RunFrame(1 / 60.);
        }
        return std::abs(engine::AngleBetween(rig->MLookAngle(), person->Angles().y));
    };
    person->SetAngles({0, 90, 0});
    EXPECT_GT(drive(-5), 80) << "back";
    EXPECT_LT(drive(5), 5);
    // The turn must outlast the first two seconds of driving by more than 30 degrees, yet be
    // nearly gone after two more.
    Watcher::Dispatch(MessageTypes::camerahandle, 1000.f, 0.f);
    EXPECT_GT(drive(5), 30) << "somebody looks around";
    EXPECT_LT(drive(5), 10);
}

// A door turns the camera, but a finger may turn it elsewhere.
TEST_F(PlayerCameraTest, AFingerHasTheLastWord) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    rig->GuideSetCameraRotate(0, 90, 0);
    Run(0.2);
    // The guided turn is still under way after 0.2 s. The message has to end it, not just add to
    // it: the angle read right afterwards must be exactly the same a second later.
    Watcher::Dispatch(MessageTypes::camerahandle, 300.f, 0.f);
    const float look = rig->MLookAngle();
    Run(1);
    EXPECT_EQ(rig->MLookAngle(), look);
}

// Seen from behind, a hug is nothing but hair.
TEST_F(PlayerCameraTest, ShowsBothFromTheSideUntilAFingerTurnsIt) {
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    auto other = Create<Node>("A friend");
    other->SetPosition({0, 0, 0.7f});
    other->SetAngles({0, 180, 0});
    // Viewport x runs from 0 to 1 across the picture, so a mean of 0.5 below puts the middle of
    // the pair at its centre.
    auto at = [](const Node& one) { return Camera()->WorldToViewport(one.Position()).x; };
    auto distance = [&] { return (Place() - person->Position()).Length(); };
    const float usual = distance();
    auto held = rig->ShowBoth(other, Vector3::Right);
    Run(0.5);
    EXPECT_GT(std::abs(at(*person) - at(*other)), 0.1f);
    EXPECT_NEAR((at(*person) + at(*other)) / 2, 0.5f, 0.01f);
    EXPECT_LT(distance(), usual * 0.75f);
    const float look = rig->MLookAngle();
    Watcher::Dispatch(MessageTypes::camerahandle, 100.f, 0.f);
    // No frame runs in between, so the finger turns on from the side view by 5 degrees and doesn't
    // first jump back to the earlier angle.
    EXPECT_NEAR(std::abs(engine::AngleBetween(look, rig->MLookAngle())), 5, 0.1f);
    Run(1);
    EXPECT_NEAR(distance(), usual, 0.3f);

    // This wall fills x from 1.1 to 1.3 along both people, so the wanted right side has no room.
    // The camera must be on the left as soon as ShowBoth returns, since no frame is run before the
    // check.
    Wall({1.2f, 1.5f, 0.35f}, {0.2f, 3, 6});
    held = rig->ShowBoth(other, Vector3::Right);
    EXPECT_LT(Place().x, -1) << "there is a wall on the right";
}

// Nobody wants to arrive beside a door and see its frame.
TEST_F(PlayerCameraTest, AFrameBesideTheCameraCostsView) {
    const Vector3 eyes{0, 1.4f, 0}, way{0, 0.8f, 4};
    const float whole = FreeView(eyes, way);
    EXPECT_NEAR(whole, way.Length(), 0.01f);
    // The post spans x from 0.6 to 1, so the line of sight at x = 0 misses it. It must still
    // shorten the free length of about 4.08 by over 5 percent, which a single thin ray would not
    // do.
    Wall({0.8f, 1.5f, 3}, {0.4f, 3, 0.4f});
    EXPECT_LT(FreeView(eyes, way), whole * 0.95f);
}

TEST_F(PlayerCameraTest, IsWhereItWasWhenWhoTookItGivesItBack) {
    auto put = [](Vector3 place) { Camera()->ThisNode().SetPosition(place); };
    Run(0.5);
    const Vector3 usual = Place(), fromSeat{9, 1, 0}, fromPage{0, 1, 9};
    HeldCamera seat;
    seat.Hold();
    put(fromSeat);
    {
        HeldCamera page;
        page.Hold();
        put(fromPage);
        EXPECT_TRUE(page.HasIt() && !seat.HasIt());
        // Neither message may move a held camera, nor be saved up for later: the last check
        // compares with the place from before the holds.
        Watcher::Dispatch(MessageTypes::camerastartpos); // a pet comes
        Watcher::Dispatch(MessageTypes::camerahandle, 100.f, 0.f);
        Run(0.5);
        EXPECT_EQ(Place(), fromPage);
    }
    // The page gave the camera back by going out of scope, and the holder before it gets its own
    // place again at once.
    EXPECT_TRUE(seat.HasIt());
    EXPECT_EQ(Place(), fromSeat);
    HeldCamera selfie;
    selfie.Hold();
    // The seat is no longer the latest holder, so giving back must not free the camera under the
    // selfie. Only when the selfie ends too does the camera follow the person again.
    seat.GiveBack(); // gets up
    Run(0.5);
    EXPECT_EQ(Place(), fromSeat);
    selfie.GiveBack();
    Run(2);
    EXPECT_LT((Place() - usual).Length(), 0.05f);
}

// If the zoom stayed, a bag or a talk would show half a face.
TEST_F(PlayerCameraTest, WhoZoomedInSeesWholePagesAndIsZoomedInAgain) {
    auto field = [] { return Camera()->fieldOfView; };
    const float usual = field();
    auto zoomIn = [&] {
        Watcher::Dispatch(MessageTypes::camerascalehandle, 1000.f);
        Run(1);
        return field();
    };
    const float near = zoomIn();
    ASSERT_LT(near, usual - 10);
    HeldCamera selfie, talk;
    selfie.Hold();
    Run(1);
    EXPECT_EQ(field(), near);
    // A plain Hold keeps the zoom as it is, while Zoom::Usual sets it aside. The selfie ends first
    // here, so the zoom must come back whatever the order of giving back.
    talk.Hold(HeldCamera::Zoom::Usual);
    Run(1);
    EXPECT_EQ(field(), usual);
    selfie.GiveBack();
    talk.GiveBack();
    Run(1);
    EXPECT_EQ(field(), near);
}

TEST_F(PlayerCameraTest, ShowsNoHeadFromInside) {
    // An Ai on a bare node reports that it has no animator, so that error is announced beforehand.
    ExpectError("没有animator");
    auto other = Create<Node>("1002")->Add<Ai>();
    auto hair = Create<Node>("Hair", &other->ThisNode())->Add<engine::MeshRenderer>();
    auto defaultHair = Create<Node>("Default", &other->ThisNode())->Add<engine::MeshRenderer>();
    defaultHair->SetEnabled(false);
    other->HideFrom({0.3f, 1.5f, 0});
    EXPECT_FALSE(hair->IsEnabled());
    other->HideModel(true);
    // Nearness and HideModel are separate reasons to hide: moving the camera away lifts only the
    // first.
    other->HideFrom({3, 1.5f, 0});
    EXPECT_FALSE(hair->IsEnabled()) << "a game hides it too";
    auto shoes = Create<Node>("Shoes", &other->ThisNode())->Add<engine::MeshRenderer>();
    other->HideFrom({3, 1.5f, 0});
    EXPECT_FALSE(shoes->IsEnabled()) << "they have come since";
    auto umbrella = Create<Node>("Umbrella")->Add<engine::MeshRenderer>();
    other->HideFrom({3, 1.5f, 0});
    // The umbrella existed during the last call but hung elsewhere, so HideFrom has to notice
    // renderers that were moved in, not only new ones.
    umbrella->ThisNode().SetParent(&other->ThisNode());
    other->HideFrom({3, 1.5f, 0});
    EXPECT_FALSE(umbrella->IsEnabled()) << "taken into the hand";
    other->HideModel(false);
    EXPECT_TRUE(hair->IsEnabled() && shoes->IsEnabled());
    EXPECT_FALSE(defaultHair->IsEnabled()) << "it was off before";
    const Vector3 near{0, 1.5f, -1.2f};
    other->HideFrom(near);
    EXPECT_TRUE(hair->IsEnabled()) << "a staged picture, of them maybe";
    // The same camera place, 1.2 away, hides the hair only when a watched point is given.
    other->HideFrom(near, Vector3(2, 1.1f, 3));
    EXPECT_FALSE(hair->IsEnabled()) << "a head before the game";
}

TEST_F(PlayerCameraTest, WhoStandsInBetweenDissolvesAndComesBack) {
    ExpectError("没有animator");
    auto other = Create<Node>("1002")->Add<Ai>();
    auto hair = Create<Node>("Hair", &other->ThisNode())->Add<engine::MeshRenderer>();
    // The other stands at the origin. In the first case the line from camera to watched point
    // passes over it at a height of 1.5 and so through the head; in "below the view" it passes at
    // about 5.15, well above.
    struct {
        Vector3 camera, watched;
        bool isSeen;
        const char* where;
    } cases[] = {{{0, 2, -2.5f}, {0, 1.1f, 2}, false, "in between"},
                 {{0, 2, -3.4f}, {3, 1.1f, 2}, true, "beside the view"},
                 {{-1.7f, 1.5f, -1.4f}, {-1.7f, 1.1f, 2.5f}, false, "large, at the edge"},
                 {{0, 2, -2.5f}, {0, 1.1f, 0.4f}, true, "in the other's arms"},
                 {{0, 2, 4}, {0, 1.1f, 0.9f}, true, "behind the one who is watched"},
                 {{0, 6.5f, -1}, {0, 1.1f, 3}, true, "below the view"},
                 {{0, 1.6f, -2.3f}, {0.3f, 1.1f, 0}, true, "in a hug, seen from near"}};
    // One Ai goes through all cases in order, so a seen case after a hidden one also proves that
    // the hair comes back fully.
    for (const auto& c : cases) {
        other->HideFrom(c.camera, c.watched);
        if (c.isSeen)
            EXPECT_EQ(hair->Shown(), 1) << c.where;
        else
            EXPECT_LT(hair->Shown(), 0.4f) << c.where;
    }
}
