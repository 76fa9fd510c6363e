/*
 * Splits a cookbook row's settings text once, at construction, into keys and values that the
 * getters look up and convert.
 */
#include "games/cooking/Recipe.h"

#include "config/tables/CfgManager.h"

Recipe::Recipe(const CFG_Vantor_cookbook& row) {
    // Only the first comma cuts: "localPos,0,0.1,0" gives localPos the value "0,0.1,0". An entry
    // without a comma is dropped, and a repeated key keeps its last value.
    for (const std::string& entry : engine::Split(row.cookbook_extend, "|"))
        if (auto comma = entry.find(','); comma != entry.npos)
            settings_[entry.substr(0, comma)] = entry.substr(comma + 1);
}

std::string Recipe::Name(std::string_view key) const {
    auto found = settings_.find(key);
    return found == settings_.end() ? "" : found->second;
}
// "6000" gives 6.
float Recipe::Seconds(std::string_view key) const { return engine::ToFloat(Name(key)) / 1000; }
Vector3 Recipe::Vector(std::string_view key) const {
    return Vector3::Parse(Name(key)).value_or(Vector3());
}

Shared<CFG_Vantor_cookbook> Recipe::Find(const std::string& id) {
    const auto* row = CfgManager::Instance().dic_vantor_cookbook.Get(id);
    return row ? *row : nullptr;
}
