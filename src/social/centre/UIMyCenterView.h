// UIMyCenterView: the view of the user's own page, whose work is done by MyCenterView on it.
#pragma once

#include "ui/mvc/BaseView.h"

class UIMyCenterView final : public brask::uikit::BaseView {
    DESCRIBED(UIMyCenterView)
    UIMyCenterView() : BaseView({.mPrefabPath = "MyCenter/MyCenter"}) {}

    void OnActive() override;
};
