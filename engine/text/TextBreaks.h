// TextBreaks: where a text may be cut: between the characters that people see, between words, and
// where a line may end.
#pragma once

#include <cstdint>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

class TextBreaks {
public:
    explicit TextBreaks(std::u32string_view characters);

    // Whether a character as people see one starts here: a letter with its accents, a whole emoji.
    bool IsLetterStart(std::size_t index) const { return flags_[index] & Letter; }
    bool MayStartLine(std::size_t index) const { return flags_[index] & Line; }

    static std::pair<std::size_t, std::size_t> WordAt(std::u32string_view characters,
                                                      std::size_t index);

private:
    enum Flag : std::uint8_t { Letter = 1, Line = 2 };
    std::vector<std::uint8_t> flags_; // one more than there are characters
};

} // namespace engine
