// HotEventView: something that goes on in the app, and the way there; see HotEventCtr.
#pragma once

#include "inventory/events/HotEventCtr.h"
#include "ui/mvc/BaseView.h"

class HotEventView final : public brask::uikit::BaseView {
    DESCRIBED(HotEventView)

    void OnCreate() override;
    void InitView(HotType kind, const Shared<MainHomeActivitySub>& activity);

protected:
    void ParseViewCfgData() override;

private:
    void GoThere();
    void GoBack();

    HotType kind_ = HotType::ChipCollectView;
    Shared<MainHomeActivitySub> activity_;
};
