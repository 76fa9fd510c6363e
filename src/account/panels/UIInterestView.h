// UIInterestView: a grid of tags to switch on.
#pragma once

#include "core/events/Watcher.h"
#include "ui/mvc/BaseView.h"

// Declares a popup that hands a chosen text to the callback given to Open, and also declares an
// event carrying such a text.
class UIInterestView final : public brask::uikit::BaseView {
    DESCRIBED(UIInterestView)
    UIInterestView()
        : BaseView({.mPrefabPath = "RoleCreate/UIInterest", .mRootNodeLayer = UILayer::Popup}) {}

    static constexpr Event<std::string> Confirmed{"UIInterestView.Confirmed"}; // the server has it

    void Open(const Callback<std::string>& confirmed);
    // Dereferences back, so that node must be set before anyone calls this.
    void HideBack() { back->SetActive(false); }

    void OnCreate() override;

private:
    void FillList();
    std::string Chosen() const;
    void Confirm();

    Ref<Node> back, itemList, itemPrefab;
    Callback<std::string> confirmAction;
};
