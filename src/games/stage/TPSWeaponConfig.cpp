/*
 * Turns the designers' rows into TPSWeaponData, kept by gun_id. A config without a list of guns
 * leaves the table as it was.
 */
#include "games/stage/TPSWeaponConfig.h"

namespace DANGame {

DESCRIBE(TPSWeaponData, Record,
         FIELDS(id, gun_id, gun_type, gun_model, bullet_model, shoot_sound, target_sound,
                target_effect, target_effect_extend, target_action, attacked_special_movement,
                bullet_damage, shoot_space_time, shoot_range, bullet_speed,
                bullet_fall_acceleration, gun_status))

void TPSWeaponConfig::Init(const Json& configs) {
    const Json& guns = configs["vantor_gun"];
    if (!guns.IsArray())
        return;
    danweaponconfig->clear();
    // A row that gives no gun is left out; of two with the same gun_id, the later one stays.
    for (const Json& row : guns.Items())
        if (auto gun = engine::FromJson<TPSWeaponData>(row))
            (*danweaponconfig)[gun->gun_id] = gun;
}

} // namespace DANGame
