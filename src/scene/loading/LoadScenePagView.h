// LoadScenePagView: see LoadScenePagController.
#pragma once

#include "ui/mvc/BaseView.h"

class LoadScenePagView final : public brask::uikit::BaseView {
    DESCRIBED(LoadScenePagView)
    LoadScenePagView()
        : BaseView({.mPrefabPath = "LoadScenePag/UILoadScenePag",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    // Replaces the earlier action instead of adding to it. The click handler reads mCallBtn
    // itself, so the button needs no new wiring when the action changes.
    void LoadScenePagStart(const Callback<>& action) { mCallBtn = action; }

protected:
    void OnCreate() override;

private:
    Callback<> mCallBtn;
};
