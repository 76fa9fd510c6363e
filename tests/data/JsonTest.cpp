/*
 * Checks that Json reads loosely typed replies, writes numbers in fixed forms and keeps a document
 * the same through writing and parsing. Reading a value never needs a check first: what is missing
 * is null, and null gives the caller's default. Text that is no JSON gives an error instead.
 */
#include "engine/data/Json.h"

#include <gtest/gtest.h>

#include <limits>

using engine::Json;

static Json Parsed(std::string_view text) {
    auto json = Json::Parse(text);
    EXPECT_TRUE(json) << text << ": " << json.error();
    // A failed parse is recorded above and goes on as null, so the test can still run to its end.
    return json.value_or(Json());
}

TEST(JsonTest, ReadsWhatPeersMeant) {
    Json reply = Parsed(R"({"code":"0","people":"12","share":"0.5","open":1,"vip":"True",
                            "size":12.7,"big":5000000000,"name":null,"list":[3,{"a":"b"}]})");
    EXPECT_EQ(reply["code"].AsInt(7), 0);
    EXPECT_EQ(reply["people"].AsInt(), 12);
    EXPECT_EQ(reply["share"].AsFloat(), 0.5f);
    EXPECT_TRUE(reply["open"].AsBool());
    EXPECT_TRUE(reply["vip"].AsBool());
    EXPECT_EQ(reply["open"].AsText(), "1");
    // Fractions are cut off, and a number too large for an int stops at the largest one, while
    // AsLong still has all of it.
    EXPECT_EQ(reply["size"].AsInt(), 12);
    EXPECT_EQ(reply["big"].AsInt(), std::numeric_limits<int>::max());
    EXPECT_EQ(reply["big"].AsLong(), 5000000000);
    EXPECT_EQ(reply["list"].AsText(), R"([3,{"a":"b"}])");

    EXPECT_TRUE(reply.Has("name"));
    EXPECT_FALSE(reply.Has("nickname"));
    EXPECT_TRUE(reply["name"].IsNull());
    EXPECT_EQ(reply["name"].AsText("nobody"), "nobody");
    // Each step through something missing gives null again, so the chain needs no checks and ends
    // in the default.
    EXPECT_EQ(reply["nickname"]["first"][3].AsInt(-1), -1);
    EXPECT_EQ(reply["list"][1]["a"].AsText(), "b");
    EXPECT_TRUE(reply["list"][-1].IsNull());
}

TEST(JsonTest, WritesNumbersAsPeersDo) {
    struct Case {
        Json value;
        const char* text;
    };
    // A float is written with up to 7 digits and a double with up to 15, so 16777216 becomes
    // 1.677722E+07. JSON has no form for NaN and infinity, so they become 0.
    for (const auto& [value, text] : std::initializer_list<Case>{
             {1.0f / 3, "0.3333333"},
             {0.1f, "0.1"},
             {16777216.0f, "1.677722E+07"},
             {1.0 / 3, "0.333333333333333"},
             {90.0f, "90"},
             {-7, "-7"},
             {18446744073709551615u, "18446744073709551615"},
             {true, "true"},
             {std::numeric_limits<float>::quiet_NaN(), "0"},
             {std::numeric_limits<double>::infinity(), "0"},
         }) {
        EXPECT_EQ(value.Write(), text);
        EXPECT_TRUE(Json::Parse(text)) << text;
    }
    // Only the text is shortened; the value keeps its full precision.
    EXPECT_EQ(Json(1.0f / 3).AsFloat(), 1.0f / 3);
    EXPECT_EQ(Json(1.0f / 3).AsText(), "0.3333333");
    EXPECT_EQ(Parsed("0.30000001").AsDouble(), 0.30000001);
    EXPECT_EQ(Parsed("1234567890.1234567").AsDouble(), 1234567890.1234567);
}

TEST(JsonTest, ADocumentSurvivesTheWay) {
    Json document = Json::Object({{"z", 1}, {"a", Json::Array({1.5f, "x\"\\\n\x01", nullptr})}});
    // Setting a key that exists replaces its value but keeps its place, so z still comes first.
    document.Set("name", "\u4f60\u597d").Set("z", "first still");
    document.Set("empty", Json::Object()).Set("unset", engine::Text());

    std::string text = document.Write();
    EXPECT_EQ(text, "{\"z\":\"first still\",\"a\":[1.5,\"x\\\"\\\\\\n\\u0001\",null],"
                    "\"name\":\"\u4f60\u597d\",\"empty\":{},\"unset\":null}");
    EXPECT_EQ(Parsed(text), document);
    EXPECT_EQ(Parsed(document.Write(Json::Style::Pretty)), document);
    EXPECT_NE(Parsed("{}"), document);

    std::string keys;
    for (auto [key, value] : document.Members())
        keys += std::string(key) + " ";
    EXPECT_EQ(keys, "z a name empty unset ");

    // The right side belongs to the document that the assignment replaces, so its three items must
    // not vanish with the old value.
    document = Json(document["a"]); // a part of itself
    EXPECT_EQ(document.Size(), 3u);
    EXPECT_THROW(document.Set("key", 1), engine::Error);
}

TEST(JsonTest, HalfAnEmojiCostsNoReply) {
    // Half of a surrogate pair becomes U+FFFD and a whole pair one emoji. After an escaped
    // backslash, "ud83d" is plain text.
    EXPECT_EQ(Parsed(R"(["a\ud83d","\ud83d\ude00","\\ud83d"])"),
              Json::Array({"a\uFFFD", "\U0001F600", "\\ud83d"}));
    // The two bytes left of a four-byte character are replaced one by one.
    EXPECT_EQ(Json("a\xF0\x9F").Write(), "\"a\uFFFD\uFFFD\"");
}

TEST(JsonTest, RefusesWhatIsNoJson) {
    EXPECT_EQ(Json::Parse("{\"a\": 1,\n \"b\" 2}").error().substr(0, 32),
              "no valid JSON at line 2, column ");
    for (const char* text : {"", "  ", "[1,2", "{} x", "{'a':1}", "<html>", "[1,]", "nul"})
        EXPECT_FALSE(Json::Parse(text)) << text;
    // Nesting this deep has to end in an error before the parser runs out of stack.
    EXPECT_FALSE(Json::Parse(std::string(100000, '[')));
}
