// Whoever falls out of the world is brought back, unless something down there waits for them.
#include "player/Footing.h"
#include "tests/player/OwnAvatar.h"

using FootingTest = OwnAvatar;

TEST_F(FootingTest, WhoFallsOutOfTheWorldStandsWhereTheyStood) {
    Node& user = player->ThisNode();
    user.Add<Footing>();
    user.SetPosition({10, 0.01f, 0});
    Run(1.5);
    user.SetPosition({200, 30, 0}); // off a jetpack
    Run(2);
    EXPECT_GT(user.Position().x, 100) << "they may still land";
    Run(3);
    EXPECT_NEAR((user.Position() - Vector3(10, 0, 0)).Length(), 0, 0.2f);
    EXPECT_TRUE(player->isOnGround);

    auto trap = Create<Node>("trap");
    trap->SetPosition({200, -60, 0});
    trap->Add<engine::BoxCollider>()->SetTrigger(true);
    user.SetPosition({200, 0, 0});
    Run(2.9);
    EXPECT_LT(user.Position().y, -40) << "a game waits for them there";
    Run(2);
    EXPECT_GT(user.Position().y, -1);
}
