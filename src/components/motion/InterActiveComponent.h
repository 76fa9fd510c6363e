// InterActiveComponent: the base of platforms that do something with who stands on them. The avatar knows its
// platform, and tells when it jumps there.
#pragma once

#include "engine/physics/ContactHandler.h"

class Player;

ENUM(EnumInterActiveType, FlipDivingPlatform, CloudPlatform, BletPlatform, SpinyRoller,
     SpinyRollerWithPlatform, Spring, Portal)

class InterActiveComponent : public Behaviour, public engine::ContactHandler {
    DESCRIBED(InterActiveComponent)

    EnumInterActiveType mType = EnumInterActiveType::FlipDivingPlatform;

    virtual void OnPlayerEnterPlatform(const Ref<Player>& player);
    virtual void OnPlayerStayPlatform(const Ref<Player>&) {}
    virtual void OnPlayerExitPlatform(const Ref<Player>& player);
    virtual void OnPlayerJumpOnPlatform(const Ref<Player>&) {} // on any platform

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void FirstRun() override;
};
