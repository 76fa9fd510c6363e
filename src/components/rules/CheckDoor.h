// CheckDoor: the door of a built-in scene. It knows whether the user is in it, and where one comes out on each side.
#pragma once

#include "engine/physics/ContactHandler.h"

class CheckDoor final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(CheckDoor)

    bool isEnter = false;
    Vector3 outbirthpos, inbirthpos;

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void FirstRun() override;
};
