/*
 * Folds the case of both texts and trims the typed one before it looks for it, so blanks alone
 * match every text.
 */
#include "engine/text/TypedText.h"

#include "engine/base/Text.h"

#include <unicode/unistr.h>

namespace engine {

static icu::UnicodeString Folded(std::string_view text) {
    return icu::UnicodeString::fromUTF8({text.data(), int(text.size())}).foldCase();
}

bool HasTyped(std::string_view text, std::string_view typed) {
    const icu::UnicodeString words = Folded(Trim(typed));
    return words.isEmpty() || Folded(text).indexOf(words) >= 0;
}

} // namespace engine
