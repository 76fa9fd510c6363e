/*
 * Takes copies of a template node from PoolManager and gives them back, to check that they are
 * reused. The pool's calls are static, and a node that waits in it hangs below the node with the
 * PoolManager, here `parking`.
 */
#include "tests/World.h"
#include "ui/older/PoolManager.h"

namespace {

class PoolManagerTest : public World {
protected:
    PoolManagerTest() {
        parking->Add<PoolManager>();
        // The template is moved and switched off, to show that a copy starts active and that a
        // reused one gets the template's place back.
        cell->SetLocalPosition({1, 2, 3});
        cell->SetActive(false);
    }
    Ref<Node> parking = Create<Node>("parking");
    Ref<Node> cell = Create<Node>("cell");
};

} // namespace

TEST_F(PoolManagerTest, WhatIsGivenBackIsUsedAgain) {
    Ref<Node> first = PoolManager::GetGameObject(cell);
    EXPECT_EQ(first->Name(), "cell");
    EXPECT_TRUE(first->IsActive());
    first->SetParent(Create<Node>("list"));
    first->SetLocalScale({2, 2, 2});

    PoolManager::RecoverGameObject(first);
    EXPECT_EQ(first->Parent(), parking);
    PoolManager::RecoverGameObject(first);
    EXPECT_EQ(log.back(), "PoolManager Recover Error!cell");

    EXPECT_EQ(PoolManager::GetGameObject(cell), first);
    EXPECT_FALSE(first->Parent());
    EXPECT_TRUE(first->IsActive());
    EXPECT_EQ(first->Position(), Vector3(1, 2, 3));
    EXPECT_EQ(first->LocalScale(), Vector3::One);
    EXPECT_NE(PoolManager::GetGameObject(cell), first) << "it was listed twice";
}

TEST_F(PoolManagerTest, WhatWasDestroyedMeanwhileIsLeftOut) {
    Ref<Node> gone = PoolManager::GetGameObject(cell), kept = PoolManager::GetGameObject(cell);
    PoolManager::RecoverGameObject(gone);
    PoolManager::RecoverGameObject(kept);
    DestroyNow(gone);
    // The destroyed node was given back first; the pool must pass over it and still hand out a
    // live one.
    EXPECT_TRUE(PoolManager::GetGameObject(cell));
    EXPECT_EQ(PoolManager::GetGameObject(cell), kept);

    PoolManager::RecoverGameObject(kept);
    PoolManager::ClearPool();
    Run(0.02);
    EXPECT_FALSE(kept);
}
