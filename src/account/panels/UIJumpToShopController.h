// UIJumpToShopController: sends users of an outdated client to the store. Nothing else starts then.
#pragma once

#include "ui/mvc/FormPages.h"

// Pairs a popup with the page controller that names it. The controller passes its base class the
// view's id with one event for opening and one for closing. The view itself adds a single action,
// the jump to the store.
class UIJumpToShop final : public brask::uikit::BaseView {
    DESCRIBED(UIJumpToShop)
    UIJumpToShop()
        : BaseView({.mPrefabPath = "ChannelLogin/UIJumpToShop",
                    .mRootNodeLayer = UILayer::Popup,
                    .mCanvasSortLayer = UISortLayerEnum::SortLayer2}) {}

    void OnCreate() override;
    void JumpToAppShop();
};

class UIJumpToShopController final : public PageController {
    DESCRIBED(UIJumpToShopController)
    UIJumpToShopController()
        : PageController({EnumUIView::UIJumpToShop, GameCustomEvent::Open_JumpToAPPShopView,
                          GameCustomEvent::Close_JumpToAPPShopView}) {}
};
