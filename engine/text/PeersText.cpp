#include "engine/text/PeersText.h"

#include "engine/base/Text.h"

namespace engine {

namespace {

// The length of "<sprite=12>" at the start of the text, or 0.
std::size_t EmojiLength(std::string_view text) {
    constexpr std::string_view start = "<sprite=";
    if (!text.starts_with(start))
        return 0;
    std::size_t end = text.find_first_not_of("0123456789", start.size());
    bool isWhole = end != text.npos && end > start.size() && text[end] == '>';
    return isWhole ? end + 1 : 0;
}

// Of an emoji, in its size or without; the two come together, so nothing else gets that size.
std::size_t KeptLength(std::string_view text) {
    constexpr std::string_view open = "<size=2.4em>", close = "</size>";
    if (!text.starts_with(open))
        return EmojiLength(text);
    std::size_t emoji = EmojiLength(text.substr(open.size()));
    bool isWhole = emoji > 0 && text.substr(open.size() + emoji).starts_with(close);
    return isWhole ? open.size() + emoji + close.size() : 0;
}

// Invisible signs that turn the letters after them round, also those of ours. Who writes from right to left needs none.
std::string WithoutTurns(std::string_view text) {
    std::string kept;
    while (!text.empty()) {
        const std::string_view sign = text.substr(0, 3);
        const bool turns =
            (sign >= "\u202A" && sign <= "\u202E") || (sign >= "\u2066" && sign <= "\u2069");
        if (!turns)
            kept += text.front();
        text.remove_prefix(turns ? sign.size() : 1);
    }
    return kept;
}

} // namespace

std::string PeersText(std::string_view text) {
    const std::string kept = WithoutTurns(text);
    text = kept;
    std::string safe;
    while (!text.empty()) {
        std::size_t length = std::min(text.find('<'), text.size());
        if (length == 0)
            length = KeptLength(text);
        if (length > 0) {
            safe += text.substr(0, length);
        } else {
            safe += "<noparse><</noparse>"; // no tag can begin with it
            length = 1;
        }
        text.remove_prefix(length);
    }
    return safe;
}

} // namespace engine
