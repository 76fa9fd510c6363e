// BasketBallReplace: a hoop whose net looks different while a ball goes through it.
#pragma once

#include "engine/physics/ContactHandler.h"

namespace engine {
class MeshRenderer;
}

class BasketBallReplace final : public Behaviour, public engine::ContactHandler {
    DESCRIBED(BasketBallReplace)

    void OnTriggerEnter(const Ref<engine::Collider>&) override { Show(true); }
    void OnTriggerExit(const Ref<engine::Collider>&) override { Show(false); }

private:
    void Show(bool isHit);

    Ref<Node> replaceBasketBall;
    Ref<engine::MeshRenderer> render;
};
