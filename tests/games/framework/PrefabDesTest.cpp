// What ends by itself after a time.
#include "games/framework/PrefabDes.h"
#include "tests/World.h"

using PrefabDesTest = World;

TEST_F(PrefabDesTest, TheFirstOfItsTimesEndsItWhileTheGameStands) {
    auto effect = Create<Node>("effect");
    effect->Add<PrefabDes>()->SetTime(2);
    effect->Get<PrefabDes>()->SetTime(5);
    Clock::SetScale(0);
    Run(1.9);
    EXPECT_TRUE(effect);
    Run(0.2);
    EXPECT_FALSE(effect);
    Clock::SetScale(1);
}
