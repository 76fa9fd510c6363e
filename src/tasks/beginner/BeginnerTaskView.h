// BeginnerTaskView: a newcomer's first tasks; its work is UIBeginnerTask's.
#pragma once

#include "ui/mvc/BaseView.h"

class BeginnerTaskView final : public brask::uikit::BaseView {
    DESCRIBED(BeginnerTaskView)
    BeginnerTaskView()
        : BaseView({.mPrefabPath = "BeginnerTask/UIBeginnerTask",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}
};
