/*
 * Checks how numbers, durations and dates become short texts, how stored texts are read back, and
 * some geometry of planes. Most tests are tables of input and expected text, with the limits and
 * the damaged input beside the usual cases. Nonsense never raises an error here: it gives a fixed
 * value such as 0, false or white.
 */
#include "tests/World.h"
#include "util/ConstantUtils.h"

using Utils = ConstantUtils;

TEST(TextHelpersTest, LargeNumbersAreShort) {
    // The unit is chosen before rounding, so 999,999 stays in thousands and becomes 1000.0K.
    // Halves go up, 1250 to 1.3K, and negative numbers are not shortened.
    const std::pair<long long, const char*> cases[] = {
        {-5000, "-5000"}, {999, "999"},         {1000, "1.0K"},      {1250, "1.3K"},
        {1500, "1.5K"},   {999'999, "1000.0K"}, {1'000'000, "1.0M"}, {2'345'678, "2.3M"},
    };
    for (auto [number, text] : cases)
        EXPECT_EQ(Utils::SetLargeNumber(number), text);
}

TEST(TextHelpersTest, DurationsBeginWithTheLargestUnitThatCounts) {
    // Rounding comes before the split into units: 59.9999 becomes 60 and shows as 01:00, not as
    // 00:60. Huge values are capped at 10^12 seconds, which are 11574074 days and 6400 seconds, or
    // 1:46:40. Negative ones count as 0.
    const std::pair<double, const char*> cases[] = {
        {-3, "00:00"},      {0, "00:00"},          {65, "01:05"},      {59.9999, "01:00"},
        {3600, "01:00:00"}, {90061, "1:01:01:01"}, {86405, "1:00:05"}, {1e300, "11574074:01:46:40"},
    };
    for (auto [seconds, text] : cases)
        EXPECT_EQ(Utils::ParseTimeSeconds(seconds), text);
}

TEST(TextHelpersTest, TimeStampsComeInSecondsOrMilliseconds) {
    using namespace std::chrono;
    // The stamp below is 04:00 in UTC, so TransTime adds eight hours, whatever zone the device is
    // in.
    DateTime noon = local_days(2024y / 3 / 5) + 12h;
    EXPECT_EQ(Utils::TransTime(1'709'611'200), noon);
    // Thirteen digits are read as milliseconds, while twelve still count as seconds.
    EXPECT_EQ(Utils::TransTime(1'709'611'200'000), noon);
    EXPECT_EQ(Utils::TransTime(100'000'000'000), DateTime(8h + 100'000'000'000s)); // 12 digits
    // The largest possible stamp must not overflow into a date in the past.
    EXPECT_GT(Utils::TransTime(~0ull), noon);                                      // damaged
}

TEST(TextHelpersTest, AgesAreToldInOneUnitRoundedDown) {
    using namespace std::chrono;
    // Read once for all the cases. The ages lie on or above the start of their unit, so the moment
    // that passes before TimeShort reads the clock can't change the text.
    auto now = duration_cast<seconds>(system_clock::now().time_since_epoch());
    // Days go on until a full year, as there are no weeks or months. A time in the future counts
    // as just now.
    const std::pair<seconds, const char*> cases[] = {
        {-90s, "0 s ago"},         {3min + 10s, "3 min ago"},     {2h + 59min, "2 h ago"},
        {2 * 24h + 5h, "2 d ago"}, {300 * 24h + 1h, "300 d ago"}, {366 * 24h, "1 y ago"},
        {800 * 24h, "2 y ago"},
    };
    for (auto [ago, text] : cases)
        EXPECT_EQ(Utils::TimeShort(Utils::TransTime((now - ago).count())), text);
}

TEST(TextHelpersTest, StoredValuesAreReadBackAndNonsenseIsNothing) {
    Colour colour{1, 0.5f, 1.0f / 3, 0};
    // A third is written with seven digits, so reading it back is only nearly exact, hence the
    // tolerance below.
    EXPECT_EQ(Utils::ColorToString(colour), "1,0.5,0.3333333,0");
    Colour back = Utils::StringToColor(Utils::ColorToString(colour));
    EXPECT_NEAR(back.b, colour.b, 1e-6);
    EXPECT_EQ(back.WithAlpha(1).g, 0.5f);
    // Exactly four numbers are needed. With one too few, one too many or a word among them, the
    // whole colour is white, not just the damaged part.
    for (const char* other : {"", "1,0,0", "1,0,0,0,0", "1,0,red,1"})
        EXPECT_EQ(Utils::StringToColor(other), Colour::White) << other;

    EXPECT_EQ(Utils::StringToInt(" 12 "), 12);
    EXPECT_EQ(Utils::StringToFloat("-1.5e2"), -150);
    // A fraction is not cut to 12, and a number too large for an int is not clamped. Both give 0,
    // like any other text that is no integer.
    for (const char* other : {"", "12.7", "twelve", "99999999999"})
        EXPECT_EQ(Utils::StringToInt(other), 0) << other;
    // StringToBool knows the word in any case, but no digits. StringIntToBool reads a number, so
    // "01" is true and the word is not.
    EXPECT_TRUE(Utils::StringToBool("TRUE"));
    EXPECT_FALSE(Utils::StringToBool("1"));
    EXPECT_TRUE(Utils::StringIntToBool("01"));
    EXPECT_FALSE(Utils::StringIntToBool("true"));
}

TEST(TextHelpersTest, AWebAddressIsAllOfATextAndHasADomain) {
    // The domain needs a dot with something on both sides, and the scheme must be in small
    // letters. Ports and fragments are refused, while blanks in the path and letters of other
    // scripts are accepted.
    const std::pair<const char*, bool> cases[] = {
        {"http://a.b", true},
        {"https://www.some-where.com/a b/c.png?id=1&x=%20", true},
        {"https://例子.中国/房间", true},
        {"http://localhost", false},
        {"http://a..b", false},
        {"http://a.b:80/", false},
        {"HTTP://a.b", false},
        {"ftp://a.b", false},
        {"see http://a.b", false},
        {"http://a.b/#top", false},
        {"", false},
    };
    for (auto [text, is] : cases)
        EXPECT_EQ(Utils::IsDomain(text), is) << text;
}

TEST(TextHelpersTest, LinesMeetPlanesUnlessTheyRunBesideThem) {
    // The plane comes first, as normal and point, then the line as direction and point. From (5,
    // 5, 0) one step of (0, -3, 3) reaches height 2 at (5, 2, 3).
    auto point = Utils::CalPlaneLineIntersectPoint({0, 1, 0}, {0, 2, 0}, {0, -3, 3}, {5, 5, 0});
    EXPECT_EQ(point, (Vector3{5, 2, 3}));
    // Here the line comes first, as point and direction, and then the plane. The direction is at
    // right angles to the normal, so there is no single point to give and the result is empty.
    EXPECT_FALSE(Utils::GetIntersectWithLineAndPlane({5, 5, 0}, {1, 0, 0}, {0, 1, 0}, {0, 2, 0}));
    Vector3 rounded = Utils::DisposePrecision({0.125f, 0.375f, -2.346f}, 2); // ties to even
    EXPECT_EQ(rounded, (Vector3{0.12f, 0.38f, -2.35f}));
}
