// What ends by itself after a time.
#include "games/framework/PrefabDes.h"
#include "player/DelayDestory.h"
#include "tests/World.h"

using PrefabDesTest = World;

// The later, longer time doesn't replace the first: the effect is there after 1.9 s and gone after
// 2.1 s. Game time stands still meanwhile, so the count goes by real time.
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

TEST_F(PrefabDesTest, WhatWasHiddenMeanwhileDoesntStayForGood) {
    Ref<Node> effects[] = {Create<Node>("effect"), Create<Node>("mark")};
    effects[0]->Add<PrefabDes>()->SetTime(2);
    effects[1]->Add<DelayDestory>()->StartDelayDestory(2);
    for (const auto& effect : effects)
        effect->SetActive(false);
    Run(3);
    for (const auto& effect : effects) {
        // An effect may end while hidden or only once it is shown again; both are fine.
        if (effect)
            effect->SetActive(true);
        Run(0.1);
        EXPECT_FALSE(effect);
    }
}
