// UIFanAndFollowView: three lists of people; see UIFanAndFollowCtr.
#pragma once

#include "social/friends/PeopleList.h"
#include "ui/mvc/BaseView.h"

// A popup that is told on opening which tab to begin with and whose people to list, so one
// instance stands for one user at a time.
class UIFanAndFollowView final : public brask::uikit::BaseView {
    DESCRIBED(UIFanAndFollowView)
    UIFanAndFollowView()
        : BaseView({.mPrefabPath = "MyCenter/FanAndFollow", .mRootNodeLayer = UILayer::Popup}) {}

    using Tab = PeopleList::Kind; // all but Found
    void OnOpen(Tab tab, const std::string& userId);

    void OnCreate() override;

private:
    void Choose(Tab tab);

    std::string _OwenerUser;
};
