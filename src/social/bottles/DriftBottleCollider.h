// DriftBottleCollider: where bottles come ashore: whatever triggers a placed thing with the tag "DriftBottle" has. Its
// value "0" makes all bottles alike.
#pragma once

#include "engine/physics/ContactHandler.h"

class SceneElement;

class DriftBottleCollider final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(DriftBottleCollider)

    static void OnPlaced(SceneElement& element);

    void OnTriggerEnter(const Ref<engine::Collider>& other) override;
    void OnTriggerExit(const Ref<engine::Collider>& other) override;

protected:
    void Destroyed() override { SetInside(false); }

private:
    void SetInside(bool isInside);

    bool IsRandom = true;
    // Where the user is. Shores may touch: whoever has come to the next one only leaves that.
    static inline Ref<DriftBottleCollider> present;
};
