// The camera of a show while somebody moves it.
#include "animaker/stage/AniMoveCamera.h"

#include "engine/scene/Frame.h"
#include "tests/World.h"

namespace {

// Moves the camera of a show by one gesture after another and checks where it stands, which point
// it sees and that it looks there. It starts 4 units from that point.
class AniMoveCameraTest : public World {
protected:
    AniMoveCameraTest() {
        eye.SetPosition({0, 0.6f, 4});
        camera->InitCamera({0, 0.6f, 0}, 4, {});
        engine::RunFrame(0.1); // 0.4 units for a zoom by 1
    }
    void ExpectAt(Vector3 place, Vector3 seen) const {
        EXPECT_LT(Vector3::Distance(eye.Position(), place), 1e-3f) << eye.Position().z;
        EXPECT_LT(Vector3::Distance(camera->TargetPos(), seen), 1e-3f);
        Vector3 way = (seen - eye.Position()).Normalised();
        EXPECT_LT(Vector3::Distance(eye.Forward(), way), 1e-3f) << "it looks elsewhere";
    }
    // Must be declared before camera, which is added to this node.
    Node& eye = *Create<Node>("eye");
    Ref<AniMoveCamera> camera = eye.Add<AniMoveCamera>();
};

} // namespace

TEST_F(AniMoveCameraTest, TurnsRoundThePointThatItSees) {
    // 22.5 makes a quarter turn here, from z = 4 to x = 4.
    camera->MoveRoX(22.5f);
    ExpectAt({4, 0.6f, 0}, {0, 0.6f, 0});
    camera->MoveRoZ(5);
    EXPECT_NEAR(Vector3::Distance(eye.Position(), camera->TargetPos()), 4, 1e-3f);
    camera->ChangeEAniCameraMove(EAniCameraMove::None);
    Vector3 place = eye.Position();
    camera->MoveRoX(10);
    EXPECT_EQ(eye.Position(), place);
}

// What is seen goes along with the finger, also from the side.
TEST_F(AniMoveCameraTest, PansWithTheFinger) {
    // Eye and seen point shift alike, by 4 along x and 4 down, so the direction stays.
    camera->Move(1, 1);
    ExpectAt({4, -3.4f, 4}, {4, -3.4f, 0});
    camera->Move(-1, -1);
    camera->MoveRoX(22.5f);
    // After the quarter turn, sideways is along -z and no longer along x.
    camera->Move(1, 0);
    ExpectAt({4, 0.6f, -4}, {0, 0.6f, -4});
}

TEST_F(AniMoveCameraTest, ComesNoCloserThanTwo) {
    camera->ScrollFun(1);
    ExpectAt({0, 0.6f, 3.6f}, {0, 0.6f, 0});
    // 100 would be 40 units. It stops at 2, and the way back starts there: 2 + 0.4 = 2.4.
    camera->ScrollFun(100);
    ExpectAt({0, 0.6f, 2}, {0, 0.6f, 0});
    camera->ScrollFun(-1);
    ExpectAt({0, 0.6f, 2.4f}, {0, 0.6f, 0});
}

TEST_F(AniMoveCameraTest, ShowsAPoseFromAsFarAway) {
    // Turned by 90 degrees it looks along x, with the seen point still 4 ahead: 1 + 4 = 5.
    camera->ChangePos({{1, 2, 3}, Quaternion::FromAngles({0, 90, 0})});
    ExpectAt({1, 2, 3}, {5, 2, 3});
}
