/*
 * Filters typed or pasted text down to what a field may take. Allowed goes through it character by
 * character and asks Fits about each, with the text on both sides. The limit is applied last, so
 * that refused characters use up no room.
 */
#include "engine/controls/InputRules.h"

#include "engine/base/Text.h"

#include <algorithm>

namespace engine {

static bool IsDigit(char32_t c) { return c >= '0' && c <= '9'; }
static bool IsLetter(char32_t c) { return (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

// `before` is all that stands in front, `after` what stands behind.
static bool Fits(InputKind kind, char32_t c, std::string_view before, std::string_view after) {
    // With the caret in front of "-5", neither a digit nor a second minus fits.
    bool isFirst = before.empty() && !after.starts_with('-');
    switch (kind) {
    case InputKind::Any:
    case InputKind::Password: return true;
    case InputKind::Pin: return IsDigit(c);
    case InputKind::Integer:
        return (IsDigit(c) && !after.starts_with('-')) || (c == '-' && isFirst);
    case InputKind::Decimal:
        return (IsDigit(c) && !after.starts_with('-')) || (c == '-' && isFirst) ||
               (c == '.' && !before.contains('.') && !after.contains('.'));
    case InputKind::LettersAndDigits: return IsDigit(c) || IsLetter(c);
    case InputKind::Email:
        // The test for c < 128 has to come before the cut to char, in which U+0121 would pass for
        // '!'.
        return IsDigit(c) || IsLetter(c) ||
               (c == '@' && !before.contains('@') && !after.contains('@')) ||
               (c < 128 && std::string_view("!#$%&'*+-/=?^_`{|}~.").contains(char(c)));
    }
    return false;
}

std::string InputRules::Allowed(std::string_view typed, std::string_view before,
                                std::string_view after) const {
    std::string allowed;
    // Grows with each accepted character, so that a paste is checked against itself: as Decimal,
    // "1.2.3" becomes "1.23".
    std::string front(before);
    for (std::size_t at = 0; at < typed.size();) {
        char32_t c = NextCharacter(typed, at);
        if (c == '\r')
            continue;
        if (c == '\n' && lines != InputLines::Multi)
            c = ' ';
        if ((c < ' ' && c != '\n') || c == 0x7F || !Fits(kind, c, front, after))
            continue;
        AppendCharacter(allowed, c);
        AppendCharacter(front, c);
    }
    if (limit <= 0)
        return allowed;
    std::size_t taken = LengthInUtf16(before) + LengthInUtf16(after);
    // Limit 10 with 4 in front and 3 behind leaves 3.
    std::size_t room = taken < std::size_t(limit) ? limit - taken : 0;
    return std::string(SubstringInUtf16(allowed, 0, room));
}

} // namespace engine
