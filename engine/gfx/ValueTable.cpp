/*
 * Gives each name a number and keeps a table's values sorted by it, so that look-ups compare
 * numbers instead of texts. Numbers follow the order in which names were first used, not the
 * alphabet.
 */
#include "engine/gfx/ValueTable.h"

#include <algorithm>
#include <deque>
#include <string>
#include <unordered_map>

namespace engine {

namespace {

struct Names {
    std::deque<std::string> texts; // never move, so that the keys below can point at them
    std::unordered_map<std::string_view, int> numbers;
};

Names& AllNames() {
    static Names names;
    return names;
}

bool IsBefore(const std::pair<ValueName, ShaderValue>& value, ValueName name) {
    return value.first < name;
}

} // namespace

ValueName::ValueName(std::string_view name) {
    Names& names = AllNames();
    if (auto known = names.numbers.find(name); known != names.numbers.end()) {
        number_ = known->second;
        return;
    }
    // Taken before the text is added, so it is the index at which Text() finds it.
    number_ = int(names.texts.size());
    names.numbers.emplace(names.texts.emplace_back(name), number_);
}

std::string_view ValueName::Text() const { return AllNames().texts[number_]; }

// Takes a new version even for an equal value. A new name goes in where lower_bound points, which
// keeps the order that Find relies on.
void ValueTable::Set(ValueName name, ShaderValue value) {
    Changed();
    auto place = std::lower_bound(values_.begin(), values_.end(), name, IsBefore);
    if (place != values_.end() && place->first == name)
        place->second = std::move(value);
    else
        values_.emplace(place, name, std::move(value));
}

void ValueTable::Remove(ValueName name) {
    Changed();
    std::erase_if(values_, [&](const auto& value) { return value.first == name; });
}

// The pointer holds until the next Set or Remove, which may move the values.
const ShaderValue* ValueTable::Find(ValueName name) const {
    auto place = std::lower_bound(values_.begin(), values_.end(), name, IsBefore);
    return place != values_.end() && place->first == name ? &place->second : nullptr;
}

} // namespace engine
