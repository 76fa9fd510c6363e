/*
 * Runs the buttons and the privacy tick of the login screen, and starts signing in as soon as it
 * shows. OnShow restores the tick and goes straight on to newLogin, while a button picks a kind
 * and reaches LoginFun through LoginWith. Google and Facebook need the tick, the guest doesn't.
 */
#include "account/channel/UIChannelLogin.h"

#include "account/channel/ChannelLoginView.h"
#include "config/language/MultipleLanguageManager.h"
#include "platform/Funnel.h"
#include "platform/PalluPlatformSDK.h"
#include "ui/mvc/GameCustomEvent.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(UIChannelLogin, Singleton<UIChannelLogin>, FIELDS(mYinSiSelect),
         METHODS(Btn_YouKeBtn, Btn_GoogleBtn, Btn_FacebookBtn, Btn_YinSiBtn, Btn_YinSiShowBtn))

void UIChannelLogin::OnShow(const Ref<ChannelLoginView>& view) {
    mYinSiKey = GameTool::GetString(YinSiKey);
    // Anything but "1" means not accepted, also when nothing has been stored yet.
    mYinSiSelect->SetActive(mYinSiKey == "1");
    // Must come before newLogin: if the screen is started anew during a login, LoginFun would
    // return at once.
    mIsLoadClick = false;
    PalluPlatformSDK::GetInstance()->enableFloatBall(false);
    Funnel("Funnel_ChannelLogin");
    newLogin(view);
}

// The platform may answer while the user reads, and nobody would hear whether they agree.
void UIChannelLogin::OnHide() { SendMessage(GameCustomEvent::CLOSE_PRICACYPOLICY_VIEW); }

// A tap during a login doesn't change its kind.
void UIChannelLogin::LoginWith(int type) {
    if (mIsLoadClick)
        return;
    mLoginType = type;
    LoginFun();
}

void UIChannelLogin::Btn_YouKeBtn() { LoginWith(Guest); }

void UIChannelLogin::Btn_GoogleBtn() {
    if (YinSiSelectJupde())
        LoginWith(1);
}

void UIChannelLogin::Btn_FacebookBtn() {
    if (YinSiSelectJupde())
        LoginWith(2);
}

void UIChannelLogin::Btn_YinSiBtn() { SetYiSiShow(); }
void UIChannelLogin::Btn_YinSiShowBtn() { SetYiSiShow(); }

bool UIChannelLogin::YinSiSelectJupde() {
    if (mYinSiSelect->IsSwitchedOn())
        return true;
    CustomUtils::BobAlter(Translated("隐私协议") + "\n" +
                          Translated("未阅读隐私协议,请阅读后勾选隐私协议"));
    return false;
}

void UIChannelLogin::SetYiSiShow() {
    // The state of the tick is itself the answer. Taking it back works at once, but setting it
    // leads through the agreement, and the tick stays off until that reports true.
    if (mYinSiSelect->IsSwitchedOn())
        StorePrivacy(false);
    else // the agreement opens, and tells the answer
        SendMessage(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW,
                    Callback<bool>{this, &UIChannelLogin::StorePrivacy});
}

void UIChannelLogin::StorePrivacy(bool accepted) {
    mYinSiSelect->SetActive(accepted);
    GameTool::SetString(YinSiKey, accepted ? "1" : "0");
}
