/*
 * Turns a node two degrees about y in each fixed step, through its rigid body if it has one and
 * usePhysic is set.
 */
#include "games/race/SugarAutoRotate.h"

#include "engine/physics/RigidBody.h"

DESCRIBE(SugarAutoRotate, Behaviour, FIELDS(usePhysic))

constexpr float Step = -2; // degrees in each fixed step

void SugarAutoRotate::Created() { rigid = Get<engine::RigidBody>(); }

void SugarAutoRotate::FixedStep() {
    if (!usePhysic || !rigid)
        return ThisNode().Turn({0, Step, 0});
    curAngle += Step;
    rigid->TurnTo(Quaternion::FromAngles({0, curAngle, 0}));
}
