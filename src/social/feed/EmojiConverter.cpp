/*
 * Rewrites emoji and other characters above U+FFFF as escapes, turns long escapes back into
 * characters, or puts question marks in their place. The functions share no state and work in one
 * pass. UnicodeToEmoji relies on DigitsOfEscape to tell an escape from plain text.
 */
#include "social/feed/EmojiConverter.h"

#include "engine/base/Text.h"

#include <charconv>
#include <unicode/uchar.h>

std::string EmojiConverter::ConvertToUnicode(const std::string& input) {
    std::string result;
    for (char32_t c : engine::ToUtf32(input)) {
        if (c <= 0xFFFF) {
            engine::AppendCharacter(result, c);
            continue;
        }
        char escapes[13];
        // U+1F600 less 0x10000 is 0xF600: its upper ten bits, 0x3D, give D83D and its lower ten,
        // 0x200, give DE00. Two escapes of six characters and the closing zero fill all 13 bytes.
        std::snprintf(escapes, sizeof escapes, "\\u%04X\\u%04X",
                      0xD800 + unsigned((c - 0x10000) >> 10),
                      0xDC00 + unsigned((c - 0x10000) & 0x3FF));
        result += escapes;
    }
    return result;
}

// How many digits the escape has that stands there; 0: there is none.
static std::size_t DigitsOfEscape(std::string_view text) {
    std::size_t digits = text.starts_with("\\U") ? 8 : text.starts_with("\\u") ? 4 : 0;
    auto isDigit = [](char c) { return std::isxdigit(static_cast<unsigned char>(c)); };
    return text.size() >= digits + 2 &&
                   std::ranges::all_of(text.substr(2 * (digits > 0), digits), isDigit)
               ? digits
               : 0;
}

std::string EmojiConverter::UnicodeToEmoji(const std::string& unicodeStr) {
    std::string result;
    for (std::string_view rest = unicodeStr; !rest.empty();) {
        std::size_t digits = DigitsOfEscape(rest);
        if (digits == 0) {
            result += rest.front();
            rest.remove_prefix(1);
            continue;
        }
        unsigned long c = 0;
        std::from_chars(rest.data() + 2, rest.data() + 2 + digits, c, 16);
        if (c > 0xFFFF && c <= 0x10FFFF)
            engine::AppendCharacter(result, char32_t(c));
        rest.remove_prefix(2 + digits);
    }
    return result;
}

std::string EmojiConverter::FilterEmoji(const std::string& snick) {
    std::string result;
    for (char32_t c : engine::ToUtf32(snick)) {
        if (c > 0xFFFF)
            result += "??";
        else if (u_charType(UChar32(c)) == U_PRIVATE_USE_CHAR)
            result += '?';
        else
            engine::AppendCharacter(result, c);
    }
    return result;
}
