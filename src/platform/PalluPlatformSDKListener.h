// PalluPlatformSDKListener: hands each answer of the publisher's platform to whoever asked last, once.
#pragma once

#include "platform/TolvaSdkListener.h"

namespace PalluSDK {

// Whoever makes a request fills the slots for its outcomes and then calls the platform; the answer
// comes back as one of these overrides, which passes it to its slot through Once. There is one
// slot per kind of answer and no queue. If two shares begin before an answer, the second one's
// callbacks are in the slots: the first success runs those, and the next success finds the slot
// empty. PalluPlatformSDK overrides some of these to do more, and must call the version here for
// the callback to run.
class PalluPlatformSDKListener : public tolvasdk::TolvaSdkListener {
    DESCRIBED(PalluPlatformSDKListener)

    using ErrorMsg = Shared<tolvasdk::ErrorMsg>;
    using UserInfo = Shared<tolvasdk::UserInfo>;
    using PayResult = Shared<tolvasdk::PayResult>;
    using PageResult = Shared<tolvasdk::PageResult>;
    using NotchResult = Shared<tolvasdk::NotchResult>;

    // Success and failure have slots of their own, and an answer empties just its own. The
    // callback for the other outcome stays until the next request writes over it.
    void onInitSuccess() override { Once(onInitSuccessAction); }
    void onInitFailed(const ErrorMsg& error) override { Once(onInitFailedAction, error); }
    void onLoginSuccess(const UserInfo& user) override { Once(onLoginSuccessAction, user); }
    void onLoginFailed(const ErrorMsg& error) override { Once(onLoginFailedAction, error); }
    void onSwitchAccountSuccess(const UserInfo& user) override {
        Once(onSwitchAccountSuccessAction, user);
    }
    void onLogoutSuccess() override { Once(onLogoutSuccessAction); }
    void onLogoutFailed() override { Once(onLogoutFailedAction); }
    void onOpenPageSuccess() override { Once(onOpenPageSuccessAction); }
    void onOpenPageComplete(const PageResult& page) override {
        Once(onOpenPageCompleteAction, page);
    }
    void onOpenPageFailed(const ErrorMsg& error) override { Once(onOpenPageFailedAction, error); }
    void onGuestUpgradeSuccess() override { Once(onGuestUpgradeSuccessAction); }
    void onGuestUpgradeFailed(const ErrorMsg& error) override {
        Once(onGuestUpgradeFailedAction, error);
    }
    void onBackDownSuccess() override { Once(onBackDownSuccessAction); }
    void onSucceed(const std::string& infos) override { Once(onSucceedAction, infos); }
    void onFailed(const std::string& message) override { Once(onFailedAction, message); }
    void onNotch(const NotchResult& notch) override { Once(onNotchAction, notch); }
    // There is one slot whatever the name, so modName goes along for the callback to tell which
    // call was answered.
    void onExtendSuccess(const std::string& modName, const std::string& jsonRes) override {
        Once(onExtendSuccessAction, modName, jsonRes);
    }
    void onExtendFailed(const std::string& modName, const ErrorMsg& error) override {
        Once(onExtendFailedAction, modName, error);
    }
    void onStorageSuccess(const std::string& value) override {
        Once(onStorageSuccessAction, value);
    }
    void onStorageFailed(const ErrorMsg& error) override { Once(onStorageFailedAction, error); }
    void onSkuQueryDetailSuccess(const std::string& value) override {
        Once(onSkuQueryDetailSuccessAction, value);
    }
    void onSkuQueryDetailFailed(const ErrorMsg& error) override {
        Once(onSkuQueryDetailFailedAction, error);
    }
    void onExitSuccess() override { Once(onExitSuccessAction); }
    void onExitFailed() override { Once(onExitFailedAction); }
    void onSharedSuccess() override { Once(onSharedSuccessAction); }
    void onSharedCancel() override { Once(onSharedCancelAction); }
    void onSharedFail(int code, const std::string& msg) override {
        Once(onSharedFailAction, code, msg);
    }
    void onReferrer(const std::string& referrer) override { Once(onReferrerAction, referrer); }
    // No slot waits for these three: they do nothing unless a derived class overrides them, as
    // PalluPlatformSDK does.
    void onNotificationToken(const std::string&) override {}
    void onLocalNotificationClickSuccess(const std::string&) override {}
    void acceptAgreement(bool) override {}

protected:
    // Emptied first, since the callback may ask again.
    template <class... A>
    static void Once(Callback<A...>& action, const std::type_identity_t<A>&... answer) {
        // The old callback moves into a temporary that lives until the call is over, so it may
        // fill the slot with a new one without touching itself while it runs. A is deduced from
        // the slot alone, which lets an answer be anything that converts to the slot's type.
        std::exchange(action, {})(answer...);
    }

    // Derived classes write these before they ask the platform, as Share does with its three. A
    // request that doesn't write one leaves in it what an earlier request put there.
    Callback<> onInitSuccessAction;
    Callback<ErrorMsg> onInitFailedAction;
    Callback<UserInfo> onLoginSuccessAction;
    Callback<ErrorMsg> onLoginFailedAction;
    Callback<UserInfo> onSwitchAccountSuccessAction;
    Callback<> onLogoutSuccessAction, onLogoutFailedAction;
    Callback<> onOpenPageSuccessAction;
    Callback<PageResult> onOpenPageCompleteAction;
    Callback<ErrorMsg> onOpenPageFailedAction;
    Callback<> onGuestUpgradeSuccessAction;
    Callback<ErrorMsg> onGuestUpgradeFailedAction;
    Callback<> onBackDownSuccessAction;
    Callback<std::string> onSucceedAction, onFailedAction;
    Callback<NotchResult> onNotchAction;
    Callback<std::string, std::string> onExtendSuccessAction;
    Callback<std::string, ErrorMsg> onExtendFailedAction;
    Callback<std::string> onStorageSuccessAction;
    Callback<ErrorMsg> onStorageFailedAction;
    Callback<std::string> onSkuQueryDetailSuccessAction;
    Callback<ErrorMsg> onSkuQueryDetailFailedAction;
    Callback<> onExitSuccessAction, onExitFailedAction;
    Callback<> onSharedSuccessAction, onSharedCancelAction;
    Callback<int, std::string> onSharedFailAction; // code and message
    Callback<std::string> onReferrerAction;
};

} // namespace PalluSDK
