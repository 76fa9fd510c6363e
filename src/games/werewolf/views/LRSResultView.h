// LRSResultView: the page at the end of a game of wolves; LRSResultplane is what it does.
#pragma once

#include "ui/mvc/BaseView.h"

class LRSResultView final : public brask::uikit::BaseView {
    DESCRIBED(LRSResultView)
    LRSResultView()
        : BaseView(
              {.mPrefabPath = "SceneModule/LRS/UILRSResult", .mRootNodeLayer = UILayer::Popup}) {}
};
