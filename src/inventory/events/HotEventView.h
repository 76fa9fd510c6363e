// HotEventView: something that goes on in the app, and the way there; see HotEventCtr.
#pragma once

#include "inventory/events/HotEventCtr.h"
#include "ui/mvc/BaseView.h"

class HotEventView final : public brask::uikit::BaseView {
    DESCRIBED(HotEventView)
    HotEventView()
        : BaseView({.mPrefabPath = "HotEvents/UIHotEvent",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer3}) {}

    void OnCreate() override;
    void InitView(HotType kind, const Shared<MainHomeActivitySub>& activity);

private:
    void GoThere();
    void GoBack();

    HotType kind_ = HotType::ChipCollectView;
    Shared<MainHomeActivitySub> activity_;
};
