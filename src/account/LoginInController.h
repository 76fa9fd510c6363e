// LoginInController: signs the user in, at the start and after each logout: by the phone account that
// is stored on the device, else by a code sent to the phone. Official builds sign in through the
// publisher's platform, on the channel-login screen.
#pragma once

#include "account/LoginInData.h"
#include "ui/mvc/BaseController.h"
#include "ui/mvc/BaseModel.h"
#include "ui/mvc/BaseProxy.h"

class LoginInView;

class LoginDataModel final : public brask::uikit::BaseModel {
    DESCRIBED(LoginDataModel)
};

class LoginProxy final : public brask::uikit::BaseProxy {
    DESCRIBED(LoginProxy)

    // `completeCb` hears whether a code is on its way, or nothing when the server refuses.
    static void SendCode(const std::string& mobile, const Callback<bool>& completeCb);

    // The code itself, which only servers for trying things tell.
    static inline PerWorld<std::string> ToldCode;
};

class LoginInController final : public brask::uikit::BaseController {
    DESCRIBED(LoginInController)

    void Init() override;
    void OnOpenLoginView();
    void StartLogin(const Any& data); // a LoginInData
    void SendVCode(const Any& phone);
    void CheckVcode(const Any& code);
    void OpenWaysToSignIn(); // the page on which the user chooses one

    // Opens an app's page in a store app, and leaves the client.
    static void JumpAndroidMarketShop(const std::string& appPackage,
                                      const std::string& marketPackage);

    static inline PerWorld<std::string> Login_Read_PhoneNumber; // which got the last code

private:
    void LoginStart();
    bool CheckLocal(); // signs in with the stored account, if there is one
    void OpenPhoneView();
    void IEWebControllerLogin(const Shared<LoginInData>& data);
    void LoginError(const Json& error);
    void SaveToLocal(const Shared<LoginInData>& data);
    void CreateInitScene(const std::string& mould_id);
    void FirstToHome();

    Ref<LoginInView> mLoginView;
};
