/*
 * Connects the popup's confirm button to the Android store. Showing the view and tapping the
 * button each report their own funnel step, and the tap then opens the store.
 */
#include "account/panels/UIJumpToShopController.h"

#include "account/LoginInController.h"
#include "config/AppSettings.h"
#include "engine/controls/Button.h"
#include "platform/Funnel.h"

DESCRIBE(UIJumpToShop, brask::uikit::BaseView)
DESCRIBE(UIJumpToShopController, PageController)

void UIJumpToShop::OnCreate() {
    BaseView::OnCreate();
    mFrameObj->FindDeep("ConfirmBtn")
        ->Get<engine::Button>()
        ->clicked.Add({this, &UIJumpToShop::JumpToAppShop});
    Funnel("Funnel_VersionCheckJumpToAPPShopViewOpen");
}

void UIJumpToShop::JumpToAppShop() {
    Funnel("Funnel_VersionCheckJumpToAPPShopViewClick");
    // The first argument is this app's own package name from the settings; the second is the
    // package of Google Play.
    LoginInController::JumpAndroidMarketShop(AppSettings::Get("app_package"),
                                             "com.android.vending");
}
