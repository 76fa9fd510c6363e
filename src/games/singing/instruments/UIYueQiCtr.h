// UIYueQiCtr: opens and closes the panel on which people play an instrument: one of a room, or of their bag.
#pragma once

#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseView.h"

class YueQiView;

class UIYueQiView final : public brask::uikit::BaseView {
    DESCRIBED(UIYueQiView)
    UIYueQiView() // over the chat's bar
        : BaseView({.mPrefabPath = "YueQi/YueQi", .mRootNodeLayer = UILayer::Popup}) {}

    void OnCreate() override;
    Ref<YueQiView> yueQiView;
};

class UIYueQiCtr final : public brask::uikit::BaseController {
    DESCRIBED(UIYueQiCtr)

    static Ref<UIYueQiCtr> GetInstance() { return instance; }

    void Init() override;
    void OnCloseView();

    Ref<UIYueQiView> uIYueQiView; // none while it is closed

private:
    void OnOpenView(const Any& buttons);

    static inline Ref<UIYueQiCtr> instance;
};
