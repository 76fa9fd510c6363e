// Numbers: the one way to write numbers into texts that are saved, sent or shown, and the one
// forgiving way to read them.
#pragma once

#include <concepts>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Always with ".", whatever the user's language: floats have seven significant digits, doubles
// fifteen, as peers write them. True and false are "True" and "False".
std::string ToText(float value);
std::string ToText(double value);
std::string ToText(long long value);
std::string ToText(unsigned long long value);
template <std::integral T>
std::string ToText(T value) {
    if constexpr (std::same_as<T, bool>)
        return value ? "True" : "False";
    else if constexpr (std::signed_integral<T>)
        return ToText(static_cast<long long>(value));
    else
        return ToText(static_cast<unsigned long long>(value));
}
inline std::string ToText(std::string_view text) { return std::string(text); }
inline std::string ToText(const std::string& text) { return text; }
inline std::string ToText(const char* text) { return text; }

// With a fixed number of digits after the point: ToFixed(3.14159, 2) is "3.14".
std::string ToFixed(double value, int digits);

// Blanks around the number are ignored. Nothing else may stand beside it.
std::optional<long long> ParseInteger(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);

// For data from peers: whatever can be read as a number, else the fallback. "12.7" reads as 12.
int ToInt(std::string_view text, int fallback = 0);
long long ToLong(std::string_view text, long long fallback = 0);
float ToFloat(std::string_view text, float fallback = 0);
double ToDouble(std::string_view text, double fallback = 0);
bool ToBool(std::string_view text); // "1", "true", "True" and "TRUE"

std::string FormatTexts(std::string_view pattern, const std::vector<std::string>& values);

// Format("{0} of {1}", 3, "ten"). A doubled brace stands for itself; a number without a value
// stays as it is.
template <class... T>
std::string Format(std::string_view pattern, const T&... values) {
    return FormatTexts(pattern, {ToText(values)...});
}

} // namespace engine
