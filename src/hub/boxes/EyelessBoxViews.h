// The views of the surprise boxes' pages: each has one for upright phones and one for wide ones.
#pragma once

#include "ui/mvc/BaseView.h"

class EyelessBoxBaseView : public brask::uikit::BaseView {
    DESCRIBED(EyelessBoxBaseView)

protected:
    void SetPage(const char* prefab, const char* layer) {
        ViewCfgData().mPrefabPath = std::string("EyelessBox/") + prefab;
        ViewCfgData().mRootNodeLayer = layer;
    }
};

#define EYELESS_BOX_VIEW(Name)                                                                     \
    class Name final : public EyelessBoxBaseView {                                                 \
        DESCRIBED(Name)                                                                            \
    protected:                                                                                     \
        void ParseViewCfgData() override;                                                          \
    };
EYELESS_BOX_VIEW(EyelessBoxFirstVerticalView)
EYELESS_BOX_VIEW(EyelessBoxFirstLandscapeView)
EYELESS_BOX_VIEW(EyelessBoxSecondVerticalView)
EYELESS_BOX_VIEW(EyelessBoxSecondLanscapeView)
EYELESS_BOX_VIEW(EyelessBoxRewardVerticalView)
EYELESS_BOX_VIEW(EyelessBoxRewardLandscapeView)
#undef EYELESS_BOX_VIEW
