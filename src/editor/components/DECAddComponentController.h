// DECAddComponentController: opens the component editor for the chosen thing. It goes as soon as something else is chosen.
#pragma once

#include "ui/mvc/BaseController.h"

class DECAddComponentView;

class DECAddComponentController final : public brask::uikit::BaseController {
    DESCRIBED(DECAddComponentController)

    void Init() override;

private:
    void OnOpenVIEW();
    void OnCloseVIEW();
    void OnHideVIEW();

    Ref<DECAddComponentView> m_dECAddComponentView; // stays as long as the editor
};
