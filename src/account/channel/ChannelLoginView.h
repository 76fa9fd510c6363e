// ChannelLoginView: the channel-login screen. UIChannelLogin on its page does the work.
#pragma once

#include "ui/mvc/BaseView.h"

class ChannelLoginController;
class UIChannelLogin;

class ChannelLoginView final : public brask::uikit::BaseView {
    DESCRIBED(ChannelLoginView)
    ChannelLoginView()
        : BaseView({.mPrefabPath = "ChannelLogin/UIChannelLogin",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnInit() override;
    // The controller also calls this on a view that is open already, so it must bear running more
    // than once.
    void OnCreate() override;
    void OnDestroy() override;

private:
    Ref<ChannelLoginController> mController;
    // Set from OnCreate to OnDestroy, and null outside that time.
    Ref<UIChannelLogin> mUI;
};
