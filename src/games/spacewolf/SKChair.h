// SKChair: the place round the red button, which feels whether the user stands there.
#pragma once

#include "engine/physics/ContactHandler.h"

class SKChair final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(SKChair)

    // Not only on entering: at the start of a game the user may be there already.
    void OnTriggerStay(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

private:
    void SetIn(bool isin);

    bool isin = false;
};
