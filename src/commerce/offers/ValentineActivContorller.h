// ValentineActivContorller: an offer for a feast day, which is only a picture that leads to the shop. It comes up by
// chance when the user comes home (ON_VALENTINE_OPEN), behind the other offers.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class ValentineActiView final : public brask::uikit::BaseView {
    DESCRIBED(ValentineActiView)
    ValentineActiView()
        : BaseView({.mPrefabPath = "FirstCharge/ValentineActiv/ValentineActiv",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;

private:
    void Leave();
    void Look();
};

class ValentineActivContorller final : public brask::uikit::BaseController {
    DESCRIBED(ValentineActivContorller)

    static Ref<ValentineActivContorller> Instance() { return instance_; }

    void Init() override;
    void OpenView();
    void OnCloseView();

private:
    static inline Ref<ValentineActivContorller> instance_;
    Ref<ValentineActiView> view;
    bool isShouChong = false; // it has stood back once
};
