/*
 * Checks the sector test of CommonTool at the edges of its radius and its angle.
 */
#include "util/CommonTool.h"

#include <gtest/gtest.h>

TEST(CommonToolTest, AheadIsWithinRadiusAndAngle) {
    struct {
        Vector3 target;
        bool isAhead;
    } cases[] = {{{1, 0, 5}, true},     {{1, 0, 5.01f}, false}, {{5, 0, 1}, true},
                 {{5, 0, 0.9f}, false}, {{1, 0, 0}, false},     {{1, 4, 1}, true}};
    // The 90 degrees count to either side, and both limits belong to the sector: (5, 0, 1) is 4
    // away, exactly sideways.
    for (const auto& [target, isAhead] : cases) // from (1, 0, 1), along z
        EXPECT_EQ(CommonTool::CheckSector({1, 0, 1}, target, Vector3::Forward, 4, 90), isAhead)
            << ToText(target);
}
