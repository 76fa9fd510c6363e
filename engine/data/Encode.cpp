/*
 * Turns bytes into text forms and back, and digests bytes through OpenSSL. The functions share no
 * state and need no order. They treat trouble differently: FromBase64 returns a Failure, UrlDecode
 * keeps what it can't decode, and Md5 and Sha1 throw through Digest.
 */
#include "engine/data/Encode.h"

#include <openssl/evp.h>

#include <cctype>
#include <charconv>

namespace engine {

std::string ToBase64(std::string_view bytes) {
    std::string text((bytes.size() + 2) / 3 * 4 + 1, '\0'); // with the zero that OpenSSL adds
    int length = EVP_EncodeBlock(reinterpret_cast<unsigned char*>(text.data()),
                                 reinterpret_cast<const unsigned char*>(bytes.data()),
                                 static_cast<int>(bytes.size()));
    // The returned length leaves out the closing zero: 4 bytes get room for 9 characters and end
    // as 8.
    text.resize(length);
    return text;
}

Result<std::string> FromBase64(std::string_view text) {
    std::string clean;
    for (char c : text)
        if (!std::isspace(static_cast<unsigned char>(c)))
            clean += c;
    // Everything from the first = counts as padding, so an = in the middle gives a count or an
    // ending that the check below refuses.
    std::size_t padding = clean.size() - std::min(clean.find('='), clean.size());
    std::string bytes(clean.size() / 4 * 3, '\0');
    if (clean.size() % 4 != 0 || padding > 2 || !clean.ends_with(std::string_view("==", padding)) ||
        EVP_DecodeBlock(reinterpret_cast<unsigned char*>(bytes.data()),
                        reinterpret_cast<const unsigned char*>(clean.data()),
                        static_cast<int>(clean.size())) < 0)
        return Failure("no valid Base64 text");
    // EVP_DecodeBlock writes 3 bytes for each 4 characters, padding included: QQ== gives A and two
    // zero bytes, which are cut here.
    bytes.resize(bytes.size() - padding);
    return bytes;
}

std::string UrlEncode(std::string_view text) {
    auto isPlain = [](unsigned char c) {
        return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') ||
               c == '-' || c == '.' || c == '_' || c == '~';
    };
    std::string result;
    result.reserve(text.size());
    // Unsigned, so that c >> 4 stays within 0 to 15 for bytes above 127 too.
    for (unsigned char c : text)
        if (isPlain(c))
            result += char(c);
        else
            ((result += '%') += "0123456789ABCDEF"[c >> 4]) += "0123456789ABCDEF"[c & 15];
    return result;
}

std::string UrlDecode(std::string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        unsigned char byte = 0;
        const char* digits = text.data() + i + 1;
        // Both characters must be hex digits: in %4G from_chars stops after the 4, so the % stays.
        // %2B becomes a + that is not turned into a blank.
        if (text[i] == '%' && i + 2 < text.size() &&
            std::from_chars(digits, digits + 2, byte, 16).ptr == digits + 2) {
            result += char(byte);
            i += 2;
        } else {
            result += text[i] == '+' ? ' ' : text[i];
        }
    }
    return result;
}

std::string ToHex(std::string_view bytes) {
    std::string text;
    for (unsigned char byte : bytes)
        (text += "0123456789abcdef"[byte >> 4]) += "0123456789abcdef"[byte & 15];
    return text;
}

static std::string Digest(std::string_view bytes, const EVP_MD* kind) {
    unsigned char digest[EVP_MAX_MD_SIZE];
    unsigned length = 0;
    if (!EVP_Digest(bytes.data(), bytes.size(), digest, &length, kind, nullptr))
        throw Error("a digest is not available");
    return std::string(reinterpret_cast<char*>(digest), length);
}
std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha1(std::string_view bytes) { return Digest(bytes, EVP_sha1()); }

} // namespace engine
