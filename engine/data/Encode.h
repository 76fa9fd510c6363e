// Base64, URL escapes and digests, as servers and other clients expect them.
#pragma once

#include "engine/base/Errors.h"

#include <string>
#include <string_view>

namespace engine {

std::string ToBase64(std::string_view bytes);
Result<std::string> FromBase64(std::string_view text); // blanks and line ends are skipped

// Everything but letters, digits and "-._~" becomes %XX.
std::string UrlEncode(std::string_view text);
std::string UrlDecode(std::string_view text); // also "+" to a blank; what is no escape stays

std::string ToHex(std::string_view bytes); // lower case
std::string Md5(std::string_view bytes);   // its 16 bytes; ToHex(Md5(text)) is the usual form
std::string Sha1(std::string_view bytes);  // its 20 bytes

} // namespace engine
