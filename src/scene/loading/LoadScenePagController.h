// LoadScenePagController: opens and closes a page with one button, for scripts that load a scene.
#pragma once

#include "ui/mvc/BaseController.h"

class LoadScenePagView;

class LoadScenePagController final : public brask::uikit::BaseController {
    DESCRIBED(LoadScenePagController)

    static Ref<LoadScenePagController> GetInstance() { return instance; }

    void Init() override;
    void OnOpenView();
    void OnCloseView();
    void LoadScenePagStart(const Callback<>& action); // of the button, while the page is open

private:
    static inline Ref<LoadScenePagController> instance;
    Ref<LoadScenePagView> mView;
};
