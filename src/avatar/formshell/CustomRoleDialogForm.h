// CustomRoleDialogForm: asks for the name of a new suit.
//
//   UIExtension::OpenUIForm(UIFormId::CustomRoleDialogForm, Callback<std::string>(this, &Page::OnName));
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace engine {
class InputField;
}

namespace VantaClient {

class CustomRoleDialogForm final : public UGuiForm {
    DESCRIBED(CustomRoleDialogForm)

    void OnOpen(const Any& confirmAction) override;
    void Confirm(); // stays open while there is no name

private:
    Ref<engine::InputField> Input;
    Callback<std::string> confirmAction_;
};

} // namespace VantaClient
