#include "engine/data/Encode.h"
#include "engine/files/Files.h"
#include "util/GameTool.h"

#include <charconv>
#include <unicode/uchar.h>

// -- Short texts ---------------------------------------------------------------------------------------

std::string GameTool::InterceptionLength(const std::string& str, int length) {
    if (int(engine::LengthInUtf16(str)) <= length)
        return str;
    float width = 0;
    for (std::size_t at = 0; at < str.size();) {
        std::size_t start = at;
        char32_t c = engine::NextCharacter(str, at);
        bool isNarrow = c < 128 && c != '@' && c != '%';
        width += isNarrow ? 0.5f : c > 0xFFFF ? 2 : 1;
        if (width > length - 0.5f)
            return str.substr(0, start) + "...";
    }
    return str + "...";
}

static std::string WithComma(std::string digits) {
    if (digits.size() > 3)
        digits.insert(digits.size() - 3, ",");
    return digits;
}

std::string GameTool::Numdispose(const std::string& num) {
    constexpr const char* suffixes[] = {"K", "M", "B", "T", "aa", "ab", "ac", "ad"};
    if (num.size() < 7)
        return WithComma(num);
    std::size_t suffix = (num.size() - 6) / 3, shown = (num.size() - 6) % 3 + 3;
    if (suffix >= std::size(suffixes))
        throw Error("too large a number to be shown: " + num);
    int head = engine::ToInt(num.substr(0, shown)) + (num[shown] > '4');
    return WithComma(ToText(head)) + suffixes[suffix];
}

std::string GameTool::NumToD(float num) {
    if (num >= 1'000'000)
        return ToText(num);
    if (num >= 1000)
        return ToText(std::floor(num / 100) / 10) + "K";
    return ToText(int(std::floor(num)));
}

std::string GameTool::Uid(const std::string& uid) { return uid.substr(uid.rfind('_') + 1); }

std::string GameTool::SubString(const std::string& str) {
    std::size_t length = engine::LengthInUtf16(str);
    if (length < 7)
        throw Error("too short to be cut: " + str);
    return std::string(engine::SubstringInUtf16(str, 0, length - 7));
}

// -- Checks --------------------------------------------------------------------------------------------

bool GameTool::IsNumeric(const std::string& str) {
    for (std::size_t at = 0; at < str.size();) {
        char32_t c = engine::NextCharacter(str, at);
        bool isNumber = (U_GET_GC_MASK(UChar32(c)) & U_GC_N_MASK) != 0;
        if (!isNumber && (c != '.' || at == str.size()))
            return false;
    }
    return !str.empty();
}

bool GameTool::IsNumberInt(const std::string& strNumber) {
    return std::ranges::all_of(strNumber, [](char c) { return c >= '0' && c <= '9'; });
}

bool GameTool::IsBase64(const std::string& base64Str, std::string* bytes) {
    std::string_view payload = base64Str;
    if (auto comma = payload.find(','); comma != payload.npos)
        payload = payload.substr(comma + 1, payload.find(',', comma + 1) - comma - 1);
    auto isLetter = [](unsigned char c) {
        return (c < 128 && std::isalnum(c)) || c == '+' || c == '/' || c == '=';
    };
    if (base64Str.empty() || payload.size() % 4 != 0 || !std::ranges::all_of(payload, isLetter))
        return false;
    auto decoded = engine::FromBase64(payload);
    if (decoded && bytes)
        *bytes = *std::move(decoded);
    return decoded.has_value();
}

std::vector<std::uint8_t> GameTool::byteStringTobyte(const std::string& bstr) {
    if (bstr.size() < 2)
        throw Error("no list of bytes: " + bstr);
    auto parts = engine::Split(std::string_view(bstr).substr(1, bstr.size() - 2), ",");
    std::vector<std::uint8_t> bytes(parts.size());
    for (std::size_t i = 0; i < parts.size(); ++i) {
        auto value = engine::ParseInteger(parts[i]);
        if (!value || !std::in_range<std::uint8_t>(*value)) {
            Log::Error("no byte: " + parts[i]);
            break;
        }
        bytes[i] = std::uint8_t(*value);
    }
    return bytes;
}

std::string GameTool::md5file(const std::string& file) {
    auto bytes = engine::Files::Read(file);
    if (!bytes)
        throw Error("md5file() fail, error:" + bytes.error());
    return engine::ToHex(engine::Md5(*bytes)) + "|" + ToText(bytes->size() / 1024);
}

// -- Emoji ---------------------------------------------------------------------------------------------

// The emoji of one or two codes, as "1f1e8-1f1f3".
static std::optional<std::string> EmojiOf(std::string_view codes) {
    std::string emoji;
    auto parts = engine::Split(codes, "-");
    for (const std::string& code : parts) {
        std::uint32_t value = 0;
        const char* end = std::from_chars(code.data(), code.data() + code.size(), value, 16).ptr;
        bool isHalf = value >= 0xD800 && value < 0xE000; // of a pair, and no character
        if (code.size() < 4 || code.size() > 5 || end != code.data() + code.size() || isHalf) {
            Log::Error("错误的 EmojiCode 16进制数据长度.一般为4位或5位");
            return std::nullopt;
        }
        engine::AppendCharacter(emoji, value);
    }
    return parts.size() <= 2 ? std::optional(emoji) : std::nullopt;
}

std::string GameTool::GetEmoji(const std::string& paramContent) {
    constexpr std::string_view open = "[e]", close = "[/e]";
    std::string result;
    std::string_view rest = paramContent;
    for (auto start = rest.find(open); start != rest.npos; start = rest.find(open)) {
        result += rest.substr(0, start);
        rest.remove_prefix(start);
        auto end = rest.find('[', open.size());
        bool isTag = end != rest.npos && rest.substr(end).starts_with(close);
        auto emoji = isTag ? EmojiOf(rest.substr(open.size(), end - open.size())) : std::nullopt;
        std::size_t length = emoji ? end + close.size() : open.size();
        result += emoji ? *emoji : std::string(open);
        rest.remove_prefix(length);
    }
    return result.append(rest);
}

std::string GameTool::IsRegexEmoji(const std::string& InputContent) {
    constexpr char32_t joiner = 0x200D, asText = 0xFE0E, asPicture = 0xFE0F;
    std::string result;
    bool isEmoji = false, isJoined = false;
    for (char32_t c : engine::ToUtf32(InputContent)) {
        if (isEmoji && (c == joiner || c == asText || c == asPicture)) { // they show only with it
            isJoined = c == joiner;
            continue;
        }
        bool isDingbat = c >= 0x2702 && c <= 0x27B0;
        int kind = u_charType(UChar32(c));
        isEmoji = std::exchange(isJoined, false) || c > 0xFFFF || isDingbat ||
                  kind == U_PRIVATE_USE_CHAR || kind == U_UNASSIGNED;
        if (!isEmoji)
            engine::AppendCharacter(result, c);
    }
    return result;
}
