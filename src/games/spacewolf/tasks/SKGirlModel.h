// SKGirlModel: the girl on the ship, to whom one brings what was done. Who comes near without a task gets one.
#pragma once

#include "engine/physics/ContactHandler.h"

class SKGirlModel final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(SKGirlModel)
    void OnTriggerEnter(const Ref<engine::Collider>& other) override;

protected:
    void FirstRun() override;
};
