// ChangeParameter: holds how brightly its node's material shines, to try values in a running scene.
#pragma once

class ChangeParameter final : public Behaviour {
    DESCRIBED(ChangeParameter)
    float tweak = 0;

    void PerFrame() override;
};
