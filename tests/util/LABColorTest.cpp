// Colours as far apart as they look.
#include "util/LABColor.h"

#include <gtest/gtest.h>

// The red is half transparent and still has the numbers of full red, so alpha plays no part. The
// tolerance of 0.05 covers the rounding in such tables.
TEST(LABColorTest, HasTheNumbersThatTablesOfColoursGive) {
    struct {
        Colour colour;
        float l, a, b;
    } cases[] = {{Colour::White, 100, 0, 0},
                 {Colour::Black, 0, 0, 0},
                 {{1, 0, 0, 0.5f}, 53.24f, 80.09f, 67.2f},
                 {{0, 0, 1, 1}, 32.3f, 79.19f, -107.86f}};
    for (const auto& c : cases) {
        LABColor lab(c.colour);
        EXPECT_NEAR(lab.l, c.l, 0.05f);
        EXPECT_NEAR(lab.a, c.a, 0.05f);
        EXPECT_NEAR(lab.b, c.b, 0.05f);
    }
}
