// Text: a string field of a record. Unset, it reads as "" but is stored and sent as null.
// Also the helpers for UTF-8 strings. Functions take `const std::string&`; a Text is one.
#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

class Text : public std::string {
public:
    Text() = default;
    Text(std::nullptr_t) {}
    Text(const char* text) : std::string(text), set_(true) {}
    Text(std::string_view text) : std::string(text), set_(true) {}
    Text(const std::string& text) : std::string(text), set_(true) {}
    Text(std::string&& text) : std::string(std::move(text)), set_(true) {}
    Text(const Text&) = default;
    Text(Text&&) = default;
    Text& operator=(const Text&) = default;
    Text& operator=(Text&&) = default;

    bool IsSet() const { return set_ || !empty(); }

private:
    bool set_ = false;
};

// The length that peers and saved limits count in: UTF-16 units, so an emoji is two.
std::size_t LengthInUtf16(std::string_view text);
// The part of a text given in UTF-16 units, never cutting a character in half.
std::string_view SubstringInUtf16(std::string_view text, std::size_t start,
                                  std::size_t count = std::string::npos);

// One character at a time; damaged bytes come as U+FFFD, one each.
char32_t NextCharacter(std::string_view text, std::size_t& position);
void AppendCharacter(std::string& text, char32_t character);
std::u32string ToUtf32(std::string_view text);
std::u16string ToUtf16(std::string_view text);
std::string FromUtf16(std::u16string_view text);

std::vector<std::string> Split(std::string_view text, std::string_view separator);
std::string Join(const std::vector<std::string>& parts, std::string_view separator);
std::string Replace(std::string_view text, std::string_view what, std::string_view with);
std::string_view Trim(std::string_view text);
std::string ToLower(std::string_view text); // ASCII letters only
std::string ToUpper(std::string_view text);

} // namespace engine

template <>
struct std::hash<engine::Text> : std::hash<std::string> {};
