// How walking feels: neither start, stop and turn nor an edge come with a jerk, at any rate of frames.
#include "config/tables/DataController.h"
#include "tests/OwnData.h"
#include "tests/World.h"
#include "tests/player/OwnAvatar.h"

namespace {

class WalkingTest : protected OwnData, public World {
protected:
    WalkingTest() {
        DataController::CustomArg->AcceleratedSpeed = 12; // as servers send it
        Box({0, -0.5f, 0}, {60, 1, 60});
        player = MakePlayer();
        player->characterController()->stepOffset = 0.15f;
        Run(0.5);
    }
    static void Box(Vector3 place, Vector3 size) {
        auto box = Create<Node>("Box");
        box->SetPosition(place);
        box->Add<engine::BoxCollider>()->SetSize(size);
    }
    Vector3 Place() const { return player->ThisNode().Position(); }
    // The largest change of speed from one thirtieth of a second to the next.
    float Jerk(double frame, double seconds) {
        float most = 0;
        for (double t = 0; t < seconds; t += 1 / 30.) {
            Vector3 before = Place();
            Run(1 / 30., frame);
            Vector3 speed = (Place() - before) * 30;
            most = std::max(most, (speed - speed_).Length());
            speed_ = speed;
        }
        return most;
    }
    Ref<Player> player;
    Vector3 speed_;
};

} // namespace

TEST_F(WalkingTest, StartsTurnsAndStopsSoftly) {
    for (double frame : {1 / 30., 1 / 150.}) {
        player->ThisNode().SetPosition({0, 0.01f, 0});
        Run(0.5, frame);
        speed_ = {};
        player->SetInput(0, 1, false);
        EXPECT_LT(Jerk(frame, 0.5), 1.2f);
        EXPECT_GT(speed_.z, 2.9f) << "and soon runs";
        player->SetInput(0, -1, false);
        EXPECT_LT(Jerk(frame, 0.5), 2.7f);
        EXPECT_LT(speed_.z, -2.9f);
        float let = Place().z;
        player->StopMove();
        EXPECT_LT(Jerk(frame, 0.4), 1.5f);
        EXPECT_EQ(speed_, Vector3());
        EXPECT_NEAR(let - Place().z, 0.17f, 0.04f) << "stops where one wants to";
    }
}

TEST_F(WalkingTest, OverAnEdgeItOnlyBeginsToFall) {
    Box({0, 1, 0}, {4, 2, 4});
    for (double frame : {1 / 30., 1 / 150.}) {
        player->ThisNode().SetPosition({0, 2.01f, 1.9f});
        Run(1, frame); // long enough to fall fast, if standing near the edge were falling
        speed_ = {};
        player->SetInput(0, 1, true);
        float fastest = 0;
        while (Place().y > 1.7f) {
            float before = Place().y;
            Run(1 / 30., frame);
            fastest = std::max(fastest, (before - Place().y) * 30);
        }
        EXPECT_LT(fastest, 3.2f);
        Run(0.3, frame);
        EXPECT_EQ(player->curClipname, "jump");
        Run(0.5, frame);
        EXPECT_EQ(player->curClipname, "run") << "it lands and goes on";
        player->StopMove();
    }
}
