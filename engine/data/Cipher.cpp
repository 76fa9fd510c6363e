/*
 * Encrypts and decrypts whole texts, with OpenSSL for DES and RSA and with its own code for XXTEA,
 * and makes random bytes, GUIDs and bytes from hexadecimal text. DES and XXTEA notice a wrong key
 * only by the padding or the length that they find after decrypting, so by chance one may pass.
 * Failures are returned as results, except that missing random numbers throw.
 */
#define OPENSSL_SUPPRESS_DEPRECATED // DES is deprecated, but peers still use it
#include "engine/data/Cipher.h"

#include "engine/data/Encode.h"

#include <openssl/bn.h>
#include <openssl/des.h>
#include <openssl/rand.h>
#include <openssl/rsa.h>

#include <cstdint>
#include <cstring>
#include <memory>
#include <vector>

namespace engine {

// -- DES ---------------------------------------------------------------------------------------------

static Result<std::string> Des(std::string_view bytes, std::string_view key, int direction) {
    if (key.size() != 8)
        return Failure("a DES key has 8 bytes");
    DES_cblock block, start;
    std::memcpy(block, key.data(), 8);
    // A copy of its own, because DES_ncbc_encrypt writes the last cipher block back into it.
    std::memcpy(start, key.data(), 8);
    DES_key_schedule schedule;
    // Unchecked: keys with wrong parity or known weak ones are taken as well.
    DES_set_key_unchecked(&block, &schedule);
    // OpenSSL writes whole blocks, so the callers must pass a multiple of 8 bytes, or it would
    // write past the end of this.
    std::string result(bytes.size(), '\0');
    DES_ncbc_encrypt(reinterpret_cast<const unsigned char*>(bytes.data()),
                     reinterpret_cast<unsigned char*>(result.data()), long(bytes.size()), &schedule,
                     &start, direction);
    return result;
}

Result<std::string> DesEncrypt(std::string_view bytes, std::string_view key) {
    // 5 bytes get three bytes of value 3; 8 bytes get a whole block of eights, so there is always
    // padding to take off.
    char padding = char(8 - bytes.size() % 8);
    return Des(std::string(bytes) + std::string(padding, padding), key, DES_ENCRYPT);
}

Result<std::string> DesDecrypt(std::string_view bytes, std::string_view key) {
    // An empty text would also leave no last byte to read the padding from.
    if (bytes.empty() || bytes.size() % 8 != 0)
        return Failure("the cipher text has no whole blocks");
    auto result = Des(bytes, key, DES_DECRYPT);
    if (!result)
        return result;
    std::size_t padding = static_cast<unsigned char>(result->back());
    if (padding < 1 || padding > 8 || !result->ends_with(std::string(padding, char(padding))))
        return Failure("the padding is wrong: another key?");
    result->resize(result->size() - padding);
    return result;
}

// -- RSA ---------------------------------------------------------------------------------------------

using RsaKey = std::unique_ptr<RSA, decltype(&RSA_free)>;

// Reads the Base64 number between two tags, high byte first. The caller owns the result, which is
// null when a tag is missing or its content can't be read.
static BIGNUM* NumberOf(std::string_view xml, const std::string& name) {
    std::size_t start = xml.find("<" + name + ">"), end = xml.find("</" + name + ">");
    if (start == std::string_view::npos || end == std::string_view::npos)
        return nullptr;
    start += name.size() + 2;
    auto bytes = FromBase64(xml.substr(start, end - start));
    if (!bytes || bytes->empty())
        return nullptr;
    return BN_bin2bn(reinterpret_cast<const unsigned char*>(bytes->data()), int(bytes->size()),
                     nullptr);
}

static RsaKey KeyFromXml(std::string_view xml) {
    RsaKey key(RSA_new(), &RSA_free);
    BIGNUM *n = NumberOf(xml, "Modulus"), *e = NumberOf(xml, "Exponent"), *d = NumberOf(xml, "D");
    // Fails when the modulus or the exponent is null. D may be null, as in a public key.
    if (!RSA_set0_key(key.get(), n, e, d)) { // takes them over only when it succeeds
        BN_free(n), BN_free(e), BN_free(d);
        return RsaKey(nullptr, &RSA_free);
    }
    if (BIGNUM* p = NumberOf(xml, "P"), *q = NumberOf(xml, "Q"); !RSA_set0_factors(key.get(), p, q))
        BN_free(p), BN_free(q); // it works without, only slower
    return key;
}

template <class F>
static Result<std::string> Rsa(F work, std::string_view bytes, std::string_view xml) {
    RsaKey key = KeyFromXml(xml);
    if (!key)
        return Failure("this is no RSA key");
    // As large as the modulus, the most that either direction writes. It is cut to the real size
    // below: 5 decrypted bytes leave 5 of 256.
    std::string result(RSA_size(key.get()), '\0');
    int size = work(int(bytes.size()), reinterpret_cast<const unsigned char*>(bytes.data()),
                    reinterpret_cast<unsigned char*>(result.data()), key.get(), RSA_PKCS1_PADDING);
    // The padding takes at least 11 bytes, so a key of 2048 bits encrypts at most 245.
    if (size < 0)
        return Failure("RSA failed: too long a text, or another key");
    result.resize(size);
    return result;
}

Result<std::string> RsaEncrypt(std::string_view bytes, std::string_view publicKey) {
    return Rsa(&RSA_public_encrypt, bytes, publicKey);
}
Result<std::string> RsaDecrypt(std::string_view bytes, std::string_view privateKey) {
    return Rsa(&RSA_private_decrypt, bytes, privateKey);
}

// -- XXTEA -------------------------------------------------------------------------------------------

using Words = std::vector<std::uint32_t>;
constexpr std::uint32_t Delta = 0x9E3779B9;

// Packs four bytes to a word, the low byte first: "abcde" becomes 0x64636261 and 0x65, then 5 if
// the length is wanted.
static Words ToWords(std::string_view bytes, bool withLength) {
    Words words((bytes.size() + 3) / 4);
    for (std::size_t i = 0; i < bytes.size(); ++i)
        words[i / 4] |= std::uint32_t(static_cast<unsigned char>(bytes[i])) << (i % 4 * 8);
    if (withLength)
        words.push_back(std::uint32_t(bytes.size()));
    return words;
}

// The length must be at most four times the number of words.
static std::string ToBytes(const Words& words, std::size_t length) {
    std::string bytes(length, '\0');
    for (std::size_t i = 0; i < length; ++i)
        bytes[i] = char(words[i / 4] >> (i % 4 * 8));
    return bytes;
}

static Words KeyWords(std::string_view key) {
    Words words = ToWords(key, false);
    // Shorter keys are filled up with zeros, longer ones cut to 16 bytes.
    words.resize(4);
    return words;
}

static std::uint32_t Mix(std::uint32_t sum, std::uint32_t y, std::uint32_t z, std::size_t place,
                         std::uint32_t e, const Words& key) {
    return (((z >> 5) ^ (y << 2)) + ((y >> 3) ^ (z << 4))) ^
           ((sum ^ y) + (key[(place & 3) ^ e] ^ z));
}

std::string XxteaEncrypt(std::string_view bytes, std::string_view keyBytes) {
    if (bytes.empty())
        return {};
    // The added length makes at least two words, which the rounds need.
    Words v = ToWords(bytes, true), key = KeyWords(keyBytes);
    std::size_t n = v.size() - 1;
    // The words form a ring: the last one is the left neighbour of the first.
    std::uint32_t z = v[n], sum = 0;
    // Short texts get more rounds: 32 for two words, 6 from 53 words on.
    for (std::size_t rounds = 6 + 52 / (n + 1); rounds > 0; --rounds) {
        sum += Delta;
        std::uint32_t e = sum >> 2 & 3;
        // Each word is mixed with its left neighbour as already changed, so decryption must go
        // from the last word to the first.
        for (std::size_t p = 0; p <= n; ++p)
            z = v[p] += Mix(sum, v[p == n ? 0 : p + 1], z, p, e, key);
    }
    return ToBytes(v, v.size() * 4);
}

Result<std::string> XxteaDecrypt(std::string_view bytes, std::string_view keyBytes) {
    if (bytes.empty())
        return std::string();
    Words v = ToWords(bytes, false), key = KeyWords(keyBytes);
    if (v.size() < 2)
        return Failure("the cipher text is too short");
    std::size_t n = v.size() - 1;
    // Starts from the sum at which encryption ended, wrapped to 32 bits, and reaches 0 after the
    // same number of rounds.
    std::uint32_t y = v[0], sum = std::uint32_t(6 + 52 / (n + 1)) * Delta;
    for (; sum != 0; sum -= Delta) {
        std::uint32_t e = sum >> 2 & 3;
        for (std::size_t p = n + 1; p-- > 0;)
            y = v[p] -= Mix(sum, y, v[p == 0 ? n : p - 1], p, e, key);
    }
    // The last word is the length and can't exceed the bytes before it. This also keeps ToBytes
    // from reading past the words.
    if (v[n] > n * 4)
        return Failure("the length is wrong: another key?");
    return ToBytes(v, v[n]);
}

std::string NewGuid() {
    std::string bytes = RandomBytes(16);
    bytes[6] = char((bytes[6] & 0x0f) | 0x40); // its kind: random
    bytes[8] = char((bytes[8] & 0x3f) | 0x80);
    std::string text = ToHex(bytes);
    // From the back, so that each dash leaves the places still to come where they are.
    for (int at : {20, 16, 12, 8})
        text.insert(std::size_t(at), "-");
    return text;
}

std::string RandomBytes(int count) {
    std::string bytes(count, '\0');
    if (RAND_bytes(reinterpret_cast<unsigned char*>(bytes.data()), count) != 1)
        throw Error("the system has no random numbers");
    return bytes;
}

Result<std::string> FromHex(std::string_view text) {
    std::string bytes;
    // A last character without a partner isn't looked at, not even to see whether it is a digit.
    for (std::size_t i = 0; i + 1 < text.size(); i += 2) {
        int byte = 0;
        for (char c : text.substr(i, 2)) {
            int digit = c >= '0' && c <= '9'   ? c - '0'
                        : c >= 'a' && c <= 'f' ? c - 'a' + 10
                        : c >= 'A' && c <= 'F' ? c - 'A' + 10
                                               : -1;
            if (digit < 0)
                return Failure("no hexadecimal digit: " + std::string(1, c));
            // "4f" gives 4 * 16 + 15 = 79.
            byte = byte * 16 + digit;
        }
        bytes += char(byte);
    }
    return bytes;
}

} // namespace engine
