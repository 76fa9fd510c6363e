// UIWISSpeakCom: the user's own turn to talk: the word in large letters, the microphone, and the button that ends the turn
// early. When its time is over the microphone closes.
#pragma once

#include "games/framework/StepTimer.h"

namespace engine {
class Label;
}

class UIWISSpeakCom final : public Behaviour {
    DESCRIBED(UIWISSpeakCom)

    void Show(int seconds, const Callback<>& end);
    void Hide();
    void ShowWord(const std::string& word);

    // -- For the template ----------------------------------------------------------------------------------------------
    void Done();
    void SwitchVoice();

private:
    void OpenVoice(bool open);
    void ShowVoice(bool isOpen);

    Ref<engine::Label> Word; // from the template
    Ref<Node> VoiceOn, VoiceOff;
    StepTimer step_;
    Callback<> end_;
};
