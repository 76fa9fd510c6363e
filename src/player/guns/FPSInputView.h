// FPSInputView: what the right thumb does with a toy gun in a game: shoot, load and jump, with the cross that one aims
// by. Any game's page may have one, whichever gun it gives:
//
//   /gun: {use: UI/PersonCenter/FPSInputView, show: false, FPSGame.FPSInputView.overShoulder: true} # in the template
//
//   gun->OpenForm(); // a Ref<FPSGame::FPSInputView>
#pragma once

#include "core/module/MoxForm.h"

class HoldButton;

namespace FPSGame {

class FPSInputView final : public MoxForm {
    DESCRIBED(FPSInputView)

    void OpenForm() override; // in place of the room's own buttons for that

    // -- For the template --------------------------------------------------------------------------------------------
    void Jump();
    void Reload();
    void PutAway();

protected:
    void AddListenerBtns() override;

private:
    void Fire(bool isHeld);

    Ref<HoldButton> fire;
    Ref<Node> crosshair;
    bool overShoulder = false; // with a gun of Player::PlayTPS
};

} // namespace FPSGame
