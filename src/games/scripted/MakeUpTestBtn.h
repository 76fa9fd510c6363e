// MakeUpTestBtn: a button that starts the make-up game, which comes with the scripts. So far only developers' builds
// let people in.
#pragma once

class MakeUpTestBtn final : public Behaviour {
    DESCRIBED(MakeUpTestBtn)

    static void StartMakeUpGame();

protected:
    void Created() override;
};
