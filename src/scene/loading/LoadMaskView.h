// LoadMaskView: lies over everything while the screen turns.
#pragma once

#include "ui/mvc/BaseView.h"

class LoadMaskView final : public brask::uikit::BaseView {
    DESCRIBED(LoadMaskView)
protected:
    void ParseViewCfgData() override;
};
