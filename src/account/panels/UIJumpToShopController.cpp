#include "account/panels/UIJumpToShopController.h"

#include "account/LoginInController.h"
#include "config/AppSettings.h"
#include "engine/controls/Button.h"
#include "platform/Funnel.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"

DESCRIBE(UIJumpToShop, brask::uikit::BaseView)
DESCRIBE(UIJumpToShopController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void UIJumpToShopController::Init() {
    BaseController::Init();
    BindMsg(GameCustomEvent::Open_JumpToAPPShopView, {this, &UIJumpToShopController::OnOpenView});
    BindMsg(GameCustomEvent::Close_JumpToAPPShopView, {this, &UIJumpToShopController::OnCloseView});
}

void UIJumpToShopController::OnOpenView() {
    if (!mView)
        mView = UIManager::Inst()->PushView(EnumUIView::UIJumpToShop).As<UIJumpToShop>();
}

void UIJumpToShopController::OnCloseView() {
    if (mView)
        UIManager::Inst()->CloseView(std::exchange(mView, nullptr));
}

void UIJumpToShop::ParseViewCfgData() {
    BaseView::ParseViewCfgData();
    mViewCfgData.mPrefabPath = "ChannelLogin/UIJumpToShop";
    mViewCfgData.mRootNodeLayer = UILayer::Popup;
    mViewCfgData.mCanvasSortLayer = UISortLayerEnum::SortLayer2;
}

void UIJumpToShop::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("ConfirmBtn")
        ->Get<engine::Button>()
        ->clicked.Add({this, &UIJumpToShop::JumpToAppShop});
    Funnel("Funnel_VersionCheckJumpToAPPShopViewOpen");
}

void UIJumpToShop::JumpToAppShop() {
    Funnel("Funnel_VersionCheckJumpToAPPShopViewClick");
    LoginInController::JumpAndroidMarketShop(AppSettings::Get("app_package"),
                                             "com.android.vending");
}
