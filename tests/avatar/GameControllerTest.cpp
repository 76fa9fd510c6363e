// The way from the older avatar editor into the world.
#include "avatar/GameController.h"
#include "avatar/CustomManager.h"
#include "avatar/body/CombineSkinMesh.h"
#include "avatar/body/CustomRoleController.h"
#include "tests/World.h"

// Checks the hand-over of the edited avatar: ChangeModule has to bear being called with no avatar
// at all, and with one it strips the editor's controller but keeps the node.
class GameControllerTest : public World {};

TEST_F(GameControllerTest, TheAvatarComesAlong) {
    EXPECT_FALSE(GameController::GetInstance()->GetModel());
    GameController::GetInstance()->ChangeModule(); // there is no avatar yet
    auto avatar = Create<Node>("avatar");
    CustomManager::Instance()->testPlayer = avatar->Add<VantaClient::CustomRoleController>();
    GameController::GetInstance()->ChangeModule();
    Run(0.2);
    ASSERT_TRUE(avatar) << "the editor's scene is gone";
    EXPECT_FALSE(avatar->IsActive());
    EXPECT_FALSE(avatar->Get<VantaClient::CustomRoleController>());
    // GetModel is what puts the avatar under the model and switches it on: it was still inactive
    // two lines above. So the check for being inactive has to stay before this call.
    EXPECT_EQ(GameController::GetInstance()->GetModel()->Child(0), avatar);
    EXPECT_TRUE(avatar->IsActive());
}
