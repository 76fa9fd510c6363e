// What the user taps in the world, by fingers.
#include "games/werewolf/staging/LRSMouseRay.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Backdrop.h"
#include "engine/ui/Rectangle.h"
#include "tests/player/OwnAvatar.h"

using engine::Touch;

namespace {

class MouseRay : public OwnAvatar {
protected:
    MouseRay() {
        Create<Node>("timers")->Add<brask::TimeManager>();
        Run(0.1);
        auto camera = CameraController::GetInstance()->GetCamera();
        // Aims 0.8 above the avatar's position, at the body, as a tap at its feet could meet the
        // floor.
        Vector3 pixel = camera->WorldToScreen(player->ThisNode().Position() + Vector3::Up * 0.8f);
        person = {pixel.x, pixel.y};
    }
    void Start(int mostUi) {
        ray.StartRay(mostUi, [this](const Ref<Node>& node) {
            EXPECT_EQ(node, &player->ThisNode());
            ++taps;
        });
    }
    // Counts from 0 what one whole press and release brings, so earlier taps don't matter.
    int TapsAfter(Vector2 pixel) {
        taps = 0;
        Touch::Down(pixel);
        Run(0.1);
        EXPECT_EQ(taps, 0); // nothing is told while the finger is held
        Touch::Up();
        Run(0.1);
        return taps;
    }

    Vector2 person;
    int taps = 0;
    LRSMouseRay ray;
};

TEST_F(MouseRay, PeopleAreTappedWithOneFinger) {
    Start(2);
    EXPECT_EQ(TapsAfter(person), 1);
    EXPECT_EQ(TapsAfter({20, 20}), 0); // the floor is nobody
    // A second finger is still down when the one on the person lifts, so that is no tap.
    Touch::Down(person, 1);
    Touch::Down({20, 20}, 2);
    Run(0.1);
    taps = 0;
    Touch::Up(1);
    Run(0.1);
    EXPECT_EQ(taps, 0);
    Touch::Up(2);
    Run(0.1);
    ray.StopRay();
    // A stopped ray tells nothing, yet the same object can be started again.
    EXPECT_EQ(TapsAfter(person), 0);
    Start(2);
    EXPECT_EQ(TapsAfter(person), 1);
}

TEST_F(MouseRay, ALittleUiMayLieInFrontOfThem) {
    Start(2);
    // The sheets pile up, as none is removed. With a limit of 2, one or two still let the tap
    // through and the third stops it.
    for (int sheets = 1; sheets <= 3; ++sheets) {
        auto sheet = Create<Node>("Sheet", At("UGUI/UGUIRoot"));
        sheet->Add<engine::Backdrop>();
        sheet->Rectangle().Stretch();
        Run(0.05);
        EXPECT_EQ(TapsAfter(person), sheets <= 2 ? 1 : 0) << sheets;
    }
}

} // namespace
