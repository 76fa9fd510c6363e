// SwAir: a pocket of air under water: people walk in it as on land.
#pragma once

#include "engine/physics/ContactHandler.h"

class Player;

class SwAir final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(SwAir)

    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void Created() override;
    void Disabled() override;

private:
    void Leave(const Ref<Player>& player);

    static inline PerWorld<List<Ref<SwAir>>> touchAirList; // where the user is
};
