/*
 * Checks how a text is broken into lines, fitted to a box and turned into quads, and how positions
 * in it map to places on the screen and back. A layout gets its text, style and box, and the tests
 * then ask it for results. Positions are byte offsets into the text as written, with its tags, so
 * a test can find a word in Text() and ask for its caret. The y axis points up.
 */
#include "engine/text/TextLayout.h"

#include "engine/base/Text.h"
#include "engine/text/TextSprites.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

// A width of 0 sets no limit, so only the line breaks in the text itself end lines.
TextLayout LayOut(const std::string& text, const TextStyle& style, Vector2 size) {
    TextLayout layout;
    layout.SetText(text);
    layout.SetStyle(style);
    layout.SetBox({0, 0, size.x, size.y});
    return layout;
}

// A line reaches from its first shown character to its last, with the space it was broken at. Tags
// within it are included, those at its edges are not, and neither is the line break.
std::string LinesOf(const TextLayout& layout) {
    std::vector<std::string> lines;
    for (const TextLine& line : layout.Lines())
        lines.push_back(layout.Text().substr(line.start, line.end - line.start));
    return Join(lines, "|");
}

struct OneSprite : TextSprites {
    std::optional<TextSprite> Find(std::string_view name) const override {
        return name == "3" ? std::optional(TextSprite{.picture = 7, .width = 1}) : std::nullopt;
    }
};

// The source of sprites is shared by the whole program, so it is set before each test and taken
// away after it, even when an ASSERT ends the test early.
class TextLayoutTest : public testing::Test {
protected:
    TextLayoutTest() { TextSprites::Use(std::make_shared<OneSprite>()); }
    ~TextLayoutTest() override { TextSprites::Use(nullptr); }
};

} // namespace

TEST_F(TextLayoutTest, EndsLinesWhereTheLanguageAllowsIt) {
    struct Case {
        std::string text;
        float width;
        std::string lines;
    };
    // A word is parted only when it is too long for a line of its own, as "unbelievable" is here.
    // Thai has no spaces between words, so its line has to end where a word does.
    for (const auto& [text, width, lines] : std::initializer_list<Case>{
             {"Who wants to dance?", 0, "Who wants to dance?"},
             {"Who wants to dance?", 250, "Who wants |to dance?"},
             {"a\n\nb\n", 250, "a||b|"},
             {"", 250, ""},
             {"Hi unbelievable", 150, "Hi |unbelie|vable"},
             {"see a-very-long-name", 250, "see a-very-|long-name"},
             // Four characters fit, but no line starts with a comma or ends with a bracket.
             {"大家跳舞，唱歌", 155, "大家跳|舞，唱歌"},
             {"大家跳（舞）", 155, "大家跳|（舞）"},
             {"房间Mia和Leo跳舞", 155, "房间Mia|和Leo跳|舞"},
             {"สวัสดีครับ", 150, "สวัสดี|ครับ"},
             {"one\u200Btwo", 90, "one\u200B|two"},
             {"ab<sprite=3><sprite=3>", 90, "ab<sprite=3>|<sprite=3>"},
         })
        EXPECT_EQ(LinesOf(LayOut(text, {.size = 40}, {width, 500})), lines) << text;
}

