#include "games/whoisspy/views/UIWISSpeakCom.h"

#include "engine/ui/Label.h"
#include "games/whoisspy/WISVoiceCtr.h"

DESCRIBE(UIWISSpeakCom, Behaviour, FIELDS(Word, VoiceOn, VoiceOff), METHODS(Done, SwitchVoice))

void UIWISSpeakCom::Show(int seconds, const Callback<>& end) {
    ThisNode().SetActive(true);
    end_ = end;
    // After a lost link the same turn is told again, and the microphone stays as it is.
    if (!step_.IsRunning())
        OpenVoice(true);
    step_.Start(float(seconds), {this, [this] { OpenVoice(false); }});
}
void UIWISSpeakCom::Hide() {
    step_.Close();
    end_ = {};
    ThisNode().SetActive(false);
}
void UIWISSpeakCom::ShowWord(const std::string& word) { Word->SetText(word); }

void UIWISSpeakCom::Done() {
    auto end = end_;
    Hide();
    end();
}

void UIWISSpeakCom::SwitchVoice() {
    if (step_.IsRunning()) // not after the turn, when somebody else talks
        OpenVoice(!VoiceOn->IsSwitchedOn());
}
void UIWISSpeakCom::OpenVoice(bool open) {
    ShowVoice(open);
    WISVoiceCtr::Instance()->OpenVoice(open, {this, &UIWISSpeakCom::ShowVoice});
}
void UIWISSpeakCom::ShowVoice(bool isOpen) {
    VoiceOn->SetActive(isOpen);
    VoiceOff->SetActive(!isOpen);
}
