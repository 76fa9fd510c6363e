/*
 * Checks Base64, MD5 and URL escapes in both directions where there are two, including malformed
 * input.
 */
#include "engine/data/Encode.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(EncodeTest, Base64AndDigests) {
    // The length is given for the last bytes because a zero among them would end a plain literal.
    for (auto [bytes, text] : std::initializer_list<std::pair<std::string, const char*>>{
             {"", ""}, {"f", "Zg=="}, {"fo", "Zm8="}, {"foo", "Zm9v"}, {{"\0\xff", 2}, "AP8="}}) {
        EXPECT_EQ(ToBase64(bytes), text);
        EXPECT_EQ(FromBase64(text), bytes);
    }
    EXPECT_EQ(FromBase64("Zm9v\r\n Zm9v\n"), "foofoo");
    for (const char* text : {"Zg=", "Z===", "Zg=a", "Z!==", "Zg==Zg=="})
        EXPECT_FALSE(FromBase64(text)) << text;
    EXPECT_EQ(ToHex(Md5("abc")), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(EncodeTest, UrlEscapes) {
    EXPECT_EQ(UrlEncode("a-Z 1&\u4f60"), "a-Z%201%26%E4%BD%A0");
    // A plus becomes a space, and an escape that is cut off or has no hex digits stays as it
    // stands.
    EXPECT_EQ(UrlDecode("a%20b+c%E4%BD%A0%2"), "a b c\u4f60%2");
    EXPECT_EQ(UrlDecode("100%, %zz%41"), "100%, %zzA");
}
