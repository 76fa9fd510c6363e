// UIBagEnterCtr: the button that opens the bag, in every room. CustomUtils::UIBagShow hides it while the hands are full.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class BagEnterView final : public Behaviour {
    DESCRIBED(BagEnterView)

    Ref<Node> GetOpenButton() const { return tran_bg; } // for guides, which point at it
    void ClickOn();

protected:
    void Created() override;
    void Destroyed() override;

private:
    void LayerSortChange();

    Ref<Node> tran_bg;
};

class UIBagEnterView final : public brask::uikit::BaseView {
    DESCRIBED(UIBagEnterView)

protected:
    void ParseViewCfgData() override;
};

class UIBagEnterCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIBagEnterCtr)

    void Init() override;

private:
    void OnOpenView();
    void OnCloseView();

    Ref<UIBagEnterView> uIBagEnterView;
};
