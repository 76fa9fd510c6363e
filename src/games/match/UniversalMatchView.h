// UniversalMatchView: the page of a match, over the room.
#pragma once

#include "ui/mvc/BaseView.h"

class UniversalMatchMono;

class UniversalMatchView final : public brask::uikit::BaseView {
    DESCRIBED(UniversalMatchView)
    UniversalMatchView()
        : BaseView({.mPrefabPath = "UniversalMatchUI/UniversalMatchUI",
                    .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    Ref<UniversalMatchMono> universalMatchMono;
};
