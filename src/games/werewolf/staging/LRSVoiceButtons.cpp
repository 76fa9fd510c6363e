/*
 * Shows and switches the user's listening and speaking. The state is kept in LRSVoiceCtr, not
 * here, so after each click every set of buttons found is redrawn from it.
 */
#include "games/werewolf/staging/LRSVoiceButtons.h"

#include "chat/voice/PersonalChatVoice.h"
#include "games/table/LRSVoiceCtr.h"

DESCRIBE(LRSVoiceButtons, Behaviour, FIELDS(listenBtn, speakBtn),
         METHODS(ListenBtnClick, SpeakBtnClick))

static void ShowOpen(Node& button, bool isOpen) {
    button.Find("open")->SetActive(isOpen);
    button.Find("close")->SetActive(!isOpen);
}

void LRSVoiceButtons::Enabled() { Show(); }

void LRSVoiceButtons::Show() {
    // Reversed, because the voice control stores whether listening is blocked, while the button
    // shows whether it is open.
    ShowOpen(*listenBtn, !LRSVoiceCtr::Instance()->IsShielded());
    ShowOpen(*speakBtn, LRSVoiceCtr::Instance()->IsOpen());
}
void LRSVoiceButtons::ShowAll() {
    for (const auto& buttons : Node::FindBehaviours<LRSVoiceButtons>())
        buttons->Show();
}

void LRSVoiceButtons::ListenBtnClick() {
    auto voice = LRSVoiceCtr::Instance();
    voice->ShieldVoice(!voice->IsShielded());
    ShowAll();
}

void LRSVoiceButtons::SpeakBtnClick() {
    auto voice = LRSVoiceCtr::Instance();
    PersonalChatVoice::Instance()->SayItAgain();
    // Drawn now and again when the callback comes, since the state may change only then. The
    // callback holds no button, so it doesn't matter if this one is gone.
    voice->OpenVoice(!voice->IsOpen(), [](bool) { ShowAll(); });
    ShowAll();
}
