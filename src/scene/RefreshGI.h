// RefreshGI: for buttons and scripts of scenes that change the light, or how sharp the world is drawn.
#pragma once

class RefreshGI final : public Behaviour {
    DESCRIBED(RefreshGI)

    void UpdateEnvironment();            // the light from around follows the sky
    void ChangeRenderScale(float scale); // 1: as the screen
};
