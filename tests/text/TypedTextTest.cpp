/*
 * Checks that HasTyped finds a part of a text whatever its case, in Cyrillic too, ignoring a
 * trailing space but not a missing inner one.
 */
#include "engine/text/TypedText.h"

#include <gtest/gtest.h>

using engine::HasTyped;

TEST(TypedTextTest, IsFoundHoweverItsLettersAreWritten) {
    for (const char* typed : {"sofa", "Sofa", "BLUE", "sofa ", "e s", "", " "})
        EXPECT_TRUE(HasTyped("Blue sofa", typed)) << typed;
    EXPECT_TRUE(HasTyped("Ёлка", "ёлка"));
    EXPECT_TRUE(HasTyped("蓝色沙发", "沙发"));
    for (const char* typed : {"sofas", "bluesofa"})
        EXPECT_FALSE(HasTyped("Blue sofa", typed)) << typed;
}
