// ProjectileBullet: a dart of a placed gun. It is used again and again.
#pragma once

#include "engine/physics/Physics.h"

class Ai;
namespace Mox_HL {
class MoxPoolManager;
}

class ProjectileBullet final : public Behaviour {
    DESCRIBED(ProjectileBullet)

    static Ref<ProjectileBullet> Take(); // place it before Launch
    void Launch(float speed, bool isai,
                float harm); // it flies where it looks. `isai`: somebody else's

protected:
    void PerFrame() override;

private:
    bool OnHit(const engine::PhysicsHit& hit); // whether that ends its flight
    void HarmValue(Ai& ai) const;
    void EnterPool();

    float speed = 50, harm = 0, timeRe = 0;
    bool isai = false;
};

// BulletHole: where one hit, for a moment.
class BulletHole final : public Behaviour {
    DESCRIBED(BulletHole)

    static void Show(Vector3 place, Vector3 normal);
    void Enter();

private:
    Routine IEEnd();
    float timeToDestroy = 0.8f;
};
