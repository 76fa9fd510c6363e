// Home3DController: opens and closes the page over the user's own home while that is got ready.
#pragma once

#include "ui/mvc/BaseController.h"

class Home3DView;

class Home3DController final : public brask::uikit::BaseController {
    DESCRIBED(Home3DController)

    void Init() override;

private:
    void Open();
    void Close();
    void OnViewDestroyed() { mview = nullptr; }

    Ref<Home3DView> mview;
};
