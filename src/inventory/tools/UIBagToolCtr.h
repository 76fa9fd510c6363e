// UIBagToolCtr: the buttons for a tool from the bag: its light, and putting it away.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class BagToolView final : public Behaviour {
    DESCRIBED(BagToolView)

    void SetData(int mode); // 1 for a lamp
    void PutAway();
    void SwitchLight(bool on);

private:
    Ref<Node> button_Light;
};

class UIBagToolView final : public brask::uikit::BaseView {
    DESCRIBED(UIBagToolView)
    UIBagToolView() : BaseView({.mPrefabPath = "Bag/UIBagTool"}) {}
};

class UIBagToolCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIBagToolCtr)

    void Init() override;

private:
    void OnOpenView(const Any& mode);
    void OnCloseView();

    Ref<UIBagToolView> uIBagView;
};
