// HandleForm: what one needs to walk in scenes that are no rooms: stick, jump, actions, microphone, and the way home.
#pragma once

#include "ui/older/BaseView.h"

class MoveHandle;

class HandleForm final : public BaseView {
    DESCRIBED(HandleForm)

    void HideUI() override; // the stick lets go
    void ChangeVoiceIcon(bool isOpen);

    // -- For the template --------------------------------------------------------------------------------------
    void GoHome();
    void TurnUpright();
    void SwitchMicrophone();
    void OpenActions();
    void Jump();

private:
    Ref<MoveHandle> _movehandle;
    Ref<Node> VoiceButton;
    bool isonClick = false; // the microphone is open
};
