// Spinner: turns something for as long as it shows.
#pragma once

class Spinner final : public Behaviour {
    DESCRIBED(Spinner)

    Ref<Node> Progress;
    float RotationSpeed = 100; // degrees a second, counter-clockwise

    void PerFrame() override;
};
