#include "hub/boxes/EyelessBoxViews.h"

DESCRIBE(EyelessBoxBaseView, brask::uikit::BaseView)

#define EYELESS_BOX_VIEW(Name, Prefab, Layer)                                                      \
    DESCRIBE(Name, EyelessBoxBaseView)                                                             \
    void Name::ParseViewCfgData() {                                                                \
        BaseView::ParseViewCfgData();                                                              \
        SetPage(Prefab, Layer);                                                                    \
    }
EYELESS_BOX_VIEW(EyelessBoxFirstVerticalView, "EyelessBoxFirst/EyelessBoxFirstVerticalView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxFirstLandscapeView, "EyelessBoxFirst/EyelessBoxFirstLandscapeView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxSecondVerticalView, "EyelessBoxSecond/EyelessBoxScondVerticalView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxSecondLanscapeView, "EyelessBoxSecond/EyelessBoxScondLandscapeView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxRewardVerticalView, "EyelessBoxRewardView/EyelessBoxRewardVerticalView",
                 UILayer::System)
EYELESS_BOX_VIEW(EyelessBoxRewardLandscapeView,
                 "EyelessBoxRewardView/EyelessBoxRewardLandscapeView", UILayer::System)
