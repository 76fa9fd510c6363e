/*
 * Reads the designers' table of guns and the places where guns are held, and keeps the numbers of
 * a gun within bounds. The record holds them as text; they are read and bounded anew at each call
 * of Pause, Range or Speed. Init fills the table from its argument, and the places once their file
 * has been read.
 */
#include "player/guns/TPSWeaponConfig.h"

#include "util/UtilTool.h"

#include <algorithm>

namespace DANGame {

DESCRIBE(FPSWeaponModelData, Record, FIELDS(model, firepoint, effect))
DESCRIBE(TPSWeaponData, Record,
         FIELDS(id, gun_id, gun_type, gun_model, bullet_model, shoot_sound, target_sound,
                target_effect, target_effect_extend, target_action, attacked_special_movement,
                bullet_damage, shoot_space_time, shoot_range, bullet_speed,
                bullet_fall_acceleration, gun_status, modeldata))

void FPSWeaponModelData::Place(const List<Vector3>& values, Node& node) {
    // The order in the list is fixed: position, angles, scale. A list of two moves and turns the
    // node but keeps its scale.
    if (values.size() > 0)
        node.SetLocalPosition(values[0]);
    if (values.size() > 1)
        node.SetLocalAngles(values[1]);
    if (values.size() > 2)
        node.SetLocalScale(values[2]);
}

// Peers send their guns along: no number may be out of this world.
static float Number(const Text& text, float least, float most) {
    float number = engine::ToFloat(text);
    // The comparison is this way round so that NaN, which fails it, gives least as well. For
    // Pause, 0.01 becomes 0.05 and 90 becomes 60.
    return number >= least ? std::min(number, most) : least;
}
float TPSWeaponData::Pause() const { return Number(shoot_space_time, 0.05f, 60); }
float TPSWeaponData::Range() const { return Number(shoot_range, 0, 1000); }
// The bounds hold before the factor: 3 gives 30, and the result lies between 1 and 200.
float TPSWeaponData::Speed() const { return 10 * Number(bullet_speed, 0.1f, 20); }

void TPSWeaponConfig::Init(const Json& configs) {
    const Json& guns = configs["vantor_gun"];
    // Without an array the former table stays, and the file of places is not read either.
    if (!guns.IsArray())
        return;
    danweaponconfig->clear();
    // A row that gives no gun is left out. Of two rows with the same gun_id, the later one stays.
    for (const Json& row : guns.Items())
        if (auto gun = engine::FromJson<TPSWeaponData>(row))
            (*danweaponconfig)[gun->gun_id] = gun;
    UtilTool::LoadFileBytes("tpsweapondataconfig.json", [](const std::string& text) {
        auto json = Json::Parse(text);
        auto places = json ? engine::FromJson<FPSWeaponModelData>(*json) : nullptr;
        if (places)
            *tpsmodeldata = places;
        else
            Log::Error("the places of guns in hands are damaged");
    });
}

} // namespace DANGame
