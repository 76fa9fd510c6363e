#include "engine/base/Numbers.h"

#include "engine/base/Text.h"

#include <charconv>
#include <cmath>
#include <cstdio>
#include <limits>

namespace engine {

namespace {

// Digits as printf's %.*G gives them, but free of the process's locale.
std::string General(double value, int digits) {
    if (std::isnan(value))
        return "NaN";
    if (std::isinf(value))
        return value > 0 ? "Infinity" : "-Infinity";
    char buffer[40];
    auto end =
        std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::general, digits)
            .ptr;
    return ToUpper(std::string_view(buffer, end - buffer));
}

// NaN would slip past both comparisons into a cast with no defined result, so ToLong keeps it out.
template <class T>
T Clamped(double value) {
    // The greatest long long has no double of its own, hence >=.
    if (value >= static_cast<double>(std::numeric_limits<T>::max()))
        return std::numeric_limits<T>::max();
    if (value <= static_cast<double>(std::numeric_limits<T>::min()))
        return std::numeric_limits<T>::min();
    return static_cast<T>(value);
}

} // namespace

// Widening 0.1f gives about 0.10000000149, and seven digits bring that back to "0.1".
std::string ToText(float value) { return General(value, 7); }
std::string ToText(double value) { return General(value, 15); }
std::string ToText(long long value) { return std::to_string(value); }
std::string ToText(unsigned long long value) { return std::to_string(value); }

std::string ToFixed(double value, int digits) {
    if (!std::isfinite(value))
        return General(value, digits);
    // The largest double has 309 digits before the point; with a sign, the point and at most 60
    // decimals that makes 371 characters.
    char buffer[400];
    auto end = std::to_chars(buffer, buffer + sizeof buffer, value, std::chars_format::fixed,
                             std::min(digits, 60))
                   .ptr;
    return std::string(buffer, end);
}

std::optional<long long> ParseInteger(std::string_view text) {
    text = Trim(text);
    // from_chars takes a minus but no plus, so one plus is dropped. "+-5" keeps its plus and is
    // refused.
    if (text.starts_with('+') && text.size() > 1 && text[1] != '-')
        text.remove_prefix(1);
    long long value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    return value;
}

std::optional<double> ParseNumber(std::string_view text) {
    text = Trim(text);
    if (text.starts_with('+') && text.size() > 1 && text[1] != '-')
        text.remove_prefix(1);
    double value = 0;
    auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || error != std::errc() || end != text.data() + text.size())
        return std::nullopt;
    return value;
}

long long ToLong(std::string_view text, long long fallback) {
    if (auto whole = ParseInteger(text))
        return *whole;
    // "12.7" fails as an integer and is cut to 12 here. Twenty nines are too many for a long long
    // and end at its maximum.
    if (auto number = ParseNumber(text); number && !std::isnan(*number))
        return Clamped<long long>(*number);
    return fallback;
}

int ToInt(std::string_view text, int fallback) {
    // A double holds the whole int range exactly, so "3000000000" becomes 2147483647.
    return Clamped<int>(double(ToLong(text, fallback)));
}

float ToFloat(std::string_view text, float fallback) {
    auto number = static_cast<float>(ParseNumber(text).value_or(fallback));
    // An infinite one would spread to all it meets.
    return std::isfinite(number) ? number : fallback;
}

double ToDouble(std::string_view text, double fallback) {
    return ParseNumber(text).value_or(fallback);
}

bool ToBool(std::string_view text) {
    text = Trim(text);
    return text == "1" || text == "true" || text == "True" || text == "TRUE";
}

std::string FormatTexts(std::string_view pattern, const std::vector<std::string>& values) {
    std::string result;
    for (std::size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        // "{{0}}" gives "{0}": a doubled brace yields one and is passed over before an index is
        // looked for.
        if ((c == '{' || c == '}') && i + 1 < pattern.size() && pattern[i + 1] == c) {
            result += c;
            ++i;
            continue;
        }
        std::size_t end = c == '{' ? pattern.find('}', i) : std::string_view::npos;
        if (end != std::string_view::npos) {
            auto index = ParseInteger(pattern.substr(i + 1, end - i - 1));
            if (index && *index >= 0 && *index < static_cast<long long>(values.size())) {
                // The scan goes on behind the closing brace, so braces inside a value are not
                // filled in again.
                result += values[*index];
                i = end;
                continue;
            }
        }
        result += c;
    }
    return result;
}

} // namespace engine
