// NextRoom: the fixture of tests that leave a game. In the next room the user walks, jumps and looks round as always.
#pragma once

#include "core/events/MessageTypes.h"
#include "engine/draw/Camera.h"
#include "net/http/SharedCall.h"
#include "player/CameraController.h"
#include "player/PlayerController.h"
#include "tests/SignedIn.h"
#include "ui/mvc/LandScapeChange.h"

// A test leaves its game, calls GoTo() for the next room and then ExpectUsual(), which tries out
// everything a game may have left switched off or turned aside.
class NextRoom : public SignedIn {
protected:
    static void GoTo(const std::string& room) { // as from a list, by what the server knows of it
        auto enter = [](const Shared<RoomData>& data) {
            HomeController::GetInstance()->JumpToRefreshScene(data);
        };
        // A failure is ignored here; it shows later, when ExpectUsual() waits for the room.
        SharedCall::Ask("room/roomData/", {{"room_id", room}},
                        SharedCall::Read("room_data", Callback<Shared<RoomData>>(enter)),
                        {&SharedCall::Ignore});
    }
    static void ExpectUsual(const char* way) {
        SCOPED_TRACE(way);
        AwaitNode("UIRefreshScene");
        Run(1);
        auto player = OwnPlayer();
        auto camera = CameraController::GetInstance()->GetCamera();
        ASSERT_TRUE(player && camera);
        EXPECT_TRUE(*LandScapeChange::isLandscape);
        EXPECT_TRUE(player->ThisNode().IsActive());
        EXPECT_FALSE(player->gethide());
        EXPECT_TRUE(player->isOnGround);

        auto there = [&] { return player->ThisNode().Position(); };
        // Runs from the camera to a point 1.3 above the player's position. The camera must be less
        // than 6 away and look within about 26 degrees of that point, which is a dot product of
        // 0.9.
        Vector3 eyes = there() + Vector3::Up * 1.3f - camera->ThisNode().Position();
        EXPECT_TRUE(camera->IsRunning());
        EXPECT_LT(eyes.Length(), 6);
        EXPECT_GT(Vector3::Dot(eyes.Normalised(), camera->ThisNode().Forward()), 0.9f)
            << "it looks elsewhere";
        EXPECT_LT(camera->fieldOfView, 61);

        Vector3 forward = camera->ThisNode().Forward();
        Watcher::Dispatch(MessageTypes::camerahandle, 900.f, 0.f);
        Run(0.5);
        // Below 0.95 means the view has turned by more than about 18 degrees.
        EXPECT_LT(Vector3::Dot(forward, camera->ThisNode().Forward()), 0.95f) << "no look around";

        Vector3 start = there();
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
        Run(0.7);
        // The stick is let go before the jump, or the player would walk on during it.
        Watcher::Dispatch(MessageTypes::movehandleholdup);
        Watcher::Dispatch(MessageTypes::movehandle, 0.f, 0.f);
        EXPECT_GT((there() - start).Length(), 0.5f) << "no step";
        Run(0.5);
        // Taken anew, since the walk may have changed the height from which the jump is measured.
        start = there();
        Watcher::Dispatch(MessageTypes::jumphandle);
        Run(0.2);
        EXPECT_GT(there().y, start.y + 0.2f) << "no jump";
        Run(2);
        EXPECT_LT(there().y, start.y + 0.1f) << "no way down";
    }
};
