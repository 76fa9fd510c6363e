// RubbishController: has the user's avatar drop litter while somebody tells it how time goes by.
#pragma once

#include "core/Singleton.h"
#include "engine/physics/ContactHandler.h"

// A piece of it. It notices the avatar.
class Rubbish final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(Rubbish)

    void SetPosition(Vector3 position) { ThisNode().SetPosition(position); }

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;
};

class RubbishController final : public Singleton<RubbishController> {
    DESCRIBED(RubbishController)

    void Timer(float offset); // seconds since the last call

    float cretateInterval = 1; // seconds from one piece to the next

private:
    float curcreateTime = 0;
};
