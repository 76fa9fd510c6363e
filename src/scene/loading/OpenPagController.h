// OpenPagController: opens and closes the page before the login.
#pragma once

#include "ui/mvc/BaseController.h"

class OpenPagView;

class OpenPagController final : public brask::uikit::BaseController {
    DESCRIBED(OpenPagController)

    static Ref<OpenPagController> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView();
    void OnCloseView();

private:
    static inline Ref<OpenPagController> instance;
    Ref<OpenPagView> mView;
};
