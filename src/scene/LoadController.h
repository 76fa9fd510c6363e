// LoadController: the full-screen loading view that covers every change of scene.
#pragma once

#include "ui/mvc/BaseController.h"

class LoadController final : public brask::uikit::BaseController {
    DESCRIBED(LoadController)

    static Ref<LoadController> GetInstance() { return instance; }

    void Init() override;
    void CloseView();
    // Fills the bar in `timer` seconds, then calls `action`.
    void PreStart(float timer, const Callback<>& action);

    static inline bool isshowloadui = false; // the view is open

private:
    static inline Ref<LoadController> instance;
};
