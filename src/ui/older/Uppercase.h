// Uppercase: writes its label's text in capitals.
#pragma once

class Uppercase final : public Behaviour {
    DESCRIBED(Uppercase)

    void FirstRun() override;
};
