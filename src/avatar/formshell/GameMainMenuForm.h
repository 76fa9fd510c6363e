// GameMainMenuForm: the bar below the forms. GameMainMenuController does what its tabs say.
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace engine {
class Toggle;
}

namespace VantaClient {

class GameMainMenuForm final : public UGuiForm {
    DESCRIBED(GameMainMenuForm)

    void OnOpen(const Any& userData) override;

protected:
    void Created() override;

private:
    void SelectTopType(const Ref<engine::Toggle>& tab);

    Ref<Node> toggleParent;
    Ref<engine::Toggle> chosen_;
};

class GameMainMenuController {
public:
    // "me", "shop" or "talk"; others only close what is open.
    static void SwitchView(const std::string& name);
    static void CloseAllView();
};

} // namespace VantaClient
