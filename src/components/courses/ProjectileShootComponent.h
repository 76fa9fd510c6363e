// ProjectileShootComponent: throws things in an arc, one kind after the other or several drawn by lot.
#pragma once

#include "components/framework/ComponentData.h"
#include "components/framework/ComponentUniBase.h"

class ProjectileShootModelOpra;

namespace ObjComponentConfig {

// A kind of thing that it throws.
class ProjectileShootItemData final : public Record {
    DESCRIBED(ProjectileShootItemData)

    int LaunchType = 0; // 0: at launchAngle, 1: at launchSpeed, else with Velocity as it stands
    bool isPhysical = false; // falls by itself, else it follows its arc in arriveTime
    float arriveTime = 1;    // seconds, also from one throw to the next
    float launchAngle = 45, launchSpeed = 20;
    bool isUsedMaxAngle = false;            // at that speed: high instead of low
    float UsedMaxAngle = 0, launchRate = 1; // these are kept for the editor
    bool isexplode = false;                 // it is gone at its end, else it stays there
    bool isPlayerExplode = false;           // people stop it
    int explodeType = 0;                    // 0: ends where it hits, 1: after the delay
    float delayExplodeTime = 5, explodeExtend = 20, explodeStrength = 100;
    Vector3 localStartPosition, localEndPosition{0, 0, 1};
    Text fxName = "", fxDesc = "", fxIcon = ""; // the second is the bundle of the effect at its end
    int Weight = 1;                             // how often it is chosen, beside the others
    Vector3 Velocity;
    float mass = 1;
};

class ProjectileShootSaveData final : public ComponentData {
    DESCRIBED(ProjectileShootSaveData)

    int triggerType = 2;
    float alltimeRate = -1;   // above 0: so many seconds from volley to volley
    int roundLaunchCount = 0; // how many fly in a volley
    List<Shared<ProjectileShootItemData>> items;
};

} // namespace ObjComponentConfig

class ProjectileShootComponent final
    : public ComponentUniBase<ObjComponentConfig::ProjectileShootSaveData> {
    DESCRIBED(ProjectileShootComponent)
    using Item = Shared<ObjComponentConfig::ProjectileShootItemData>;

    static bool InitObject(const SavedComponent& saved);

    void Play() override;
    void Stop() override { m_isPlay = false; }
    bool IsSwitch() const override { return true; }
    bool IsForWhoSits() const override { return true; }
    void ExcuteLaunch(const Item& item);
    void FetProbability(std::vector<Item> items, int count); // each at most once

    void EnterToPool(const Ref<ProjectileShootModelOpra>& bullet); // it can be thrown again

protected:
    void PerFrame() override;
    void Destroyed() override;

private:
    std::optional<Vector3> Aim(Vector3 start, Vector3 end, const Item& item) const;
    Ref<ProjectileShootModelOpra> GetBullet();
    float Pause(float seconds) const; // until the next

    std::vector<float> timer; // seconds until the next: one for all, or for each kind
    std::vector<Ref<ProjectileShootModelOpra>> pool_;
};
