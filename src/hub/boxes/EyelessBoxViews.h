// The views of the surprise boxes' pages: each has one for upright phones and one for wide ones.
#pragma once

#include "ui/mvc/BaseView.h"

// The common base exists for OnDestroy: a view made by the macro below inherits the check for an
// unseen prize and adds nothing but its prefab path and layer.
class EyelessBoxView : public brask::uikit::BaseView {
    DESCRIBED(EyelessBoxView)
    using BaseView::BaseView;

    void OnDestroy() override;
};

// Folder and Page must be string literals, as the path is joined from neighbouring literals: the
// first view gets "EyelessBox/EyelessBoxFirst/EyelessBoxFirstVerticalView".
#define EYELESS_BOX_VIEW(Name, Folder, Page, Layer)                                                \
    class Name final : public EyelessBoxView {                                                     \
        DESCRIBED(Name)                                                                            \
        Name()                                                                                     \
            : EyelessBoxView(                                                                      \
                  {.mPrefabPath = "EyelessBox/" Folder "/" Page, .mRootNodeLayer = Layer}) {}      \
    };
// Name and Page are given apart because they can differ: EyelessBoxSecondLanscapeView loads the
// page EyelessBoxScondLandscapeView. A new view here also needs its DESCRIBE line in the source
// file.
EYELESS_BOX_VIEW(EyelessBoxFirstVerticalView, "EyelessBoxFirst", "EyelessBoxFirstVerticalView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxFirstLandscapeView, "EyelessBoxFirst", "EyelessBoxFirstLandscapeView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxSecondVerticalView, "EyelessBoxSecond", "EyelessBoxScondVerticalView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxSecondLanscapeView, "EyelessBoxSecond", "EyelessBoxScondLandscapeView",
                 UILayer::Guide)
EYELESS_BOX_VIEW(EyelessBoxRewardVerticalView, "EyelessBoxRewardView",
                 "EyelessBoxRewardVerticalView", UILayer::System)
EYELESS_BOX_VIEW(EyelessBoxRewardLandscapeView, "EyelessBoxRewardView",
                 "EyelessBoxRewardLandscapeView", UILayer::System)
#undef EYELESS_BOX_VIEW
