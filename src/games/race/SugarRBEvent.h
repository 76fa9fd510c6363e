// SugarRBEvent: on each bone of a limp racer: tells what solid things it lies on.
#pragma once

#include "engine/physics/ContactHandler.h"

class SugarRBEvent final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(SugarRBEvent)

    void OnContactStay(const engine::Contact& contact) override { CollisionStayAct(contact); }
    Callback<const engine::Contact&> CollisionStayAct;
};
