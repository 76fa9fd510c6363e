// UIChannelLogin: signs in through the publisher's SDK, with a stored token or as a guest, and has
// the screen's buttons and privacy tick.
// Not in use yet: deviceLogin.
#pragma once

#include "account/LoginInData.h"
#include "core/Singleton.h"
#include "engine/scene/Tween.h"

class ChannelLoginView;
namespace tolvasdk {
class ErrorMsg;
class UserInfo;
} // namespace tolvasdk

class UIChannelLogin final : public Singleton<UIChannelLogin> {
    DESCRIBED(UIChannelLogin)

    // Preference with the answer to the privacy agreement: "1" accepted, "0" not.
    static constexpr const char* YinSiKey = "QUIB_YINSI";

    void OnShow(const Ref<ChannelLoginView>& view);
    void OnHide();

    void Btn_YouKeBtn();
    void Btn_GoogleBtn();
    void Btn_FacebookBtn();
    void Btn_YinSiBtn();
    void Btn_YinSiShowBtn();

    bool YinSiSelectJupde(); // whether the agreement is accepted; tells the user when not
    void SetYiSiShow();

    // -- Signing in ----------------------------------------------------------------------------------
    void newLogin(const Ref<ChannelLoginView>& view); // as the last time, if that is stored
    void LoginFun(); // through the platform; ignored while that runs
    // With what an earlier login has stored.
    void NewLoginFun(const std::string& token, const std::string& extend);
    void deviceLogin(const std::string& device_id, const std::string& bundle_id);
    void palluLoginSuccess(const Shared<tolvasdk::UserInfo>& user);
    void palluLoginFail(const Shared<tolvasdk::ErrorMsg>& error);
    void OnGivenUp() { mIsLoadClick = false; }                 // the user chooses another way
    static std::string EncryptMD5_32(const std::string& text); // in capitals

private:
    static constexpr int Guest = 3;

    void LoginWith(int type);
    void StorePrivacy(bool accepted);
    static void WatchSignIn();
    void onLoginSuccess(const Shared<LoginInData>& data);
    void OnServerLogin();
    void OnServerRefusal(const Json& reply);
    void CreateInitScene(const std::string& mould_id);
    static void ToHome();

    Ref<Node> mYinSiSelect; // the tick
    std::string mYinSiKey;
    int mLoginType = Guest;
    bool mIsLoadClick = false; // a login runs
    engine::Tween guard_;      // ends that after a while in any case
};
