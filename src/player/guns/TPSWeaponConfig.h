// TPSWeaponConfig: the designers' table of the guns that avatars hold.
#pragma once

namespace DANGame {

// Where guns are held, and where on them the darts come out: for each a place, angles and a size.
class FPSWeaponModelData final : public Record {
    DESCRIBED(FPSWeaponModelData)

    List<Vector3> model, firepoint, effect;
    static void Place(const List<Vector3>& values, Node& node); // what lacks stays as it is
};

class TPSWeaponData final : public Record {
    DESCRIBED(TPSWeaponData)

    Text id, gun_id, gun_type, gun_model, bullet_model, shoot_sound, target_sound, target_effect,
        target_effect_extend, target_action, attacked_special_movement, bullet_damage,
        shoot_space_time, shoot_range, bullet_speed, bullet_fall_acceleration, gun_status;
    Shared<FPSWeaponModelData> modeldata; // of all guns; set when one is taken

    float Pause() const; // seconds between two shots
    float Range() const; // how far they fly
    float Speed() const;
};

class TPSWeaponConfig {
public:
    static inline PerWorld<Map<std::string, Shared<TPSWeaponData>>> danweaponconfig; // by gun_id
    static inline PerWorld<Shared<FPSWeaponModelData>> tpsmodeldata; // none until it is read

    static void Init(const Json& configs);
};

} // namespace DANGame
