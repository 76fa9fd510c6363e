// LaunchComponent: shoots at a steady pace at whoever crosses its way.
#pragma once

#include "components/framework/GameObjComponent.h"
#include "engine/physics/ContactHandler.h"

namespace engine {
class RigidBody;
}

namespace ObjComponentConfig {

class LaunchBulletComponentData final : public ComponentData {
    DESCRIBED(LaunchBulletComponentData)

    float bulletg = 1;         // its mass
    int isboom = 0;            // 1: it can hit the user
    int playertriggerboom = 0; // 1: by a touch
    int boomtype = 0;          // 0: by whatever it meets first, 1: after the delay, who is near
    float boomdelay = 1, boomrange = 1, boompower = 0; // the last one is the game's
};

class LaunchComponentData final : public ComponentData {
    DESCRIBED(LaunchComponentData)

    float launchpower = 0; // units a second
    float launchrate = 0;  // bullets a second
    int getdir = 0;        // kept, not used
    // Angles from its own; a place from its own, along the world's axes.
    Vector3 launchdir, launchpos;
    Shared<LaunchBulletComponentData> bulletdata = Create<LaunchBulletComponentData>();
};

} // namespace ObjComponentConfig

class LaunchBulletComponent;

class LaunchComponent final : public GameObjComponent {
    DESCRIBED(LaunchComponent)

    void OnInit() override;
    void OnClear() override;
    void Shoot();
    void ClearBullet();

private:
    Routine LoopShoot(double pause);

    Ref<Node> template_;
    std::vector<Ref<LaunchBulletComponent>> mbullets;
};

class LaunchBulletComponent final : public GameObjComponent, public engine::ContactHandler {
    DESCRIBED(LaunchBulletComponent)

    void OnInit() override;
    void OnClear() override { Destroy(&ThisNode()); }
    void Shoot(Vector3 shootdir, float shootpower);
    void OnContactEnter(const engine::Contact& contact) override;

protected:
    void PerFrame() override;

private:
    void Boom(bool hits);

    Ref<engine::RigidBody> bulletrig;
    float lifecount = 0; // seconds since the shot
};
