/*
 * Shows the picture whose index equals the style given at opening, and turns it a fixed step about
 * z each frame.
 */
#include "avatar/formshell/LoadingForm.h"

namespace VantaClient {

DESCRIBE(LoadingForm, UGuiForm, FIELDS(Styles))

void LoadingForm::OnOpen(const Any& style) {
    UGuiForm::OnOpen(style);
    for (std::size_t i = 0; i < Styles.size(); ++i) {
        const bool isShown = i == std::size_t(style.As<LoadingStyle>());
        Styles[i]->SetActive(isShown);
        if (isShown)
            curStyle = Styles[i];
    }
}

void LoadingForm::PerFrame() {
    // Stays null when the style's number has no picture in Styles.
    if (curStyle)
        curStyle->SetLocalRotation(curStyle->LocalRotation() * Quaternion::FromAngles({0, 0, -1}));
}

} // namespace VantaClient