TEST_F(TextLayoutTest, LeavesOutWhatDoesNotFit) {
    using enum TextStyle::Overflow;
    struct Case {
        std::string text;
        TextStyle style;
        Vector2 box;
        std::string shown;
        bool cut;
    };
    const std::string text = "one two three four five";
    // With wrapping, Cut drops whole lines that are too low for the box: a height of 50 leaves one
    // line and 100 leaves two. Without wrapping it cuts within the line. Dots need room of their
    // own, so in the same 160 "one two" shrinks to "one tw".
    for (const auto& [text, style, box, shown, cut] : std::initializer_list<Case>{
             {text, {.overflow = RunOut}, {160, 50}, "one two |three |four five", false},
             {text, {.overflow = Cut}, {160, 50}, "one two ", true},
             {text, {.overflow = Cut}, {160, 100}, "one two |three ", true},
             {text, {.overflow = Dots}, {160, 500}, "one two |three |four five", false},
             {text, {.overflow = Dots, .lines = 2}, {160, 500}, "one two |three", true},
             {text, {.overflow = Dots}, {160, 10}, "one tw", true}, // at least one line shows
             {text, {.wraps = false, .overflow = Dots}, {160, 50}, "one tw", true},
             {text, {.wraps = false, .overflow = Cut}, {160, 50}, "one two", true},
             {text, {.wraps = false, .overflow = RunOut}, {160, 50}, text, false},
             {"<b>房间名字</b>很长", {.wraps = false, .overflow = Dots}, {155, 50}, "房间名", true},
             {"one", {.wraps = false, .overflow = Dots}, {5, 50}, "", true},
         }) {
        TextLayout layout = LayOut(text, style, box);
        EXPECT_EQ(layout.IsCut(), cut) << shown;
        std::string lines = LinesOf(layout);
        // Only the last line can be shortened, so its text is taken up to ShownEnd() and the lines
        // before it are compared whole.
        std::size_t lastLine = layout.Lines().back().start;
        std::string last = text.substr(lastLine, layout.ShownEnd() - lastLine);
        // With a single line rfind gives npos, and npos + 1 is 0, so nothing stands before the
        // last line.
        EXPECT_EQ(lines.substr(0, lines.rfind('|') + 1) + last, shown);
        // Text that runs out may be wider than its box, and a box 5 wide has no room even for the
        // dots.
        if (style.overflow != RunOut && box.x > 5)
            EXPECT_LE(layout.Area().width, box.x) << shown;
    }
}

TEST_F(TextLayoutTest, FitsTheSizeToTheBox) {
    // The size is where fitting starts and the largest it may give; leastSize is where it stops,
    // even if the text is still too large.
    TextStyle style{.size = 88, .lineHeight = 100, .leastSize = 30};
    struct Case {
        std::string text;
        Vector2 box;
        float least, most;
    };
    // In the second case, two lines in a height of 120 allow at most 60 each, which is the upper
    // bound.
    for (const auto& [text, box, least, most] : std::initializer_list<Case>{
             {"Go", {500, 120}, 88, 88},
             {"Best fit finds the size", {500, 120}, 45, 60},
             {"unbelievable", {300, 500}, 40, 55}, // one word is never parted to be larger
             {"Far too much text for such a small box", {100, 40}, 30, 30},
         }) {
        TextLayout layout = LayOut(text, style, box);
        EXPECT_GE(layout.FittedSize(), least) << text;
        EXPECT_LE(layout.FittedSize(), most) << text;
        // At the least size the text may stick out of its box, so only larger results have to fit.
        if (layout.FittedSize() > 30) {
            EXPECT_LE(layout.Area().width, box.x + 0.1f) << text;
            EXPECT_LE(layout.Lines().size() * layout.FittedSize(), box.y) << text;
        }
    }
}

TEST_F(TextLayoutTest, TakesNoMoreRoomThanItAsksFor) {
    for (const char* text : {"Who wants to dance?", "今天还剩<size=90> 3 </size>次机会!",
                             "two\n<size=2em>lines</size>", "שלום 42", "😀 <sprite=3>"}) {
        TextLayout layout = LayOut(text, {.size = 34, .lineHeight = 44}, {});
        // The height depends on where lines break, so the width is asked for first and then passed
        // on.
        Vector2 size{layout.PreferredWidth(), layout.PreferredHeight(layout.PreferredWidth())};
        layout.SetBox({0, 0, size.x, size.y});
        // In a box of just this width no line may wrap, so a width even slightly too small would
        // show up as one more line.
        EXPECT_EQ(layout.Lines().size(), std::string(text).find('\n') == std::string::npos ? 1 : 2);
        EXPECT_EQ(layout.Area().Size(), size) << text;
    }
}

