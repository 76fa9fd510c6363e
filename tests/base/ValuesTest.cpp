/*
 * Pins down how numbers become text and text becomes numbers, how UTF-8 strings are measured and
 * cut in UTF-16 units, and how Map keeps its order and its entries' addresses. The cases are
 * independent of each other and need no fixture.
 */
#include "engine/base/Map.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(NumbersTest, WritesAsPeersDo) {
    // Floats get seven significant digits and doubles fifteen. 1234567 just fits, while 16777216
    // has eight digits and turns into 1.677722E+07.
    const std::pair<std::string, std::string> cases[] = {
        {ToText(1 / 3.0f), "0.3333333"},
        {ToText(0.1f), "0.1"},
        {ToText(16777216.0f), "1.677722E+07"},
        {ToText(1234567.0f), "1234567"},
        {ToText(1e-5f), "1E-05"},
        {ToText(-0.5f), "-0.5"},
        {ToText(100.0f), "100"},
        {ToText(1 / 3.0), "0.333333333333333"},
        {ToText(true), "True"},
        {ToText(-7), "-7"},
        {ToText(18446744073709551615ull), "18446744073709551615"},
        {ToFixed(3.14159, 2), "3.14"},
        {ToFixed(2, 3), "2.000"},
        {Format("{1} of {0}, {{0}}, {2}", 10, 3.5f), "3.5 of 10, {0}, {2}"}};
    for (const auto& [written, expected] : cases)
        EXPECT_EQ(written, expected);
}

TEST(NumbersTest, ReadsWhatPeersSend) {
    // The fraction is cut off, not rounded. Text with anything else after the number gives the
    // fallback, as does empty text.
    EXPECT_EQ(ToInt("12.7"), 12);
    EXPECT_EQ(ToInt(" 12 "), 12);
    EXPECT_EQ(ToInt("12px", 5), 5);
    EXPECT_EQ(ToInt("", 5), 5);
    EXPECT_EQ(ToFloat("1E-05"), 1e-5f);
    // Infinity, nan and values too big for a float yield the fallback, so no endless number gets
    // in.
    for (const char* endless : {"inf", "-Infinity", "nan", "1e99"})
        EXPECT_EQ(ToFloat(endless, 2), 2) << endless;
    EXPECT_EQ(ToLong("5000000000"), 5000000000);
    EXPECT_TRUE(ToBool("True"));
    EXPECT_TRUE(ToBool("TRUE")); // as spreadsheets write it
    EXPECT_FALSE(ToBool("yes"));
    EXPECT_EQ(ParseInteger("12.7"), std::nullopt);
    EXPECT_EQ(ParseNumber("1,5"), std::nullopt);
}

TEST(TextTest, CountsInUtf16) {
    // In UTF-16 the emoji takes two units and the others one each: 1 + 1 + 1 + 2 + 1 = 6.
    std::string text = "a\xC3\xA9\xE4\xBD\xA0\xF0\x9F\x98\x80z"; // 1, 2, 3 and 4 bytes
    EXPECT_EQ(LengthInUtf16(text), 6u);
    EXPECT_EQ(SubstringInUtf16(text, 1, 2), "\xC3\xA9\xE4\xBD\xA0");
    // Unit 3 is the first half of the emoji's surrogate pair.
    EXPECT_EQ(SubstringInUtf16(text, 3, 1).find("\xF0\x9F"), std::string::npos) << "no half emoji";
    EXPECT_EQ(FromUtf16(ToUtf16(text)), text);
    EXPECT_EQ(ToUtf32("a\xFFz"), U"a\uFFFDz");

    EXPECT_FALSE(Text().IsSet());
    EXPECT_TRUE(Text("").IsSet());
    EXPECT_EQ(Text(), "");
}

TEST(MapTest, KeepsTheOrderAndItsPlaces) {
    Map<std::string, int> map{{"one", 1}, {"two", 2}, {"three", 3}, {"four", 4}};
    // This reference has to survive the erasing and inserting below; its address is compared
    // afterwards.
    int& four = map["four"];
    map["one"] = 10; // keeps its place
    std::string walked;
    for (auto& [key, value] : map) {
        walked += key + " ";
        if (key == "one")
            map.erase("two"); // an entry that comes later
        if (key == "three")
            map["five"] = 5;
    }
    EXPECT_EQ(walked, "one three four five ");
    // The values are now 10, 3, 4 and 5, so "one" and "five" go, and "three" and "four" stay.
    for (auto item = map.begin(); item != map.end();)
        item = item->second > 4 ? map.erase(item) : std::next(item);
    EXPECT_EQ(&four, map.Get("four"));
    EXPECT_EQ(map.size(), 2u);
    EXPECT_EQ(map.Get("five"), nullptr);
    EXPECT_THROW(map.at("five"), Error);

    auto copy = map;
    copy["four"] = 0;
    EXPECT_EQ(four, 4);
    EXPECT_FALSE(copy == map);
}

TEST(MapTest, MovesWithAllItHolds) {
    Map<int, int> from;
    for (int i = 0; i < 1000; ++i)
        from[i * 4096] = i;
    // Key 8192 belongs to i = 2. Moving the map must hand over the entry itself, so the pointer
    // stays good.
    const int* place = from.Get(8192);
    Map<int, int> to = std::move(from);
    EXPECT_EQ(to.Get(8192), place);
    EXPECT_EQ(std::prev(to.end())->second, 999);

    from[5] = 6; // what was moved away is an empty map again
    EXPECT_EQ(from.size(), 1u);
    from.swap(to);
    EXPECT_EQ(std::next(from.begin(), 999)->second, 999);
    EXPECT_EQ(to.begin()->second, 6);
    EXPECT_EQ(std::next(to.begin()), to.end());
}
