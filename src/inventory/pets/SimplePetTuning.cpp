/*
 * Turns the text of a table row into a tuning. Read starts from the defaults, splits the text into
 * entries of key and value, and overwrites what it recognises, so a row needs only its
 * differences.
 */
#include "inventory/pets/SimplePetTuning.h"

#include <cmath>

namespace SimplePet {

using T = SimplePetTuning;

// Keys are matched exactly, capitals included.
static constexpr std::pair<std::string_view, float T::*> Numbers[] = {
    {"followDis", &T::dis},
    {"FolMaxDis", &T::maxdis},
    {"runspeed", &T::runspeed},
    {"runAniSpeed", &T::runaniSpeed},
    {"runspeedDisValue", &T::runspeedDisValue},
    {"rundisValue", &T::rundisValue},
    {"jumpspeed", &T::jumpspeed},
    {"idlespeed", &T::idlespeed},
    {"playtime", &T::playtime},
    {"playpro", &T::playpro},
    {"maxKaSiTime", &T::maxKaSiTime},
    {"disDaotuiV", &T::disDaotuiV},
    {"backtime", &T::backtime},
    {"backspeed", &T::backspeed},
    {"backfronttime", &T::backfronttime},
    {"backfrontanispeed", &T::backfrontanispeed},
    {"backanispeed", &T::backanispeed},
};

SimplePetTuning SimplePetTuning::Read(const std::string& pets_extend) {
    SimplePetTuning tuning;
    for (const std::string& entry : engine::Split(pets_extend, "|")) {
        std::size_t comma = entry.find(',');
        // An entry without a comma is skipped.
        if (comma == entry.npos)
            continue;
        std::string key = entry.substr(0, comma), value = entry.substr(comma + 1);
        if (key == "appearfx")
            tuning.fxName = value;
        // Slashes separate the coordinates, as commas would look like the one after the key:
        // 0/0.3/0 becomes 0,0.3,0.
        if (key == "appearfxPos")
            tuning.fxPos = Vector3::Parse(engine::Replace(value, "/", ",")).value_or(tuning.fxPos);
        for (const auto& [name, field] : Numbers)
            if (name == key)
                tuning.*field = engine::ToFloat(value, tuning.*field);
    }
    // Run divides by this.
    if (tuning.rundisValue == 0)
        tuning.rundisValue = 1;
    if (tuning.backtime == 0)
        tuning.backtime = 2;
    return tuning;
}

} // namespace SimplePet
