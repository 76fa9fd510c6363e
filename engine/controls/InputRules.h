// InputRules: what may be typed into an input field.
#pragma once

#include "engine/base/Enum.h"

#include <string>
#include <string_view>

namespace engine {

// Password and Pin show dots.
ENUM(InputKind, Any, Integer, Decimal, LettersAndDigits, Email, Password, Pin)
// What the enter key does: ends the input (Single, Submit) or breaks the line (Multi). Submit shows
// several lines but takes no line breaks.
ENUM(InputLines, Single, Submit, Multi)

struct InputRules {
    InputKind kind = InputKind::Any;
    InputLines lines = InputLines::Single;
    int limit = 0; // UTF-16 units; 0: as long as one likes

    bool IsHidden() const { return kind == InputKind::Password || kind == InputKind::Pin; }
    // The part of `typed` that may stand between `before` and `after`.
    std::string Allowed(std::string_view typed, std::string_view before,
                        std::string_view after) const;
};

} // namespace engine
