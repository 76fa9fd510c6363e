// Round the fire, as the game's steps ask for it: who falls and becomes a ghost, where one looks, and eyes that close.
#include "games/werewolf/staging/LRS3DEffectCtr.h"

#include "engine/draw/Camera.h"
#include "engine/draw/Volume.h"
#include "engine/scene/Scene.h"
#include "games/werewolf/LRSDataCtr.h"
#include "games/werewolf/LRSmessages.h"
#include "games/werewolf/staging/LRSCameraCtr.h"
#include "games/werewolf/staging/LRSGhost.h"
#include "games/werewolf/staging/LRSGhostCtr.h"
#include "player/PlayerCamera.h"
#include "player/others/Ai.h"
#include "player/others/AiController.h"
#include "proto/room.pb.h"
#include "proto/userinfo.pb.h"
#include "room/SharedKeys.h"
#include "tests/player/OwnAvatar.h"

using M = LRSmessages;

namespace {

// The own player has the id "7" and seat 1; uid:2 and uid:3 sit at x = 2 and x = 4. The tests call
// the staging directly or dispatch the game's messages, then let time pass with Run and look at
// clips, ghosts and the camera.
class Staging : public OwnAvatar {
protected:
    Staging() {
        Create<Node>("timers")->Add<brask::TimeManager>();
        people->SetData("7", 1);
        Sit("uid:2", 2, {2, 0.3f, 0});
        Sit("uid:3", 3, {4, 0.3f, 0});
    }
    // The room user has to be created first, since GetAi(id) must find a body to put in its place.
    void Sit(const std::string& id, int seat, Vector3 place) {
        auto user = Create<Protos::RoomUserInfo>();
        user->UserInfo.Make().UserId = id;
        AiController::GetInstance()->CreateRoomUser(user, false);
        AiController::GetInstance()->GetAi(id)->PutTo(place, 0);
        people->SetData(id, seat);
    }
    // Finds the ghosts of others only. The own ghost is an LRSGhost and is looked up apart, so
    // three dead people give two places here.
    static std::vector<Vector3> Ghosts() {
        std::vector<Vector3> places;
        for (const auto& ghost : Node::FindBehaviours<LRSGhostOtherSync>())
            places.push_back(ghost->ThisNode().Position());
        return places;
    }
    static Vector3 Eyes() {
        return CameraController::GetInstance()->GetCamera()->ThisNode().Position();
    }
    // Brings the angle into -180 to 180, so that 350 reads as -10.
    float Yaw() const { return std::remainder(player->ThisNode().Angles().y, 360.f); }

