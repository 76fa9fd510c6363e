// SuiitDialogView: asks for the name of a new suit, in the avatar editor.
#pragma once

namespace engine {
class InputField;
}

class CustomRoleDialogData final : public Record {
    DESCRIBED(CustomRoleDialogData)

    Text name;                           // with which the user begins
    Callback<std::string> confirmAction; // with a name that isn't empty
};

class SuiitDialogView final : public Behaviour {
    DESCRIBED(SuiitDialogView)

    void Open(const Shared<CustomRoleDialogData>& userData);
    void ClickConfirmBtn(); // stays open while there is no name
    void Close();

private:
    Ref<engine::InputField> Input;
    Shared<CustomRoleDialogData> m_DialogData;
};
