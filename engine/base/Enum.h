// Enum: enumerations whose names are known at run time, for saved data, settings and names that
// are composed from them.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace engine {

class EnumNames {
public:
    // `list` is the text between the braces of the enum: "Ready, Running = 5, Paused".
    EnumNames(std::string_view name, std::string_view list);
    ~EnumNames();

    std::string_view Name() const { return name_; }
    // The values in the order of their declaration.
    const std::vector<std::pair<long long, std::string_view>>& Values() const { return values_; }

    std::string_view NameOf(long long value) const; // "" when no value has it
    // A value's name, or the number of any value as a text.
    std::optional<long long> Parse(std::string_view text) const;

private:
    std::string_view name_;
    std::vector<std::pair<long long, std::string_view>> values_;
};

// ENUM(TIMER_STATE, Ready, RUNNING, PAUSED = 5) declares an `enum class` of int with names, at
// namespace level. Values count up from 0; an explicit one must be a plain number.
#define ENUM(Name_, ...)                                                                           \
    enum class Name_ : int { __VA_ARGS__ };                                                        \
    inline const engine::EnumNames& NamesOf(Name_) {                                               \
        static const engine::EnumNames names(#Name_, #__VA_ARGS__);                                \
        return names;                                                                              \
    }

// The same inside a class.
#define ENUM_INSIDE(Name_, ...)                                                                    \
    enum class Name_ : int { __VA_ARGS__ };                                                        \
    friend const engine::EnumNames& NamesOf(Name_) {                                               \
        static const engine::EnumNames names(#Name_, #__VA_ARGS__);                                \
        return names;                                                                              \
    }

template <class E>
concept NamedEnum = std::is_enum_v<E> && requires(E value) { NamesOf(value); };

template <NamedEnum E>
std::string EnumName(E value) {
    return std::string(NamesOf(value).NameOf(static_cast<long long>(value)));
}

template <NamedEnum E>
std::optional<E> ParseEnum(std::string_view text) {
    if (auto value = NamesOf(E{}).Parse(text))
        return static_cast<E>(*value);
    return std::nullopt;
}

// An id that any enum's value or a plain number can give, as the message bus takes them.
class EnumId {
public:
    EnumId(int value) : value_(value) {}
    template <class E>
        requires std::is_enum_v<E>
    EnumId(E value) : value_(static_cast<int>(value)) {}
    operator int() const { return value_; }

private:
    int value_;
};

} // namespace engine
