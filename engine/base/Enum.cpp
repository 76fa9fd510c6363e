/*
 * Splits the text between an enum's braces into pairs of value and name, then looks them up in
 * either direction. The names are views, so that text must outlive the object, as the literals
 * from ENUM do. Values may have gaps.
 */
#include "engine/base/Enum.h"

#include "engine/base/Errors.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

namespace engine {

EnumNames::EnumNames(std::string_view name, std::string_view list) : name_(name) {
    long long next = 0;
    while (!Trim(list).empty()) {
        std::size_t comma = list.find(',');
        std::string_view item = list.substr(0, comma);
        list = comma == std::string_view::npos ? "" : list.substr(comma + 1);
        if (std::size_t equals = item.find('='); equals != std::string_view::npos) {
            auto value = ParseInteger(item.substr(equals + 1));
            if (!value)
                throw Error("an enum's value must be a plain number: " + std::string(item));
            // Counting goes on from an explicit value: "Ready, Running = 5, Paused" gives 0, 5 and
            // 6.
            next = *value;
            item = item.substr(0, equals);
        }
        item = Trim(item);
        // A reserved word carries an underscore in the code only.
        if (item.ends_with('_'))
            item.remove_suffix(1);
        values_.emplace_back(next++, item);
    }
}

EnumNames::~EnumNames() = default;

std::string_view EnumNames::NameOf(long long value) const {
    // Most enums count up from 0.
    if (value >= 0 && value < static_cast<long long>(values_.size()) &&
        values_[value].first == value)
        return values_[value].second;
    // Explicit values can sit away from their own index, such as 5 at index 1.
    for (const auto& [number, name] : values_)
        if (number == value)
            return name;
    return {};
}

std::optional<long long> EnumNames::Parse(std::string_view text) const {
    text = Trim(text);
    for (const auto& [number, name] : values_)
        if (name == text)
            return number;
    // A number is accepted even when no declared value has it.
    return ParseInteger(text);
}

} // namespace engine
