// EmojiConverter: emoji of keyboards, and whatever else takes two units of UTF-16, in texts that can't carry them.
#pragma once

class EmojiConverter {
public:
    static std::string ConvertToUnicode(const std::string& input); // "a😀" becomes "a\uD83D\uDE00"
    // "\U0001F600" becomes "😀"; other escapes go.
    static std::string UnicodeToEmoji(const std::string& unicodeStr);
    // "??" in place of each, and "?" for letters of private use.
    static std::string FilterEmoji(const std::string& snick);
};
