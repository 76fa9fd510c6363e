// The paths of timelines: smooth ways through their points, a step in each frame.
#include "npc/timeline/path/CPC_CameraPath.h"
#include "tests/World.h"

using CameraPathTest = World;

// Three points make two runs, so the numbers 0 and 1 are heard and the last point adds no call of
// its own. By the clock of the frames the bird waits until second 1, flies until 2, flies again
// until 4, stands until 5 and is done.
TEST_F(CameraPathTest, PassesItsPointsInTime) {
    auto moved = Create<Node>("bird");
    auto path = Create<Node>("path")->Add<CPC_CameraPath>();
    std::string heard;
    // The text is captured by value because the callback outlives this call, while `heard` is
    // shared by reference, so that one string keeps the order of the different events.
    auto note = [&](const char* what) {
        return Callback<int>([&heard, what](int i) { heard += what + ToText(i) + " "; });
    };
    path->onPointStart.Add(note("at"));
    path->onPointStartRun.Add(note("go"));
    path->onPointEndRun.Add(note("there"));
    path->onPointEnd.Add(note("on"));
    path->onPathEnd.Add([&] { heard += "end"; });
    path->points = {{.position = {0, 0, 0}, .startTime = 1, .lookForward = true},
                    {.position = {0, 0, 4}, .time = 2, .stopTime = 1},
                    {.position = {4, 0, 4}, .rotation = Quaternion::FromAngles({0, 90, 0})}};
    path->PlayPath(moved);
    Run(0.9);
    EXPECT_EQ(moved->Position(), Vector3(0, 0, 0));
    Run(0.6, 0.01); // frames of any length
    // Second 1.5 is half a second into the first run: half of the way from z 0 to 4 is 2.
    EXPECT_NEAR(moved->Position().z, 2, 0.2);
    Run(2.6);
    EXPECT_NEAR(moved->Position().x, 4, 0.2);
    // At second 4.1 the second run is over, but the stopTime of 1 still holds back "on1" and the
    // end of the path.
    EXPECT_EQ(heard, "at0 go0 there0 on0 at1 go1 there1 ");
    Run(1.2);
    EXPECT_EQ(heard, "at0 go0 there0 on0 at1 go1 there1 on1 end");
    EXPECT_EQ(moved->Position(), Vector3(4, 0, 4));
    EXPECT_NEAR(moved->Angles().y, 90, 0.1);
}

// Positions stay on their way, turns may go beyond it.
TEST_F(CameraPathTest, EasesEachSegment) {
    struct {
        PathEase ease;
        float at, done;
    } cases[] = {{PathEase::EaseInQuad, 0.5f, 0.25f},
                 {PathEase::EaseOutCubic, 0.5f, 0.875f},
                 {PathEase::EaseOutSine, 1, 1},
                 {PathEase::Linear, 0.3f, 0.3f},
                 {PathEase::Spring, 1, 1},
                 {PathEase::EaseInBounce, 0, 0},
                 {PathEase::Step, 0.49f, 0},
                 {PathEase::Step, 0.5f, 1}};
    for (const auto& [ease, at, done] : cases)
        EXPECT_NEAR(Eased(ease, at), done, 1e-4) << EnumName(ease);
    EXPECT_GT(Eased(PathEase::EaseOutBack, 0.7f), 1);
    // A number outside the enum has to throw, not pass as some other ease.
    EXPECT_THROW(Eased(PathEase(33), 0), Error);
    auto path = Create<Node>("path")->Add<CPC_CameraPath>();
    // With both handles at zero the way is a straight line. The ease is already above 1 at 0.7, so
    // the exact comparison shows that the position is held at the end point.
    path->points = {{.handlenext = {}, .curveTypePosition = PathEase::EaseOutBack},
                    {.position = {1, 0, 0}, .handleprev = {}}};
    EXPECT_EQ(path->GetBezierPosition(0, 0.7f), Vector3(1, 0, 0));
}

TEST_F(CameraPathTest, CurvesLeaveAndArriveAsTheyAreCalled) {
    struct {
        CPC_ECurveType type;
        float early, late; // at a quarter and at three
    } cases[] = {{CPC_ECurveType::Constant, 1, 1},
                 {CPC_ECurveType::Linear, 0.25f, 0.75f},
                 {CPC_ECurveType::EaseInAndOut, 0.156f, 0.844f},
                 {CPC_ECurveType::EaseIn, 0.0625f, 0.5625f},
                 {CPC_ECurveType::EaseOut, 0.4375f, 0.9375f},
                 {CPC_ECurveType::FastInAndOut, 0.344f, 0.656f}};
    for (const auto& [type, early, late] : cases) {
        auto curve = CPC_CameraPath::GetCurve(type);
        EXPECT_NEAR(curve.At(0.25f).numbers[0], early, 1e-3) << EnumName(type);
        EXPECT_NEAR(curve.At(0.75f).numbers[0], late, 1e-3) << EnumName(type);
    }
    EXPECT_EQ(CPC_CameraPath::GetCurve(CPC_ECurveType::Custom).Count(), 0);
}
