/*
 * Checks that a released list comes back with its contents and that an empty pool gives new lists.
 */
#include "assets/bundles/Pool.h"

#include "tests/World.h"

using brask::assetmanager::ListPool;

TEST_F(World, ListsComeAsTheyWereGivenBack) {
    using Names = ListPool<std::string>;
    Names::Release({"a", "b"});
    EXPECT_EQ(Names::Get().size(), 2u);
    for (int i = 0; i < 6; ++i)
        EXPECT_TRUE(Names::Get().empty()) << "new ones";
}
