// LRSVoiceButtons: whether the user hears the others, and is heard, on the pages of games with wolves: the template
// UI/SceneModule/parts/voice-buttons.
#pragma once

class LRSVoiceButtons final : public Behaviour {
    DESCRIBED(LRSVoiceButtons)

    void ListenBtnClick();
    void SpeakBtnClick();

protected:
    void Enabled() override;

private:
    void Show();
    static void ShowAll(); // all there are, as other pages may lie over some

    // From the template. Their children `open` and `close` say how it is now.
    Ref<Node> listenBtn, speakBtn;
};
