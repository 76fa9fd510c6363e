// NewCustomRoleController: opens the older avatar editor. What is chosen there goes through UICharacterController, as in the
// newer one.
//
//   SendMessage(GameCustomEvent::OPEN_CUSTOMROLE_VIEW);
#pragma once

#include "ui/mvc/BaseController.h"

class CustomRoleView;

class NewCustomRoleController final : public brask::uikit::BaseController {
    DESCRIBED(NewCustomRoleController)

    void Init() override;

private:
    Ref<CustomRoleView> Open(bool isNew);
    void OnCustomRoleView();
    void OnCustomRoleViewFromRoleCreate(); // step by step
};
