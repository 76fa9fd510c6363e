/*
 * Fills the settings page from the account, the quality setting and the app version, and leads on
 * to the other pages by messages. Created subscribes to the avatar message, so a changed head
 * picture runs Init again while the page exists. The ways out either send a close message along
 * with the one that opens the next page or, for binding and logging out, go through
 * UIChangeAccountControl.
 */
#include "social/settings/OptionVIew.h"

#include "account/channel/UIChangeAccountControl.h"
#include "config/StartSwitches.h"
#include "config/account/MainAccountData.h"
#include "core/events/MessageTypes.h"
#include "engine/device/Device.h"
#include "engine/text/PeersText.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "platform/PalluPlatformSDK.h"
#include "player/FPS.h"
#include "proto/records/MasterData.h"
#include "social/centre/UIMyCenterCtr.h"
#include "ui/mvc/Emvc.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/widgets/PictureLoader.h"
#include "util/ConstantUtils.h"
#include "util/CustomUtils.h"
#include "util/GameTool.h"

DESCRIBE(OptionVIew, Behaviour,
         FIELDS(rawImage_icon, txt_name, txt_quality, txt_version, tran_guest, Leaving),
         METHODS(CloseFun, EnterUserInfo, EnterLangeugaeView, EnterPicView, OpenYinSi, BindFun,
                 AskLogout, Stay, LogoutFun, Click))

using brask::uikit::Emvc;

void OptionVIew::Created() {
    Watcher::On(MessageTypes::UpdateUserInfoByRoleAvatar, {this, &OptionVIew::OnChanged});
}

void OptionVIew::Init() {
    // Both the account and its userBase must be there by now; neither is checked.
    const auto& user = *MainAccountData::Instance()->userBase;
    PictureLoader::ShowHead(rawImage_icon, user.avatar);
    txt_name->SetText(engine::PeersText(user.nickname));
    constexpr const char* levels[] = {"省电", "均衡", "精美"};
    int quality = CustomUtils::GetESetting(ESystemSetting::Quality);
    // Clamped so that a stored value outside the three levels still picks a text: -1 shows the
    // first, 5 the last.
    ConstantUtils::SetMultipleLanguageText(txt_quality, levels[std::clamp(quality, 0, 2)]);
    ConstantUtils::SetMultipleLanguageText(txt_version, "版本{0}", {engine::Device::AppVersion()});
    bool isRemembered = !GameTool::GetString("token").empty(); // guests have no token
    // The hint for guests needs all three: official login is switched on, no token is stored, and
    // no account is bound.
    tran_guest->SetActive(StartSwitches::Now().IsOfficialLogin && !isRemembered &&
                          !UIChangeAccountControl::IsBound());
}

// Back to the page with the avatar, or to where the tab of one's own leads.
void OptionVIew::CloseFun() {
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_VIEW);
    auto page = Emvc::Inst()->ViewMgr()->GetView(EnumUIView::NewMainView);
    // If the main view is still showing, closing the settings is enough; otherwise the user would
    // be left without a page, so the centre is asked to lead back.
    if (page && page->IsShow())
        return;
    UIMyCenterCtr::ComeBackToHub();
}

void OptionVIew::EnterUserInfo() {
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_VIEW);
    // The callback goes along as the way back: when it is called, the settings open again.
    SendMessage(GameCustomEvent::OPEN_UIOPTION_User_VIEW,
                Callback<>([] { SendMessage(GameCustomEvent::OPEN_UIOPTION_VIEW); }));
}

void OptionVIew::EnterLangeugaeView() {
    SendMessage(GameCustomEvent::OPEN_UIOPTION_LANGUAGE_VIEW, Any());
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_VIEW);
}

void OptionVIew::EnterPicView() {
    SendMessage(GameCustomEvent::CLOSE_UIOPTION_VIEW);
    SendMessage(GameCustomEvent::OPEN_UIOPTION_Pic_VIEW, Any());
}

void OptionVIew::OpenYinSi() { SendMessage(GameCustomEvent::OPEN_PRICACYPOLICY_VIEW_NOSELECT); }
void OptionVIew::BindFun() { UIChangeAccountControl::Inst()->Bind(); }

// Only asks. The account is left in LogoutFun, and Stay takes the question away again.
void OptionVIew::AskLogout() { Leaving->SetActive(true); }
void OptionVIew::Stay() { Leaving->SetActive(false); }
void OptionVIew::LogoutFun() { UIChangeAccountControl::Inst()->Logout(); }

void OptionVIew::Click() {
    // Counted before it is compared, so the eleventh click is the first to count. Nothing resets
    // the number while the page lives, so later clicks call SetActive again.
    if (++clickcount > 10)
        FPS::GetInstance()->SetActive();
}
