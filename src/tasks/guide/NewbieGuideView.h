// NewbieGuideView: the page on which the steps of guides show, over all others.
#pragma once

#include "ui/mvc/BaseView.h"
#include "ui/mvc/NewbieGuideConfig.h"

class UINewbieGuide;

class NewbieGuideView final : public brask::uikit::BaseView {
    DESCRIBED(NewbieGuideView)
    NewbieGuideView()
        : BaseView(
              {.mPrefabPath = "NewbieGuide/UINewbieGuide", .mRootNodeLayer = UILayer::System}) {}

    void OnCreate() override;
    void ShowAllList(const Shared<NewbieGuideConfig>& config);
    void SetViewShow(bool show); // the step stays as it is
    bool ViewIsShow() const;
    bool Shows(const CFG_Vantor_guide& step, const Ref<Node>& page) const;

private:
    Ref<UINewbieGuide> mUI;
    bool mShow = true;
};
