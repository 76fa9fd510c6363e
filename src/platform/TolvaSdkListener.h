// TolvaSdkListener: hears the answers of the publisher's platform, which come later than the calls of
// TolvaSdk, as messages to the node that was given to setListener.
#pragma once

#include "platform/PlatformRecords.h"

namespace tolvasdk {

// Receives what the platform answers, as typed calls that the table in TolvaSdkListener.cpp makes
// from text messages. All of its own methods are pure virtual, so a class that is to be created
// must implement every one, including those for requests it never makes. Records are new for each
// message, while plain strings are the platform's text or a field of it.
class TolvaSdkListener : public Behaviour {
    DESCRIBED(TolvaSdkListener)

    virtual void onInitSuccess() = 0;
    // errMsg holds the platform's text unparsed.
    virtual void onInitFailed(const Shared<ErrorMsg>& error) = 0;
    virtual void onLoginSuccess(const Shared<UserInfo>& user) = 0;
    virtual void onLoginFailed(const Shared<ErrorMsg>& error) = 0;
    // Unlike in onLoginSuccess, is_guest isn't read from the message; don't decide by it here.
    virtual void onSwitchAccountSuccess(const Shared<UserInfo>& user) = 0;
    virtual void onLogoutSuccess() = 0;
    virtual void onLogoutFailed() = 0;
    virtual void onOpenPageSuccess() = 0;
    virtual void onOpenPageComplete(const Shared<PageResult>& page) = 0;
    virtual void onOpenPageFailed(const Shared<ErrorMsg>& error) = 0;
    virtual void onGuestUpgradeSuccess() = 0;
    virtual void onGuestUpgradeFailed(const Shared<ErrorMsg>& error) = 0;
    virtual void onBackDownSuccess() = 0;
    // Gets the message "onSuccess", with its text unparsed.
    virtual void onSucceed(const std::string& infos) = 0;
    virtual void onFailed(const std::string& message) = 0;
    virtual void onPaySuccess(const Shared<PayResult>& result) = 0;
    virtual void onPayFailed(const Shared<PayResult>& result) = 0;
    virtual void onPayCancel(const Shared<PayResult>& result) = 0;
    // Also called when the query fails, then with a record that nothing was read into.
    virtual void onNotch(const Shared<NotchResult>& notch) = 0;
    virtual void onExtendSuccess(const std::string& modName, const std::string& jsonRes) = 0;
    // The error holds the "msg" of the answer, not its whole text.
    virtual void onExtendFailed(const std::string& modName, const Shared<ErrorMsg>& error) = 0;
    virtual void onStorageSuccess(const std::string& value) = 0;
    virtual void onStorageFailed(const Shared<ErrorMsg>& error) = 0;
    virtual void onSkuQueryDetailSuccess(const std::string& value) = 0;
    virtual void onSkuQueryDetailFailed(const Shared<ErrorMsg>& error) = 0;
    virtual void onExitSuccess() = 0;
    virtual void onExitFailed() = 0;
    virtual void onSharedSuccess() = 0;
    virtual void onSharedCancel() = 0;
    // Both values are read from the platform's JSON, "code" as a number.
    virtual void onSharedFail(int code, const std::string& msg) = 0;
    virtual void onReferrer(const std::string& referrer) = 0;
    virtual void onNotificationToken(const std::string& fcmToken) = 0;
    virtual void onLocalNotificationClickSuccess(const std::string& notifyData) = 0;
    // An answer, not a request: TolvaSdk has a method of the same name that goes the other way.
    virtual void acceptAgreement(bool isAccept) = 0;
};

} // namespace tolvasdk
