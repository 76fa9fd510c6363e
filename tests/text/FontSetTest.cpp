/*
 * Checks the steps from characters to pictures: the shared font set picks a font for a piece of
 * text, the atlas keeps images of glyphs on its pages, and a distance field is drawn from an
 * outline. The atlas test takes its font from the set, while the field tests build outlines by
 * hand and need no font.
 */
#include "engine/text/FontSet.h"

#include "engine/text/DistanceField.h"
#include "engine/text/GlyphAtlas.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(FontSetTest, HasAFontForWhatPhonesShow) {
    FontSet& fonts = FontSet::Current();
    for (char32_t character : std::u32string(U"aéĄạЖλ鑫龘、《가あالعשไहবதగქԱአខမ،؟।€→★♥✓😀"
                                             U"🦊"))
        for (bool bold : {false, true})
            EXPECT_TRUE(fonts.For({&character, 1}, bold).Has(character)) << unsigned(character);

    EXPECT_NE(&fonts.For(U"a", false), &fonts.For(U"a", true));
    EXPECT_EQ(&fonts.For(U"1", false), &fonts.First(false));
    // A digit alone comes from the first font, but followed by the keycap marks it is one emoji,
    // so the whole piece decides the font.
    EXPECT_EQ(&fonts.For(U"1\uFE0F\u20E3", false), &fonts.For(U"😀", false));
    EXPECT_EQ(&fonts.For(U"\U0010FFFD", false), &fonts.First(false)); // a box
}

TEST(GlyphAtlasTest, StartsAnewWhenItIsFull) {
    const Font& font = FontSet::Current().For(U"鑫", false);
    GlyphAtlas atlas(1);
    int wipes = 0;
    atlas.wiped.Add([&wipes] { ++wipes; });
    Rect first = atlas.Find(font, 10000, false).uv;
    std::uint32_t glyph = 10000;
    while (!wipes && glyph < 12000)
        atlas.Find(font, ++glyph, false);
    ASSERT_EQ(wipes, 1);
    EXPECT_EQ(atlas.PageCount(), 1);
    // The glyph that wiped the page now lies where the first one was, and finding it again does
    // not move it.
    EXPECT_EQ(atlas.Find(font, glyph, false).uv.Low(), first.Low());

    auto change = atlas.TakeChange(0);
    ASSERT_TRUE(change);
    EXPECT_EQ(change->height, atlas.PageSide(0)); // what was wiped has to go, too
    EXPECT_FALSE(atlas.TakeChange(0));
}

TEST(DistanceFieldTest, KnowsOnlyOuterEdges) {
    // Two squares that overlap, as some fonts build their glyphs.
    DistanceField field;
    for (float x : {4.0f, 10.0f}) {
        field.MoveTo({x, 4});
        for (Vector2 corner : {Vector2{x + 10, 4}, {x + 10, 14}, {x, 14}, {x, 4}})
            field.LineTo(corner);
    }
    auto pixels = field.Draw({0, 0}, 24, 18, 4);
    // Turns a byte back into pixels: 127.5 is the edge, 255 is 4 or more inside, 0 is 4 or more
    // outside.
    auto distance = [&](int x, int y) { return (pixels[y * 24 + x] - 127.5f) / 127.5f * 4; };
    // The centre of this pixel, 12.5, is only 1.5 from the second square's side at 14, but the
    // nearest outer edge is 4.5 away.
    EXPECT_NEAR(distance(12, 8), 4, 0.05); // beside the inner edges
    EXPECT_NEAR(distance(9, 8), 4, 0.05);
    EXPECT_NEAR(distance(4, 8), 0.5, 0.05);
    EXPECT_NEAR(distance(3, 8), -0.5, 0.05);
    EXPECT_NEAR(distance(20, 14), -std::sqrt(0.5), 0.05); // off a corner
}

TEST(DistanceFieldTest, SurvivesDamagedOutlines) {
    for (float wrong : {NAN, 1e30f, -1e30f}) {
        DistanceField field;
        field.MoveTo({2, 2});
        field.CurveTo({wrong, 5}, {9, wrong});
        field.CurveTo({1, 5}, {wrong, wrong}, {2, 2});
        EXPECT_EQ(field.Draw({0, 0}, 12, 12, 4).size(), 144u);
    }
}
