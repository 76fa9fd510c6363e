// BasketBallController: a ball that flies to a hoop, or falls short of it. What it has scored counts when it gets
// there.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {
class RigidBody;
}

class BasketBallController final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(BasketBallController)

    // `value` is how far it gets: with 1 it arrives in the hoop.
    void PlaySecond(float value, Vector3 targetPoint, const Callback<>& arrived);
    static Vector3 EndPoint(float t, Vector3 startPoint, Vector3 endPoint) {
        return startPoint + (endPoint - startPoint) * t;
    }

    void OnContactEnter(const engine::Contact& contact) override; // one hears it

    float LaunchAngle = 45;

protected:
    void Created() override;

private:
    Ref<engine::RigidBody> rigid;
};
