/*
 * Finds with ICU where letters and words begin and where lines may. ICU reads UTF-16, so Units
 * turns the characters into it and keeps the way back to their indexes, which is all that callers
 * see. The constructor keeps letter and line breaks as flags, while WordAt looks anew at each
 * call. Both share the iterators without a lock, so they need to stay on one thread.
 */
#include "engine/text/TextBreaks.h"

#include "engine/base/Errors.h"

#include <unicode/ubrk.h>

#include <memory>
#include <string>

namespace engine {
namespace {

struct Closer {
    void operator()(UBreakIterator* iterator) const { ubrk_close(iterator); }
};

// Making one is slow, so there is one of each kind for all texts.
UBreakIterator* Iterator(UBreakIteratorType type) {
    // ICU numbers character, word, line and sentence from 0 to 3.
    static std::unique_ptr<UBreakIterator, Closer> iterators[4];
    auto& iterator = iterators[type];
    if (!iterator) {
        UErrorCode status = U_ZERO_ERROR;
        iterator.reset(ubrk_open(type, "en", nullptr, 0, &status));
        if (U_FAILURE(status))
            throw Error(std::string("no rules for breaking texts: ") + u_errorName(status));
    }
    return iterator.get();
}

// Calls `found` with the index of every break in the text.
template <class F>
void ForEachBreak(UBreakIteratorType type, const std::u16string& text,
                  const std::vector<std::uint32_t>& indexOf, const F& found) {
    UBreakIterator* iterator = Iterator(type);
    UErrorCode status = U_ZERO_ERROR;
    // The iterator does not copy the text, which has to outlive the loop.
    ubrk_setText(iterator, text.data(), int(text.size()), &status);
    for (int at = ubrk_first(iterator); at != UBRK_DONE; at = ubrk_next(iterator))
        found(indexOf[at]);
}

struct Units {
    std::u16string text;
    std::vector<std::uint32_t> indexOf; // of the character, for each unit

    explicit Units(std::u32string_view characters) {
        text.reserve(characters.size());
        indexOf.reserve(characters.size() + 1);
        for (std::size_t i = 0; i < characters.size(); ++i) {
            char32_t c = characters[i];
            indexOf.push_back(std::uint32_t(i));
            if (c > 0xFFFF) {
                // 0x1F600 becomes 0xD83D and 0xDE00; both units lead to the same index.
                text += char16_t(0xD7C0 + (c >> 10));
                text += char16_t(0xDC00 + (c & 0x3FF));
                indexOf.push_back(std::uint32_t(i));
            } else {
                text += char16_t(c);
            }
        }
        // ICU also reports the text's end as a break, so the end needs an index, too.
        indexOf.push_back(std::uint32_t(characters.size()));
    }
};

} // namespace

TextBreaks::TextBreaks(std::u32string_view characters) : flags_(characters.size() + 1) {
    Units units(characters);
    ForEachBreak(UBRK_CHARACTER, units.text, units.indexOf,
                 [this](std::size_t index) { flags_[index] |= Letter; });
    ForEachBreak(UBRK_LINE, units.text, units.indexOf,
                 [this](std::size_t index) { flags_[index] |= Line; });
}

std::pair<std::size_t, std::size_t> TextBreaks::WordAt(std::u32string_view characters,
                                                       std::size_t index) {
    Units units(characters);
    std::size_t from = 0, to = characters.size();
    ForEachBreak(UBRK_WORD, units.text, units.indexOf, [&](std::size_t at) {
        // Breaks come in rising order. In "go to it" with index 4 they are 0, 2, 3, 5, 6 and 8,
        // which gives 3 to 5.
        if (at <= index)
            from = at;
        else
            to = std::min(to, at);
    });
    return {from, to};
}

} // namespace engine
