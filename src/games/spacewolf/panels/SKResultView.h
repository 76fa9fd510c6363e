// SKResultView: the page at the end of a game on the starship; SKResultplane is what it does.
#pragma once

#include "ui/mvc/BaseView.h"

class SKResultView final : public brask::uikit::BaseView {
    DESCRIBED(SKResultView)
    SKResultView()
        : BaseView({.mPrefabPath = "SceneModule/SpaceKill/UISKResult",
                    .mRootNodeLayer = UILayer::Popup}) {}
};
