// The race's camera of its own looks at the racer from behind, and comes nearer where something is in between.
#include "games/race/SugarCameraModule.h"

#include "engine/draw/Camera.h"
#include "games/race/SugarInputModule.h"
#include "tests/OwnData.h"
#include "tests/player/OwnAvatar.h"

namespace {
// Adds the camera module to an avatar and measures the way from what is watched to the camera: in
// the open, with a box in between, with another node watched, and after that node is gone.
struct SugarCameraModuleTest : protected OwnData, public World {};
} // namespace

TEST_F(SugarCameraModuleTest, WatchesFromAsFarAsItCan) {
    auto racer = StandOnFloor();
    Node& node = racer->ThisNode();
    node.SetAngles({0, 90, 0});
    auto module = node.Add<SugarCameraModule>();
    auto camera = CameraController::GetInstance()->GetCamera();
    auto away = [&](const Node& watched) {
        return camera->ThisNode().Position() - watched.Position();
    };
    Run(1);
    // At 90 degrees the racer faces +x, so behind is -x: 13 away and 30 degrees up gives 13 *
    // 0.866 = 11.26 and 13 * 0.5 = 6.5.
    EXPECT_LT(Vector3::Distance(away(node), {-11.26f, 6.5f, 0}), 0.05f);
    EXPECT_TRUE(camera->watched) << "what stands in between would hide them";

    auto wall = Create<Node>("wall");
    wall->SetLayer(10);
    wall->SetPosition(node.Position() + away(node) / 2);
    wall->Add<engine::BoxCollider>()->SetSize({1, 1, 1});
    Run(4);
    // The box's middle is 6.5 away and its near side about 6, where the camera has to stop.
    EXPECT_NEAR(away(node).Length(), 6, 0.3f);
    DestroyNow(wall);

    auto other = Create<Node>("other");
    other->SetPosition({30, 0, 0});
    module->ChangeToOtherPlayerView(other);
    Run(4);
    EXPECT_NEAR(away(*other).Length(), 13, 0.1f);
    DestroyNow(other); // the other one has left
    Run(4);
    EXPECT_NEAR(away(node).Length(), 13, 0.1f);
}
