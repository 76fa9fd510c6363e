// Projectile: a dart on its way. It flies straight on until it meets something, and leaves a mark there. Who was
// hit is said by whoever shot it: elsewhere it only flies.
#pragma once

#include "engine/physics/Physics.h"

namespace engine {
class Trail;
}
namespace DANGame {
class TPSGameWeapon;
}

namespace FPSEngine {

class Projectile final : public Behaviour {
    DESCRIBED(Projectile)

    // In the looks of that gun's darts. They are from its pool.
    void SetModel(const Ref<DANGame::TPSGameWeapon>& weapon, const Ref<Node>& model,
                  const Ref<Node>& decal);

    Vector3 direction = Vector3::Forward, shooterVelocity;
    float speed = 50;
    bool isSync = false;             // somebody else's
    float penetrationStrenght = 100; // how far it flies
    int lifeTime = 5;                // seconds
    bool destroyOnImpact = true;
    bool useSourceVelocity = true;
    float decallifeTime = 2;
    Ref<Node> bulletdefault; // its looks without a gun's

protected:
    void FirstRun() override;
    void PerFrame() override;

private:
    void Hit(const engine::PhysicsHit& hit);
    void End();

    Ref<DANGame::TPSGameWeapon> mweapon;
    Ref<Node> showmodel, decalmodel;
    Vector3 velocity, previousPosition;
    float flown_ = 0; // seconds
    bool isOver_ = false;
};

} // namespace FPSEngine
