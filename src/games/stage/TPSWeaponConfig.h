// TPSWeaponConfig: the designers' table of the guns that avatars hold.
#pragma once

namespace DANGame {

class TPSWeaponData final : public Record {
    DESCRIBED(TPSWeaponData)

    Text id, gun_id, gun_type, gun_model, bullet_model, shoot_sound, target_sound, target_effect,
        target_effect_extend, target_action, attacked_special_movement, bullet_damage,
        shoot_space_time, shoot_range, bullet_speed, bullet_fall_acceleration, gun_status;
};

class TPSWeaponConfig {
public:
    static inline PerWorld<Map<std::string, Shared<TPSWeaponData>>> danweaponconfig; // by gun_id

    static void Init(const Json& configs);
};

} // namespace DANGame
