// QualityView: a small panel for developers that goes through graphics levels and samples, and hides the editor's hair.
// The command "quality" of the console opens it.
#pragma once

namespace engine {
class Label;
}

class QualityView final : public Behaviour {
    DESCRIBED(QualityView)

    static void Open();
    void Close() { Destroy(&ThisNode()); }
    void SwitchQuality();
    void SwitchAntiAliasing();
    void HideHair(); // of the avatar in the editor
    void UpdateGI(); // looks at the sky's light again

protected:
    void Created() override;

private:
    void ShowText();

    Ref<engine::Label> QualityText, AntiAliasingText;
    int quality = 0, antiAliasing = 0;
};
