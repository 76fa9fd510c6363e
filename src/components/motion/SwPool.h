// SwPool: the surface of a pool. Who comes through it is out of the air pockets below.
#pragma once

#include "engine/physics/ContactHandler.h"

class SwPool final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(SwPool)

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;

protected:
    void Destroyed() override;
};
