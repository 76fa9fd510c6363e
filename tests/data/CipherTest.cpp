/*
 * Checks DES, XXTEA and RSA in three ways: against fixed results, by decrypting what was just
 * encrypted, and with keys or data that must be refused. Failures come back as empty results or
 * errors and not as exceptions.
 */
#include "engine/data/Cipher.h"
#include "engine/data/Encode.h"

#include <gtest/gtest.h>

using namespace engine;

// What other programs make of the same texts and keys.
TEST(Cipher, AgreesWithOthers) {
    EXPECT_EQ(ToHex(*DesEncrypt("世界 hello", "12345678")), "ec63c8942caf6f106ed8a21b88674748");
    // Five bytes of text fill two words of four bytes, and the 12 bytes of the result hold one
    // word more. The key is longer than the 16 bytes that XXTEA uses.
    EXPECT_EQ(ToHex(XxteaEncrypt("hello", "0123456789abcdefXYZ")), "44b08d5d74d5d9c96a2daedd");
}

TEST(Cipher, GivesBackWhatWentIn) {
    // The lengths lie around the edges of words and blocks; "eight by" fills a DES block exactly.
    for (std::string text : {"a", "ab", "abc", "eight by", "a longer text, 世界"}) {
        EXPECT_EQ(DesDecrypt(*DesEncrypt(text, "12345678"), "12345678"), text);
        EXPECT_EQ(XxteaDecrypt(XxteaEncrypt(text, "key"), "key"), text);
    }
    EXPECT_EQ(XxteaDecrypt(XxteaEncrypt("", "key"), "key"), "");
}

TEST(Cipher, RefusesWhatIsNotItsOwn) {
    EXPECT_FALSE(DesEncrypt("text", "short"));
    // Seven bytes are no whole number of DES blocks.
    EXPECT_FALSE(DesDecrypt("seven b", "12345678"));
    EXPECT_FALSE(DesDecrypt(*DesEncrypt("text", "12345678"), "87654321"));
    EXPECT_FALSE(XxteaDecrypt(XxteaEncrypt("hello", "key"), "another key"));
    EXPECT_FALSE(RsaEncrypt("text", "<RSAKeyValue></RSAKeyValue>"));
}

TEST(Cipher, ReadsRsaKeysInXml) {
    const std::string key = // made for this test
        "<RSAKeyValue><Modulus>vJpoB0MWDO72pdcWbuqu+0t920+/u3i854cu4Oq788VmxieuzeO6RTktUDxzKL"
        "ruI+yaAplKucHTVPysgPjkqw==</Modulus><Exponent>AQAB</Exponent>"
        "<P>8Al5wePYMiF1rMwIuVnVaMpIPFafybdEjCYFljUfJU0=</P><Q>ySVKuCz3oAOyNIsMwlT7mRrSNxErya"
        "ZcKqBmoY8mVdc=</Q><D>buTC4fI6FuSytZQgJptqw2sB11+utoYpXGEJ2UlrtcqKWQcFzV7VD3XcG+UjgdV"
        "fCRj7he4LL+pwJgsd+I3tMQ==</D></RSAKeyValue>";
    auto secret = RsaEncrypt("your code: 1234", key);
    ASSERT_TRUE(secret) << secret.error();
    EXPECT_EQ(RsaDecrypt(*secret, key), "your code: 1234");
    // RSA can't encrypt a text longer than its modulus in one piece.
    EXPECT_FALSE(RsaEncrypt(std::string(200, 'x'), key));
}
