// UITipsCtr: shows what a thing is, on a card with its picture. UITipsView is the card.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class UITipsView final : public brask::uikit::BaseView {
    DESCRIBED(UITipsView)
    UITipsView() : BaseView({.mPrefabPath = "Common/Tips", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    void SetData(const std::string& icon_url, const std::string& name, const std::string& desc);
};

class UITipsCtr final : public brask::uikit::BaseController {
    DESCRIBED(UITipsCtr)

    void Init() override;

private:
    void OnOpenView(const Any& thing); // the name of its icon, its own and its description
    void OnCloseView();

    Ref<UITipsView> uITipsView;
};