TEST_F(TextLayoutTest, PutsLinesWhereTheyAreAligned) {
    using enum TextStyle::Across;
    using enum TextStyle::Down;
    TextStyle style{.size = 40, .lineHeight = 56, .across = Centre, .down = Middle};
    TextLayout layout = LayOut("one\ntwo", style, {300, 200});
    EXPECT_EQ(layout.Area().Centre(), (Vector2{150, 100}));
    style.across = Right;
    style.down = Bottom;
    layout.SetStyle(style);
    EXPECT_FLOAT_EQ(layout.Area().Right(), 300);
    EXPECT_FLOAT_EQ(layout.Area().y, 0);
    // The first line lies higher and y grows upwards, so its baseline is the larger number, by one
    // line height.
    EXPECT_FLOAT_EQ(layout.Lines()[0].baseline - layout.Lines()[1].baseline, 56);
}

TEST_F(TextLayoutTest, LeavesNoShortWordAloneBelowCentredLines) {
    struct Case {
        const char *text, *left, *centred;
    };
    // Aligned left, each line takes all that fits and one character may remain. Centred, the lines
    // are evened out: the eleven Chinese characters go from 10 and 1 to 6 and 5.
    for (auto [text, left, centred] :
         {Case{"What is your name here?", "What is your name |here?", "What is your |name here?"},
          Case{"朋友来了告诉你一声好吗", "朋友来了告诉你一声好|吗", "朋友来了告诉|你一声好吗"}}) {
        EXPECT_EQ(LinesOf(LayOut(text, {.size = 40}, {400, 500})), left);
        TextStyle style{.size = 40, .across = TextStyle::Across::Centre};
        EXPECT_EQ(LinesOf(LayOut(text, style, {400, 500})), centred);
    }
}

TEST_F(TextLayoutTest, DrawsWhatTheTagsSay) {
    Colour ink = Colour::Black.WithAlpha(0.5f);
    TextLayout layout =
        LayOut("x<color=#FF0000>x</color><size=2em>x</size><b>x</b><u>xx</u><sprite=3>😀",
               {.size = 40, .colour = ink}, {1000, 100});
    const auto& quads = layout.Quads();
    // Six letters, the sprite and the emoji make eight, and the bar below "xx" comes last, as one
    // quad for both letters.
    ASSERT_EQ(quads.size(), 9u);
    EXPECT_EQ(quads[0].colour, ink);
    // The tag gives red, green and blue, while the alpha of the style's colour stays.
    EXPECT_EQ(quads[1].colour, (Colour{1, 0, 0, 0.5f}));
    EXPECT_FLOAT_EQ(quads[2].area.height, 2 * quads[0].area.height);
    EXPECT_FALSE(quads[3].uv == quads[0].uv);
    EXPECT_EQ(quads[6].kind, TextQuad::Kind::Sprite);
    EXPECT_EQ(quads[6].page, 7);
    EXPECT_EQ(quads[7].kind, TextQuad::Kind::Emoji);
    EXPECT_EQ(quads[8].kind, TextQuad::Kind::Bar);
    EXPECT_FLOAT_EQ(quads[8].area.x, layout.CaretAt(layout.Text().find("xx")).x);
    EXPECT_FLOAT_EQ(quads[8].area.Right(), layout.CaretAt(layout.Text().find("</u>")).x);
}

