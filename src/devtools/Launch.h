// Launch: a sign of waiting in a scene that only starts the client: turns while the next one loads.
#pragma once

class Launch final : public Behaviour {
    DESCRIBED(Launch)

    void FirstRun() override;
    void PerFrame() override { ThisNode().Turn({0, 0, -1}); }
};
