// HasTyped: whether a text has what somebody typed who looks for it. Keyboards begin with a capital letter, and put a blank
// after each word.
#pragma once

#include <string_view>

namespace engine {

bool HasTyped(std::string_view text, std::string_view typed);

} // namespace engine
