// UIInterestView: a grid of tags to switch on.
#pragma once

#include "ui/mvc/BaseView.h"

class UIInterestView final : public brask::uikit::BaseView {
    DESCRIBED(UIInterestView)
    UIInterestView()
        : BaseView({.mPrefabPath = "RoleCreate/UIInterest", .mRootNodeLayer = UILayer::Popup}) {}

    void Open(const Callback<std::string>& confirmed);
    void HideBack() { back->SetActive(false); }

    void OnCreate() override;

private:
    void FillList();
    std::string Chosen() const;
    void Confirm();

    Ref<Node> back, itemList, itemPrefab;
    Callback<std::string> confirmAction;
};