    Ref<LRSDataCtr> people = LRSDataCtr::Instance();
    Ref<LRS3DEffectCtr> staging = LRS3DEffectCtr::Instance();
};

TEST_F(Staging, AllWhoDieInOneNightBecomeGhostsAlsoWhenNobodyDrawsTheSplash) {
    for (const char* id : {"uid:2", "7", "uid:3"}) {
        people->SetStatus(id, true);
        staging->PlayDead(id);
    }
    // Two and a half seconds after the deaths there is still no ghost; they come only once the
    // last words begin.
    Run(2.5);
    EXPECT_TRUE(Ghosts().empty());
    staging->TalkPlayAni("uid:2", true); // they say their last words
    Run(1);
    EXPECT_EQ(Ghosts().size(), 2u);
    EXPECT_EQ(AiController::GetInstance()->GetAi("uid:2")->curClipname, "wolf_sittolie");
    Run(12);
    auto own = Node::FindBehaviour<LRSGhost>();
    ASSERT_TRUE(own);
    Vector3 from = own->ThisNode().Position();
    // The stick is pushed forward once and stays so: the ghost is still walking in the second
    // measurement below, without another message.
    Watcher::Dispatch(MessageTypes::movehandle, 0.f, 1.f);
    Run(1);
    EXPECT_GT((own->ThisNode().Position() - from).Length(), 2);
    auto rig = CameraController::GetInstance()->GetPlayerCamera();
    rig->SetCameraRotate(rig->ThisNode().Angles().y + 90, 0); // turned by the other thumb
    from = own->ThisNode().Position();
    Run(0.5);
    const Vector3 way = own->ThisNode().Position() - from;
    // Forward means where the camera looks now. A dot product above 0.9 allows about 25 degrees
    // between the way walked and the camera's direction.
    EXPECT_GT(Vector3::Dot(way.Normalised(), rig->ThisNode().Forward()), 0.9f);

    Watcher::Dispatch(M::LRSRESETDATA, false);
    Run(2);
    EXPECT_TRUE(Ghosts().empty());
    EXPECT_LT((Eyes() - player->ThisNode().Position()).Length(), 8); // the camera is back
}

TEST_F(Staging, OthersGhostsGoWhereTheirPeopleSay) {
    // The text is an id followed by two numbers, the first of them x. The id has a colon of its
    // own, so "uid:2:5:-3" must be read as "uid:2", 5 and -3.
    auto share = [](const char* text) { SharedKeys::Tell("LRSGhost", text, {}); };
    share("uid:2:5:-3"); // shared in the game before
    EXPECT_TRUE(Ghosts().empty());
    people->SetStatus("uid:2", true);
    // No numbers, one missing, one that is no number, one far too large, no id at all, and the own
    // player: none of these may make a ghost, even though uid:2 is dead by now.
    for (const char* damaged : {"", "uid:2", "uid:2:nan:1", "uid:2:1e30:1", "::", "7:1:1"})
        share(damaged);
    EXPECT_TRUE(Ghosts().empty());
    share("uid:2:5:-3");
    ASSERT_EQ(Ghosts().size(), 1u);
    EXPECT_NEAR(Ghosts()[0].x, 5, 0.01f);
    // A second place moves the ghost that is there instead of adding another. It gets a second to
    // arrive, and its height stays that of the seat, 0.3.
    share("uid:2:6:-3");
    Run(1);
    ASSERT_EQ(Ghosts().size(), 1u);
    EXPECT_NEAR(Ghosts()[0].x, 6, 0.05f);
    EXPECT_NEAR(Ghosts()[0].y, 0.3f, 0.01f);
}

// From every seat one may turn to whom one chose, as far as a neck goes, and as fast on every phone.
TEST_F(Staging, OneLooksRoundFromTheSeat) {
    auto camera = LRSCameraCtr::Instance();
    auto target = Create<Node>("Target");
    struct Case {
        float sits, looksTo, sees;
    };
    // The first three turns are 50, 70 and 60 degrees, two of them across the point where angles
    // wrap, and are made in full. The last asks for 150 and stops at 90.
    for (auto [sits, looksTo, sees] :
         {Case{350, 40, 40}, Case{10, -60, -60}, Case{180, -120, -120}, Case{0, 150, 90}}) {
        player->ThisNode().SetAngles({0, sits, 0});
        target->SetPosition(player->ThisNode().Position() +
                            Quaternion::FromAngles({0, looksTo, 0}) * Vector3::Forward * 3);
        camera->ToFristCamera();
        camera->SetFirstToTarget(target);
        Run(3);
        // The difference is wrapped as well, or -120 and 240 would count as far apart.
        EXPECT_NEAR(std::remainder(Yaw() - sees, 360.f), 0, 1) << sits << " to " << looksTo;
        // Leaving the first-person view gives the avatar back the angle it sat at, so looking
        // round never changes the seat.
        camera->ClearFirstCamera();
        EXPECT_NEAR(std::remainder(Yaw() - sits, 360.f), 0, 0.01f);
    }
    // One second of the same push turns about 60 degrees, in a hundred frames or in ten. At 0.1 a
    // frame is worth 6 degrees, so the tolerance of 7 forgives one frame.
    for (double frame : {0.01, 0.1}) {
        player->ThisNode().SetAngles({});
        camera->ToFristCamera();
        Watcher::Dispatch(MessageTypes::camerahandle, 1.f, 0.f);
        Run(1, frame);
        EXPECT_NEAR(Yaw(), 60, 7) << frame;
        camera->ClearFirstCamera();
    }
}

// That goes for the neighbours, too, who look past the user to the fire.
TEST_F(Staging, EverybodyIsSeenFromTheFront) {
    auto camera = LRSCameraCtr::Instance();
    // Places somebody on a circle of radius 4, 23.3 degrees a seat, facing the middle. Seat 0 is
    // at z = -4 and looks along +z.
    auto sit = [](Node& who, int seat) {
        const auto turned = Quaternion::FromAngles({0, float(seat) * 23.3f, 0});
        who.SetPosition(turned * Vector3::Back * 4);
        who.SetRotation(turned);
    };
    sit(player->ThisNode(), 0);
    camera->ToFristCamera();
    for (int seat : {1, 2, 5, 10, -1}) {
        auto other = Create<Node>("Other");
        sit(*other, seat);
        camera->SetFirstToTarget(other);
        Run(3);
        const Node& eyes = CameraController::GetInstance()->GetCamera()->ThisNode();
        const Vector3 way = other->Position() + Vector3::Up - eyes.Position();
        // Direct neighbours sit only about 1.6 apart (2 * 4 * sin 11.65°), so for them the camera
        // has to keep more distance than the seat itself gives.
        EXPECT_GT(way.Length(), 1.8f) << seat;
        EXPECT_GT(Vector3::Dot(way.Normalised(), eyes.Forward()), 0.9f) << seat;
        // Below -0.5 the camera is within 60 degrees of where the other one faces, so it sees the
        // face and not the back of the head.
        EXPECT_LT(Vector3::Dot(way.Normalised(), other->Forward()), -0.5f) << seat;
    }
}

TEST_F(Staging, WhoLeavesInTheMiddleOfAMoveHasTheCameraBack) {
    const std::function<void()> moves[] = {
        [&] { staging->StartCominGame(); }, [&] { staging->ToSelfMoveView(true); },
        [&] { staging->PlayDead("7"); }, [&] { LRSGhostCtr::Instance()->CreateGhost(false); }};
    for (const auto& move : moves) {
        move();
        Run(0.5);
        Watcher::Dispatch(M::LRSRESETDATA, true);
        // The avatar is now some 28 away from the fire. A camera that went back to its old place,
        // or a move that still ran on, would fail the distance of 8 below.
        player->ThisNode().SetPosition({20, 0, 20}); // in the next room
        Run(8);
        EXPECT_LT((Eyes() - player->ThisNode().Position()).Length(), 8);
        EXPECT_FALSE(player->gethide());
        EXPECT_FALSE(Node::FindBehaviour<LRSGhost>());
        player->ThisNode().SetPosition({});
    }
}

TEST_F(Staging, WhoIsNoLongerChosenByAWolfSitsAsBefore) {
    staging->PlayWolf("uid:2");
    staging->PlayWolf("uid:3");
    EXPECT_EQ(AiController::GetInstance()->GetAi("uid:2")->curClipname, "wolf_sit_hurt");
    // uid:3 dies while still marked as a victim. Clearing the wolf's effect may seat uid:2 again
    // but must leave the clip of the dead alone.
    staging->PlayDead("uid:3");
    staging->ClearWolfEffect();
    EXPECT_EQ(AiController::GetInstance()->GetAi("uid:2")->curClipname, "wolf_sit");
    EXPECT_EQ(AiController::GetInstance()->GetAi("uid:3")->curClipname, "wolf_sittolie");
}

TEST_F(Staging, WhoOnlyWatchesKeepsTheirCamera) {
    // Without a selfUser there is no seat to look from, so none of the three moves below may take
    // the camera.
    people->selfUser = nullptr;
    Vector3 before = Eyes();
    staging->StartCominGame();
    staging->EyEDayNight();
    staging->ThirdCameraOther("uid:2");
    Run(6);
    EXPECT_LT((Eyes() - before).Length(), 0.1f);
}

TEST_F(Staging, WhomTheNightHasHitSitsThereUntilItIsTold) {
    people->selfUser->identity = eLRSIdentity::Witch_nvwu;
    staging->ShowPrey("uid:2");
    staging->NvDuTargetAni("uid:3");
    EXPECT_EQ(AiController::GetInstance()->GetAi("uid:2")->curClipname, "wolf_lie");
    // The callback is empty here, and the morning must still come and set both upright.
    staging->EyeDayLight({});
    Run(10);
    for (const char* id : {"uid:2", "uid:3"})
        EXPECT_EQ(AiController::GetInstance()->GetAi(id)->curClipname, "wolf_sit");
}

// The page may be closed, or be made anew, at just that moment.
TEST_F(Staging, TheDayBreaksOnceWhetherSomebodyDrawsEyesOrNot) {
    int days = 0;
    people->selfUser->identity = eLRSIdentity::Witch_nvwu; // blinks first
    staging->EyeDayLight([&] { ++days; });
    // No page is there to draw the eyes, so the day has to break without one, and only once.
    Run(10);
    EXPECT_EQ(days, 1);

    auto page = engine::BuildTemplate("UI/SceneModule/LRS/LRSSpineAni", At("UGUI/UGUIRoot"));
    staging->EyeDayLight([&] { ++days; });
    Run(1.5);
    EXPECT_EQ(days, 2);
    staging->EyeDayLight([&] { ++days; });
    Run(0.2);
    // The page goes 0.2 seconds into its animation. The callback must neither be lost with it nor
    // come twice.
    Destroy(page);
    Run(10);
    EXPECT_EQ(days, 3);
}

TEST_F(Staging, WhoSleepsSeesTheCampThroughClosedEyes) {
    engine::LoadScene("WolfCamp");
    Run(0.1);
    // A reference, so that sleeps() reads the present state of the volume each time.
    auto& effects = At("scenenode/Global Volume")->Get<engine::Volume>()->effects;
    auto sleeps = [&] {
        return effects.lensDistortion->active && effects.chromaticAberration->active &&
               effects.panini->active && effects.depthOfField->active;
    };
    EXPECT_FALSE(sleeps());
    staging->ShowHouQi(true);
    EXPECT_TRUE(sleeps());
    staging->ShowHouQi(false);
    Run(1);
    // The waking has run for only a second. If its end still came, it would switch the effects off
    // under somebody who sleeps again.
    staging->ShowHouQi(true); // again, while they wake
    Run(3);
    EXPECT_TRUE(sleeps());
    EXPECT_LT(effects.lensDistortion->intensity.value, -0.6f);
    staging->ShowHouQi(false);
    Run(2);
    EXPECT_FALSE(effects.lensDistortion->active || effects.depthOfField->active);
}

} // namespace
