// MoreView: what one may do about a post, from the bottom of the screen. ON_CLOSE_MORE closes it.
#pragma once

#include "ui/mvc/BaseView.h"

class MoreView final : public brask::uikit::BaseView {
    DESCRIBED(MoreView)
    MoreView() : BaseView({.mPrefabPath = "Common/UIMore", .mRootNodeLayer = UILayer::Popup}) {}

    void Start(const Any& accusation) { accusation_ = accusation; } // what one may say of it

    void OnCreate() override;

private:
    Any accusation_;
};