TEST_F(TextLayoutTest, FindsTheLinkUnderAFinger) {
    TextLayout layout = LayOut("go <a href=\"rules\">to the rules</a> or <link=home>home</link>",
                               {.size = 40}, {180, 300});
    ASSERT_EQ(LinesOf(layout), "go <a href=\"rules\">to the |rules</a> or |home");
    ASSERT_EQ(layout.Links().size(), 3u); // one of them on two lines
    auto at = [&](const char* word) {
        // The caret stands on the edge before the word, so one step to the right lands on its
        // first letter and not on what comes before.
        Rect caret = layout.CaretAt(layout.Text().find(word));
        const TextLink* link = layout.LinkAt(caret.Centre() + Vector2{1, 0});
        return link ? link->target : "";
    };
    EXPECT_EQ(at("go"), "");
    EXPECT_EQ(at("to the"), "rules");
    EXPECT_EQ(at("rules</a>"), "rules");
    EXPECT_EQ(at("or"), "");
    EXPECT_EQ(at("home</link>"), "home");
}

TEST_F(TextLayoutTest, ReadsFromRightToLeft) {
    TextLayout layout = LayOut("שלום Mia 42", {.size = 40}, {1000, 100});
    auto at = [&](const char* word) { return layout.CaretAt(layout.Text().find(word)).x; };
    EXPECT_FLOAT_EQ(at("ש"), layout.Area().Right());
    EXPECT_GT(at("ש"), at("ל"));
    EXPECT_GT(at("ם"), at("ia"));
    EXPECT_LT(at("Mia"), at("ia")); // the name still reads from the left
    // A number after Latin letters goes on in their direction, so "Mia 42" reads from the left as
    // one piece.
    EXPECT_LT(at("Mia"), at("2"));
    // What is selected across both directions shows as two areas.
    std::size_t middle = layout.Text().find("ia");
    // Hebrew letters take two bytes, so 2 is behind the first one. The selection holds the other
    // three on the right and the M on the far left, with "ia 42" unselected between them.
    EXPECT_EQ(layout.AreasOf(2, middle).size(), 2u);
}

TEST_F(TextLayoutTest, FindsEveryCaretAgain) {
    struct Case {
        std::string text;
        std::size_t stops; // places for the caret, with both ends
    };
    // Stops count what a reader sees as one character: the family, the thumb with its skin colour
    // and the flag are one each, so with the x there are four and five stops. Tags add none, a
    // sprite adds one, and so does each damaged byte.
    for (const auto& [text, stops] : std::initializer_list<Case>{
             {"", 1},
             {"Who wants to dance?", 20},
             {"final office", 13}, // with ligatures
             {"a\n\nb\n", 6},
             {"大家都在跳舞，唱歌", 10},
             {"e\u0301a", 3},
             {"👨‍👩‍👧👍🏽🇫🇷x", 5},
             {"<b>ab</b><sprite=3>c", 5},
             {"abc שלום", 9},
             {"नमस्ते", 4},
             {"damaged \xFF\xC3", 11},
         }) {
        TextLayout layout =
            LayOut(text, {.size = 40, .across = TextStyle::Across::Centre}, {180, 500});
        std::size_t position = 0, count = 1;
        for (;; ++count) {
            // Touching the middle of a caret must give back its position, also where a line wraps
            // or the direction changes.
            EXPECT_EQ(layout.PositionAt(layout.CaretAt(position).Centre()), position) << text;
            std::size_t next = layout.Next(position);
            // At the end Next() returns the position it was given, which ends the walk.
            if (next == position)
                break;
            EXPECT_LT(layout.Previous(next), next) << text;
            position = next;
        }
        EXPECT_EQ(position, text.size());
        EXPECT_EQ(count, stops) << text;
    }
}

TEST_F(TextLayoutTest, SelectsWordsAndLines) {
    TextLayout layout = LayOut("Who wants to dance?", {.size = 40}, {250, 200});
    auto [from, to] = layout.WordAt(6);
    EXPECT_EQ(layout.Text().substr(from, to - from), "wants");
    auto areas = layout.AreasOf(from, layout.Text().size());
    // The box breaks the text before "to", so the selection is the rest of the first line and the
    // whole second one.
    ASSERT_EQ(areas.size(), 2u);
    EXPECT_FLOAT_EQ(areas[0].x, layout.CaretAt(from).x);
    EXPECT_EQ(areas[1], layout.Lines()[1].area);
}
