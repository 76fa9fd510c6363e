// TolvaSdk: everything that the publisher's platform can be asked for. Nothing waits: answers come to
// the listener.
// Not in use yet: reInit, restartGame, accountInherit, updateRole, getDeviceNotch, getExtend, getStorage, setStorage,
// registerUserNotification.
#pragma once

#include "platform/TolvaSdkNative.h"
#include "platform/TolvaSupportAndroid.h"

namespace tolvasdk {

// Gives the game one object for the platform's services and keeps no state of its own. Calls whose
// arguments are plain values go by name to TolvaSupportAndroid; those that take records, as well
// as logReport and the device's properties, go to TolvaSdkNative. Most calls only ask, and what
// comes of them reaches the listener given to setListener later; getUid, getProcessMemory and
// getQXPresetProperties return their answer directly. The method names given to Call are the
// contract with the platform's side, so renaming a method here must leave them as they are.
class TolvaSdk final : public Object {
    DESCRIBED(TolvaSdk)

    static Ref<TolvaSdk> getInstance();

    // The listener is held by Host(), not here. Set it before asking for anything whose answer
    // matters.
    void setListener(const Ref<TolvaSdkListener>& listener) { Host()->setListener(listener); }
    void init() { Host()->Call("requestInit"); }
    void reInit() { init(); }
    void exit() { Host()->Call("requestExit"); }
    void exitGame() { Host()->Call("exitGame"); }
    void restartGame() { Host()->Call("requestRestartActivity"); }

    // -- The account ---------------------------------------------------------------------------------
    // 1 Google, 2 Facebook, 3 guest, 4 e-mail, -1 whatever the user chooses.
    void loginWithType(int loginType) { Host()->Call("requestLogin", loginType); }
    // The type -1 leaves the choice of account to the user, by the same request as the others.
    void login() { loginWithType(-1); }
    void logout() { Host()->Call("requestLogout"); }
    void accountInherit() { Host()->Call("requestAccountInherit"); }
    void guestUpgrade() { Host()->Call("requestGuestUpgrade"); }
    // Read from the answer of the call itself, not from the user that onLoginSuccess brings.
    std::string getUid() { return Host()->Call("getUid").AsText(); }
    void acceptAgreement(bool isShowAgreement) { Host()->Call("acceptAgreement", isShowAgreement); }
    // This and the next two differ only in the last number, which tells the platform the occasion:
    // 1 created, 2 entering, 3 updated.
    void createRole(const Shared<RoleInfo>& role) { Native()->updateRoleInfoWith(role, 1); }
    void enterGame(const Shared<RoleInfo>& role) { Native()->updateRoleInfoWith(role, 2); }
    void updateRole(const Shared<RoleInfo>& role) { Native()->updateRoleInfoWith(role, 3); }

    // -- Money ---------------------------------------------------------------------------------------
    void pay(const Shared<OrderInfo>& order, const Shared<RoleInfo>& role) {
        // Both records are needed: what is bought, and the role it is for. The outcome comes as
        // onPaySuccess, onPayFailed or onPayCancel.
        Native()->pay(order, role);
    }
    void querySkuDetail(const std::string& str) { Host()->Call("querySkuDetail", str); }

    // -- Pages of the platform, and other apps -------------------------------------------------------
    void enableFloatBall(bool enable) { Host()->Call("enableFloatBall", enable); }
    void openPage(int tp, const std::string& url) { Host()->Call("openPage", tp, url); }
    void userCenter() { Host()->Call("userCenter"); }
    void customServer() { Host()->Call("customServer"); }
    void openAppStore() { Host()->Call("openAppStore"); }
    void shared(const Shared<SharedContent>& content) { Native()->shared(content); }
    void setLanguage(const std::string& language) { Host()->Call("requestSetLanguage", language); }

    // -- The device ----------------------------------------------------------------------------------
    int getProcessMemory() { return Host()->Call("getProcessMemory").AsInt(); }
    void getDeviceNotch() { Host()->Call("requestNotch"); }
    Shared<QXPresetProperties> getQXPresetProperties(); // throws when its numbers are missing
    void getExtend(const std::string& modName) { Host()->Call("requestExtend", modName); }
    // Reading and writing name the same fixed key, "dk". Change it in both or they no longer meet.
    void getStorage() { Host()->Call("requestStorage", "dk"); }
    void setStorage(const std::string& value) { Host()->Call("requestSetStorage", "dk", value); }
    void showNotification(int notifyId, int delayed, const std::string& iconPath,
                          const std::string& title, const std::string& message) {
        Host()->Call("showNotification", notifyId, delayed, iconPath, title, message);
    }
    void cancelNotification(const std::vector<int>& notifyIds);
    void registerUserNotification() {} // done by itself on this platform

    // -- Analytics: properties are JSON objects --------------------------------------------------------
    void setQXSuperProperties(const std::string& properties) {
        // Passed on as text and not checked here, like the properties of the calls below; the
        // caller must give a valid JSON object.
        Host()->Call("setQXSuperProperties", properties);
    }
    // Sends at once, without the queue of TaEvents, which holds events back until the SDK is
    // ready.
    void taEvent(const std::string& eventName, const std::string& properties) {
        Host()->Call("taEvent", eventName, properties);
    }
    void taUserSet(const std::string& properties) { Host()->Call("taUserSet", properties); }
    void taUserSetOnce(const std::string& properties) { Host()->Call("taUserSetOnce", properties); }
    void taUserAdd(const std::string& properties) { Host()->Call("taUserAdd", properties); }
    void logReport(const std::string& level, const std::string& msg) {
        Native()->logReport(level, msg);
    }

private:
    // Looked up at each call, so this class has no pointer to keep up to date.
    static Ref<TolvaSupportAndroid> Host() { return TolvaSupportAndroid::getInstance(); }
    static Ref<TolvaSdkNative> Native() { return TolvaSdkNative::getInstance(); }
};

} // namespace tolvasdk
