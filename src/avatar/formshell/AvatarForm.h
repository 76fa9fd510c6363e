// AvatarForm: a form in front of the user's avatar, which stands on the editor's stage meanwhile and turns with a finger on
// the form's part `touch`.
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

class AvatarForm : public UGuiForm {
    DESCRIBED(AvatarForm)

    void OnOpen(const Any& userData) override;
    void ClickSaveBtn();  // what isn't paid for is offered first
    void ClickResetBtn(); // as it was when the form opened

    // Now, or once the user has said what becomes of a look that isn't saved.
    static void AskAndThen(const Callback<>& go);

protected:
    void Destroyed() override;
    static void Save(const Callback<>& saved);
};

} // namespace VantaClient
