// FpsAi: the placed gun that somebody else in the room has taken, and what they do with it.
#pragma once

#include "player/guns/FpsAnimatorController.h"

namespace Protos {
struct BulletDirect;
struct FpsAnimatorState;
struct FpsIKTarget;
} // namespace Protos

namespace FpsController {

class FpsAi final : public FpsAnimatorController {
    DESCRIBED(FpsAi)

    // None when nothing in the room has that id.
    static Ref<FPSControllerComponent> GetFPSControllerComponent(const std::string& guid);

    void ChangeWeapon(const Ref<FPSControllerComponent>& gun); // none: it goes, and this with it
    void FpsAnimatorStateFun(const Protos::FpsAnimatorState& state);
    void FpsIKSet(const Protos::FpsIKTarget&) {} // they look straight ahead
    void FpsFire(const Protos::BulletDirect& shot);

protected:
    void Enabled() override; // no longer hidden
};

} // namespace FpsController
