// UIGameMenuForm: the ways out of the avatar editor's older form, and what the user has.
#pragma once

#include "avatar/formshell/UGuiForm.h"

namespace VantaClient {

class UIGameMenuForm final : public UGuiForm {
    DESCRIBED(UIGameMenuForm)

    void OpenBehaviorView(); // the newer one
    void OpenShopView();     // the older one
    void OpenAnimationCreate();
    void GoToVanta(); // into the world
};

} // namespace VantaClient
