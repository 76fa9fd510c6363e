/*
 * Checks GameTool's helpers for text: cutting names to a width, shortening numbers, telling
 * numbers from Base64, taking names apart and handling emoji. The longer tests run a table of
 * inputs and expected texts through one helper, so a new case is a new row. Input a helper can't
 * use shows in different ways: some throw Error, some report an error and return a fallback, and
 * the checks simply say false.
 */
#include "engine/files/Files.h"
#include "tests/TemporaryFolder.h"
#include "tests/World.h"
#include "util/GameTool.h"

using TextToolsTest = World;

TEST_F(TextToolsTest, LongNamesAreCutToTheirWidth) {
    // The results fit a budget of twice the length, where a letter takes 1, a Chinese character or
    // @ takes 2 and an emoji 4. A text over its budget keeps what fits in one less: "@@a" takes 5
    // of 4, so only one @ fits in 3.
    struct {
        const char* text;
        int length;
        const char* result;
    } cases[] = {
        {"abcdefghij", 4, "abcdefg..."},
        {"一二三四五", 4, "一二三..."},
        {"一二三四", 4, "一二三四"},
        {"@@a", 2, "@..."},
        {"ab一二三", 3, "ab一..."},
        {"一😀😀", 3, "一..."},
        {"", 3, ""},
    };
    for (const auto& c : cases)
        EXPECT_EQ(GameTool::InterceptionLength(c.text, c.length), c.result) << c.text;
}

TEST_F(TextToolsTest, NumbersAreShortened) {
    // The suffix follows from the number of digits and rounding comes after it, so 9,999,999
    // becomes 10,000K and doesn't move on to M.
    const char* grouped[][2] = {{"999", "999"},         {"1000", "1,000"},
                                {"12345", "12,345"},    {"1234567", "1,235K"},
                                {"9999999", "10,000K"}, {"123456789", "123M"},
                                {"999999999", "1,000M"}};
    for (const auto& [digits, text] : grouped)
        EXPECT_EQ(GameTool::Numdispose(digits), text);
    // Of 29 digits the last 24 go, which leaves 11,111. One digit more throws.
    EXPECT_EQ(GameTool::Numdispose(std::string(29, '1')), "11,111ad");
    EXPECT_THROW(GameTool::Numdispose(std::string(30, '1')), Error);

    // Decimals are cut here, not rounded: 1050 is 1.05K and shows as 1K, and 999,999 doesn't
    // become 1000K.
    std::pair<float, const char*> counts[] = {{999.9f, "999"},     {1000, "1K"},
                                              {1050, "1K"},        {1234, "1.2K"},
                                              {999'999, "999.9K"}, {1'999'999, "1999999"}};
    for (const auto& [number, text] : counts)
        EXPECT_EQ(GameTool::NumToD(number), text);
}

TEST_F(TextToolsTest, ChecksWhatTextsAre) {
    // Base64 needs whole groups of four, with = only at the end; what stands before a comma is
    // skipped.
    struct {
        const char* text;
        bool isNumeric, isInteger, isBase64;
    } cases[] = {
        {"", false, true, false},      {"15", true, true, false},
        {"1.", false, false, false},   {"1.5", true, false, false},
        {"²½", true, false, false},    {"-15", false, false, false},
        {"aGV5", false, false, true},  {"aGV5a", false, false, false},
        {"aGV*", false, false, false}, {"1234", true, true, true},
        {"a=bc", false, false, false}, {"image/png,aGV5", false, false, true},
    };
    for (const auto& c : cases) {
        EXPECT_EQ(GameTool::IsNumeric(c.text), c.isNumeric) << c.text;
        EXPECT_EQ(GameTool::IsNumberInt(c.text), c.isInteger) << c.text;
        EXPECT_EQ(GameTool::IsBase64(c.text), c.isBase64) << c.text;
    }
    std::string bytes;
    EXPECT_TRUE(GameTool::IsBase64("image/png,aGV5", &bytes));
    EXPECT_EQ(bytes, "hey");
}

TEST_F(TextToolsTest, TakesTextsApart) {
    EXPECT_EQ(GameTool::Uid("kv_12_34"), "34");
    EXPECT_EQ(GameTool::Uid("34"), "34");
    EXPECT_EQ(GameTool::SubString("门(Clone)"), "门");
    EXPECT_THROW(GameTool::SubString("short"), Error);
    EXPECT_EQ(GameTool::byteStringTobyte("[1,2,255]"), (std::vector<std::uint8_t>{1, 2, 255}));
    // A value over 255 ends the reading: the result keeps its three places, but 300 and the 3
    // behind it are left 0.
    ExpectError("300");
    EXPECT_EQ(GameTool::byteStringTobyte("[1,300,3]"), (std::vector<std::uint8_t>{1, 0, 0}));

    TemporaryFolder folder;
    engine::Files::Write(folder / "abc", "abc").value();
    EXPECT_EQ(GameTool::md5file(folder / "abc"), "900150983cd24fb0d6963f7d28e17f72|0");
    EXPECT_THROW(GameTool::md5file(folder / "missing"), Error);
}

TEST_F(TextToolsTest, EmojiTagsBecomeEmoji) {
    const char* cases[][2] = {
        {"hi [e]1f600[/e]!", "hi 😀!"}, {"[e]1f1e8-1f1f3[/e][e]2600[/e]", "🇨🇳☀"},
        {"[e]1f600", "[e]1f600"},       {"[e]1f600[e]1f600[/e]", "[e]1f600😀"},
        {"[/e] [x]", "[/e] [x]"},
    };
    for (const auto& [text, result] : cases)
        EXPECT_EQ(GameTool::GetEmoji(text), result);
    // Too few digits, a digit that isn't hexadecimal, half of a surrogate pair, and nothing at
    // all: the tag stays as it was.
    for (const char* wrong : {"[e]1f6[/e]", "[e]1f60x[/e]", "[e]d83d[/e]", "[e][/e]"}) {
        ExpectError("EmojiCode");
        EXPECT_EQ(GameTool::GetEmoji(wrong), wrong);
    }
}

TEST_F(TextToolsTest, CommentsLoseTheirEmoji) {
    EXPECT_EQ(GameTool::IsRegexEmoji("你好, Mia! ¥5 “好” \\ [a]"), "你好, Mia! ¥5 “好” \\ [a]");
    // Private and unassigned characters go as well.
    EXPECT_EQ(GameTool::IsRegexEmoji("a😀b✂c\uE000d\u0378e"), "abcde");
    // The sign ♂ stays when it stands alone, but goes as part of a joined emoji.
    EXPECT_EQ(GameTool::IsRegexEmoji("♂ 🏃‍♂️👩‍⚕️!"), "♂ !") << "whole ones";
}
