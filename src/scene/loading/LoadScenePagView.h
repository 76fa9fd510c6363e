// LoadScenePagView: see LoadScenePagController.
#pragma once

#include "ui/mvc/BaseView.h"

class LoadScenePagView final : public brask::uikit::BaseView {
    DESCRIBED(LoadScenePagView)

    void LoadScenePagStart(const Callback<>& action) { mCallBtn = action; }

protected:
    void ParseViewCfgData() override;
    void OnCreate() override;

private:
    Callback<> mCallBtn;
};
