// How many pictures a second a room shows.
#include "app/Host.h"
#include "engine/draw/Camera.h"
#include "engine/input/Touch.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/records/RoomData.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/RoomSync.h"
#include "tests/net/NetworkTest.h"
#include "tests/player/OwnAvatar.h"

namespace {

// Puts the player into a joined room on a floor, with a connection but no web server, and counts
// the pictures at 60 frames a second.
class StillnessTest : public NetworkTest {
protected:
    StillnessTest() {
        Connect();
        AllowErrors("resolve host"); // there is no web server
        StandOnFloor();
        auto garden = Create<RoomData>();
        garden->room_id = "garden";
        auto room = RoomSync::GetInstance();
        // Set before the join, which would otherwise go on to voices.
        room->callbackRoomJion = [](bool) {}; // no voices
        room->RoomJoin(garden, "garden", MSceneType::NOR, false);
        // Gives the answer to the join directly, so the room counts as entered without waiting for
        // one.
        room->RoomJoinOk(Create<Protos::RoomInfo>(), {.issync = false});
    }
    // The result can't exceed 60 a second; 30 means that half of the frames were left out.
    static int PicturesIn(int seconds) {
        int pictures = 0;
        for (int frame = 0; frame < seconds * 60; ++frame)
            pictures += Host::ShowChanges(1. / 60);
        return pictures;
    }
};

} // namespace

TEST_F(StillnessTest, ARoomInWhichNobodyMovesShowsHalfAsManyPictures) {
    auto mia = Create<Protos::RoomUserInfo>();
    mia->UserInfo.Make().UserId = "2001";
    AiController::GetInstance()->CreateRoomUser(mia, true);
    Node& other = AiController::GetInstance()->GetAi("2001")->ThisNode();
    Node& camera = CameraController::GetInstance()->GetCamera()->ThisNode();

    const std::pair<const char*, std::function<void()>> changes[] = {
        {"a finger",
         [] {
             // A frame passes between down and up, so that the touch is there to be noticed.
             engine::Touch::Down({500, 500});
             Host::ShowChanges(1. / 60);
             engine::Touch::Up();
         }},
        {"somebody's step", [&] { other.SetPosition(other.Position() + Vector3{0.05f, 0, 0}); }},
        {"a look round", [&] { camera.Turn({0, 5, 0}); }},
    };
    // Just after joining, each frame is still drawn.
    EXPECT_EQ(PicturesIn(1), 60);
    for (const auto& [name, change] : changes) {
        // Long enough for the rate to fall. The check after the change shows that two seconds
        // aren't: all 120 frames are drawn.
        PicturesIn(7);
        EXPECT_EQ(PicturesIn(1), 30) << "before " << name;
        change();
        EXPECT_EQ(PicturesIn(2), 120) << name;
    }
}
