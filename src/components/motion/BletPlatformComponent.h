// BletPlatformComponent: a belt that carries who stands on it to its right.
#pragma once

#include "components/motion/InterActiveComponent.h"

class BletPlatformComponent final : public InterActiveComponent {
    DESCRIBED(BletPlatformComponent)

    float Speed = 5;

    void OnPlayerStayPlatform(const Ref<Player>& player) override;
    void OnPlayerExitPlatform(const Ref<Player>& player) override;

protected:
    void Disabled() override; // with the user still on it

private:
    Ref<Player> carries_;
};
