// CustomRoleDialogForm: asks for the name of a new suit.
#pragma once

namespace engine {
class InputField;
}

namespace VantaClient {

class CustomRoleDialogForm final : public Behaviour {
    DESCRIBED(CustomRoleDialogForm)

    static void Open(const Callback<std::string>& confirmAction);

    void Confirm(); // stays open while there is no name
    void Close();

private:
    Ref<engine::InputField> Input;
    Callback<std::string> confirmAction;
};

} // namespace VantaClient
