// PalluPlatformSDK: the publisher's platform: login, payment, sharing and analytics, behind one
// wrapper. Answers come to the callbacks given last, in a later frame.
//
//   PalluPlatformSDK::GetInstance()->sharedLink("DongTai", title, url, {}, {}, {});
//
// Not in use yet: SDKExit, sharedPicuterLocal, sharedPicuterUrl, SetQXSuperProperties, TaUserSetOnce, TaUserAdd,
// LogReport.
#pragma once

#include "core/events/Watcher.h"
#include "platform/PalluPlatformSDKListener.h"
#include "platform/TaEvents.h"

class SharedContent;

namespace PalluSDK {

class PalluPlatformSDK final : public PalluPlatformSDKListener, public TaEvents {
    DESCRIBED(PalluPlatformSDK)

    // -- On Watcher ------------------------------------------------------------------------------------
    static constexpr Event<UserInfo> SignedIn{"PalluPlatformSDK.SignedIn"}; // on its pages, unasked
    static constexpr Event<std::string> DeepLink{"PalluPlatformSDK.DeepLink"}; // opened the app
    static constexpr Event<> HasShared{"PalluPlatformSDK.HasShared"}; // the user, with another app

    static Ref<PalluPlatformSDK> GetInstance();

    // -- The account ---------------------------------------------------------------------------------
    // `fail` hears of the first failed attempt; the platform is started until it works.
    void SDKInit(const Callback<>& success, const Callback<ErrorMsg>& fail, bool appIsStart);
    // 1 Google, 2 Facebook, 3 guest, 4 e-mail, -1 whatever the user chooses.
    void Login(int loginType, const Callback<UserInfo>& success, const Callback<ErrorMsg>& fail);
    void PalluLogin(); // as a guest, until it works
    void Logout(const Callback<>& success, const Callback<>& fail);
    // Turns a guest into a user with an account. The platform may log out on the way.
    void GuestUpgrade(const Callback<>& success, const Callback<ErrorMsg>& fail,
                      const Callback<>& LogoutSuccess = {}, const Callback<>& logoutFail = {});
    void SDKExit(const Callback<>& success, const Callback<>& fail);
    void CreateRole(const Shared<tolvasdk::RoleInfo>& role);
    void EnterGame(const Shared<tolvasdk::RoleInfo>& role);
    void TaEvent_Register();

    // -- Payment -------------------------------------------------------------------------------------
    void Play(const Shared<tolvasdk::OrderInfo>& orderInfo,
              const Shared<tolvasdk::RoleInfo>& roleInfo, const Callback<PayResult>& success,
              const Callback<PayResult>& cancel, const Callback<PayResult>& fail);

    // -- Sharing: `source` is for analytics, `fail` gets the platform's code and message ---------------
    using Failed = Callback<int, std::string>;
    void sharedApp(const std::string& source, const Callback<>& success, const Callback<>& cancel,
                   const Failed& fail);
    void sharedLink(const std::string& source, const std::string& title, const std::string& url,
                    const Callback<>& success, const Callback<>& cancel, const Failed& fail);
    void sharedPicuterLocal(const std::string& source, const std::string& title,
                            const std::string& locaPath, const Callback<>& success,
                            const Callback<>& cancel, const Failed& fail);
    void sharedPicuterUrl(const std::string& source, const std::string& title,
                          const std::string& webPath, const Callback<>& success,
                          const Callback<>& cancel, const Failed& fail);
    void sharedVideo(const std::string& source, const std::string& title, const std::string& des,
                     const std::string& localPath, const Callback<>& success,
                     const Callback<>& cancel, const Failed& fail);

    // -- The device ----------------------------------------------------------------------------------
    void enableFloatBall(bool enable); // the platform's own button
    void SetLanguage(const std::string& language, const Callback<bool>& act = {});
    const std::string& MFireBaseToken() const { return mFireBaseToken; } // of push messages
    Shared<tolvasdk::QXPresetProperties> getQXPresetProperties();
    // Asks once on each device whether notifications are off; `action` runs if so.
    void PermissionNotificationsEnabled(const Callback<>& action);
    void PermissionNotificationsEnabledCall(const std::string& str); // the answer
    void PermissionPOST_NOTIFICATIONS(); // opens the phone's settings for them

    // -- Analytics of the user -----------------------------------------------------------------------
    void SetQXSuperProperties(const std::string& device_id, const std::string& ta_distinct_id);
    void taUserSet(const Json& properties);
    void TaUserSetOnce(const Json& properties);
    void TaUserAdd(const Json& properties);
    void LogReport(const std::string& level, const std::string& message);

    void Created() override;

    void onInitSuccess() override;
    void onInitFailed(const ErrorMsg& error) override;
    void acceptAgreement(bool isAccept) override;
    void onLoginSuccess(const UserInfo& user) override;
    void onLoginFailed(const ErrorMsg& error) override;
    void onPaySuccess(const PayResult& result) override {
        EndPayment(result, Outcome::Success, &Payment::success);
    }
    void onPayCancel(const PayResult& result) override {
        EndPayment(result, Outcome::Cancel, &Payment::cancel);
    }
    void onPayFailed(const PayResult& result) override {
        EndPayment(result, Outcome::Fail, &Payment::fail);
    }
    void onSharedSuccess() override;
    void onSharedCancel() override;
    void onSharedFail(int code, const std::string& msg) override;
    void onNotificationToken(const std::string& fcmToken) override;
    void onLocalNotificationClickSuccess(const std::string& notifyData) override;

private:
    // At once, or when it has started, which it does for the first one if nobody has signed in through it. Of the same
    // `what` only the last is done.
    void WhenStarted(const std::string& what, const Callback<>& then);
    void ShowAgreeAgreement();
    void OnExtendSuccess(const std::string& methodName, const std::string& json);
    void LocalNotificationClickToMainView();
    void Share(const std::string& source, const Shared<SharedContent>& content,
               const Callback<>& success, const Callback<>& cancel, const Failed& fail);
    std::string PushTokenKey();
    struct Payment {
        Callback<PayResult> success, cancel, fail;
    };
    void EndPayment(const PayResult& result, Outcome outcome,
                    Callback<PayResult> Payment::* action);

    UserInfo mLoginUserInfo;
    std::string mFireBaseToken;
    bool mAppIsStart = false;
    Callback<> waitForAcceptAgreementAction;
    Map<std::string, Callback<>> whenStarted_;
    std::string mNotifyData;  // of a notification that was tapped, for the main page
    bool isHubThere_ = false; // has been, since the client started
    int mLoginType = 0;
    Shared<tolvasdk::RoleInfo> roleinfo;
    Map<std::string, Payment> payments_; // by our own order, until the store answers
    std::string lastPayment_;
    std::string mShareSourceKey;
    Callback<> NotificationCall;
};

} // namespace PalluSDK

using PalluSDK::PalluPlatformSDK; // every feature tells it something
