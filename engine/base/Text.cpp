/*
 * Decodes and encodes UTF-8 by hand and adds small string tools. NextCharacter is the one decoder:
 * the functions that count in, cut by or convert to UTF-16 and UTF-32 loop over it, so they agree
 * on what one character is, damaged bytes included. AppendCharacter is its counterpart, which
 * FromUtf16 uses. Replace is built from Split and Join.
 */
#include "engine/base/Text.h"

#include <algorithm>

namespace engine {

// The caller must keep position below text.size(), since the first byte is read unchecked.
char32_t NextCharacter(std::string_view text, std::size_t& position) {
    constexpr char32_t damaged = 0xFFFD;
    auto byte = [&](std::size_t i) { return static_cast<unsigned char>(text[i]); };
    unsigned char first = byte(position++);
    if (first < 0x80)
        return first;
    int more = first >= 0xF0 ? 3 : first >= 0xE0 ? 2 : 1;
    // 0x80 to 0xBF can't start a character, 0xC0 and 0xC1 would start overlong forms, and bytes
    // above 0xF4 lead beyond U+10FFFF.
    if (first < 0xC2 || first > 0xF4 || position + more > text.size())
        return damaged;
    // The mask keeps 5, 4 or 3 bits of the first byte. For C3 A9 that is 3, then 3 << 6 | 0x29
    // gives 0xE9.
    char32_t character = first & (0x3F >> more);
    for (int i = 0; i < more; ++i) {
        if ((byte(position + i) & 0xC0) != 0x80)
            return damaged;
        character = character << 6 | (byte(position + i) & 0x3F);
    }
    // Refuses forms longer than needed, such as E0 80 80 for 0, and halves of surrogate pairs.
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    if (character < least[more] || character > 0x10FFFF ||
        (character >= 0xD800 && character < 0xE000))
        return damaged;
    // Moves past the rest only now, so a damaged sequence costs one byte and reading resumes at
    // the next.
    position += more;
    return character;
}

void AppendCharacter(std::string& text, char32_t c) {
    if (c < 0x80) {
        text += char(c);
    } else if (c < 0x800) {
        text += char(0xC0 | c >> 6);
        text += char(0x80 | (c & 0x3F));
    } else if (c < 0x10000) {
        text += char(0xE0 | c >> 12);
        text += char(0x80 | (c >> 6 & 0x3F));
        text += char(0x80 | (c & 0x3F));
    } else {
        text += char(0xF0 | c >> 18);
        text += char(0x80 | (c >> 12 & 0x3F));
        text += char(0x80 | (c >> 6 & 0x3F));
        text += char(0x80 | (c & 0x3F));
    }
}

std::size_t LengthInUtf16(std::string_view text) {
    std::size_t length = 0;
    for (std::size_t position = 0; position < text.size();)
        length += NextCharacter(text, position) > 0xFFFF ? 2 : 1;
    return length;
}

std::string_view SubstringInUtf16(std::string_view text, std::size_t start, std::size_t count) {
    std::size_t unit = 0, position = 0, from = text.size();
    std::size_t end = count > std::string::npos - start ? std::string::npos : start + count;
    while (position < text.size()) {
        std::size_t here = position;
        std::size_t units = NextCharacter(text, position) > 0xFFFF ? 2 : 1;
        if (unit >= start && from == text.size())
            from = here;
        // A character that would cross the end is left out whole: with "a", an emoji and "b",
        // start 1 and count 1 give an empty text. A start inside the emoji begins at "b".
        if (unit + units > end)
            return text.substr(std::min(from, here), here - std::min(from, here));
        unit += units;
    }
    return text.substr(from);
}

std::u32string ToUtf32(std::string_view text) {
    std::u32string result;
    for (std::size_t position = 0; position < text.size();)
        result += NextCharacter(text, position);
    return result;
}

std::u16string ToUtf16(std::string_view text) {
    std::u16string result;
    for (std::size_t position = 0; position < text.size();) {
        char32_t c = NextCharacter(text, position);
        if (c > 0xFFFF) {
            // U+1F600 less 0x10000 is 0xF600: its upper bits 0x3D give 0xD83D, its lower ten 0x200
            // give 0xDE00.
            result += char16_t(0xD800 + ((c - 0x10000) >> 10));
            result += char16_t(0xDC00 + ((c - 0x10000) & 0x3FF));
        } else {
            result += char16_t(c);
        }
    }
    return result;
}

std::string FromUtf16(std::u16string_view text) {
    std::string result;
    for (std::size_t i = 0; i < text.size(); ++i) {
        char32_t c = text[i];
        bool high = c >= 0xD800 && c < 0xDC00;
        if (high && i + 1 < text.size() && text[i + 1] >= 0xDC00 && text[i + 1] < 0xE000)
            c = 0x10000 + ((c - 0xD800) << 10) + (text[++i] - 0xDC00);
        else if (c >= 0xD800 && c < 0xE000)
            c = 0xFFFD;
        AppendCharacter(result, c);
    }
    return result;
}

// There is one part more than separators found, so "a," split at "," gives "a" and "", and an
// empty text gives one empty part. An empty separator leaves the text whole.
std::vector<std::string> Split(std::string_view text, std::string_view separator) {
    std::vector<std::string> parts;
    std::size_t start = 0;
    while (!separator.empty()) {
        std::size_t end = text.find(separator, start);
        if (end == std::string_view::npos)
            break;
        parts.emplace_back(text.substr(start, end - start));
        start = end + separator.size();
    }
    parts.emplace_back(text.substr(start));
    return parts;
}

std::string Join(const std::vector<std::string>& parts, std::string_view separator) {
    std::string text;
    for (std::size_t i = 0; i < parts.size(); ++i) {
        if (i)
            text += separator;
        text += parts[i];
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    return Join(Split(text, what), with);
}

// The result views the caller's characters, so it must not outlive them.
std::string_view Trim(std::string_view text) {
    constexpr std::string_view blanks = " \t\r\n\v\f";
    std::size_t start = text.find_first_not_of(blanks);
    if (start == std::string_view::npos)
        return {};
    return text.substr(start, text.find_last_not_of(blanks) - start + 1);
}

std::string ToLower(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        c = c >= 'A' && c <= 'Z' ? char(c + 32) : c;
    return result;
}

std::string ToUpper(std::string_view text) {
    std::string result(text);
    for (char& c : result)
        c = c >= 'a' && c <= 'z' ? char(c - 32) : c;
    return result;
}

} // namespace engine
