/*
 * Puts the platform behind one persistent node: requests go out to TolvaSdk, and answers come back
 * through the listener methods to callbacks kept in members. Signing in and paying need a started
 * SDK, so they go through WhenStarted, which holds them until onInitSuccess. The callbacks for
 * signing in, logging out and leaving have a single place each, so a newer request replaces them,
 * while payments are kept by order. Deep links, sign-ins that nobody waits for and clicked
 * notifications go out through Watcher.
 */
#include "platform/PalluPlatformSDK.h"

#include "config/PhoneKeys.h"
#include "core/events/MessageTypes.h"
#include "engine/scene/Tween.h"
#include "platform/Funnel.h"
#include "platform/TolvaSdk.h"
#include "util/GameTool.h"

namespace PalluSDK {

// PermissionNotificationsEnabled gives the platform this method's name as text, so a new name has
// to be changed there too.
DESCRIBE(PalluPlatformSDK, PalluPlatformSDKListener, METHODS(PermissionNotificationsEnabledCall))

using tolvasdk::TolvaSdk;

Ref<PalluPlatformSDK> PalluPlatformSDK::GetInstance() {
    static Ref<PalluPlatformSDK> instance;
    if (!instance)
        instance = Create<Node>("PalluPlatformSDK")->Add<PalluPlatformSDK>();
    return instance;
}

void PalluPlatformSDK::Created() {
    ThisNode().Persist();
    // The message shows that the main page is there, so a click that came before it can be
    // delivered now.
    Watcher::On(MessageTypes::MianRequestCom,
                {this, &PalluPlatformSDK::LocalNotificationClickToMainView});
}

// -- Starting ------------------------------------------------------------------------------------------

static PerWorld<engine::Tween> nextStart; // after one that has failed

static std::string Now() { return ToText(float(Clock::SinceStart())); }

// The success callback isn't tied to onInitSuccess directly: it waits in
// waitForAcceptAgreementAction until ShowAgreeAgreement or acceptAgreement runs it. Callbacks and
// listener are set before init, so that an early answer finds them, and a planned retry is killed,
// so that it can't start the platform a second time.
void PalluPlatformSDK::SDKInit(const Callback<>& success, const Callback<ErrorMsg>& fail,
                               bool appIsStart) {
    mAppIsStart = appIsStart;
    Log::Info("SDKInit");
    Funnel("Funnel_PalluSDKInit_Request", {{"time", Now()}});
    waitForAcceptAgreementAction = success;
    onInitSuccessAction = {this, &PalluPlatformSDK::ShowAgreeAgreement};
    onInitFailedAction = fail;
    onExtendSuccessAction = {this, &PalluPlatformSDK::OnExtendSuccess};
    TolvaSdk::getInstance()->setListener(this);
    nextStart->Kill();
    TolvaSdk::getInstance()->init();
}

void PalluPlatformSDK::onInitSuccess() {
    // When SDKInit was given false for appIsStart, the answer is passed over: nothing is marked as
    // started and the requests in whenStarted_ go on waiting.
    if (!mAppIsStart)
        return;
    Log::Info("onInitSuccess");
    Funnel("Funnel_PalluSDKInit_Success", {{"time", Now()}});
    // Set before any callback runs, so that a callback which uses WhenStarted gets its turn at
    // once instead of being stored.
    mSDKIsInit = true;
    PalluPlatformSDKListener::onInitSuccess();
    // The exchange empties the map first, so requests stored during the loop don't disturb it.
    for (const auto& [what, then] : std::exchange(whenStarted_, {}))
        then();
    // The last one, until the platform tells another.
    mFireBaseToken = GameTool::GetString(PushTokenKey());
    SendWaiting();
}

void PalluPlatformSDK::onInitFailed(const ErrorMsg& error) {
    Funnel("Funnel_PalluSDKInit_Fail", {{"message", error->errMsg}});
    mSDKIsInit = false;
    PalluPlatformSDKListener::onInitFailed(error);
    Log::Warning("onInitFailed " + error->errMsg);
    // Tries again after a second, as often as it fails. It calls init and not SDKInit, so the
    // callbacks and the requests in whenStarted_ are kept for the next answer; the Kill leaves at
    // most one retry planned.
    nextStart->Kill();
    *nextStart = engine::CallLater(this, 1, [] { TolvaSdk::getInstance()->init(); });
}

// Requests are kept by name, and a later one replaces an earlier one of the same name: two calls
// of Login before the start send only the second type. An empty onInitSuccessAction is the sign
// that no start is under way, and then this begins one itself.
void PalluPlatformSDK::WhenStarted(const std::string& what, const Callback<>& then) {
    if (mSDKIsInit)
        return then();
    whenStarted_[what] = then;
    if (!onInitSuccessAction) // otherwise it is starting already
        SDKInit({}, {}, true);
}

// The platform shows no agreement of its own: ours is on the login screen.
void PalluPlatformSDK::ShowAgreeAgreement() {
    TolvaSdk::getInstance()->acceptAgreement(false);
    Once(waitForAcceptAgreementAction);
}

void PalluPlatformSDK::acceptAgreement(bool isAccept) {
    // Runs the same waiting action as ShowAgreeAgreement; a refusal leaves it where it is.
    if (isAccept)
        Once(waitForAcceptAgreementAction);
}

void PalluPlatformSDK::OnExtendSuccess(const std::string& methodName, const std::string& json) {
    // Set anew, as more may come.
    onExtendSuccessAction = {this, &PalluPlatformSDK::OnExtendSuccess};
    Log::Info("OnExtendSuccess " + methodName + " " + json);
    // Only deep links go further; other methods are just logged.
    if (methodName == "DeepLink")
        Watcher::Dispatch(DeepLink, json);
}

// -- The account ---------------------------------------------------------------------------------------

constexpr int Guest = 3; // the way to sign in

void PalluPlatformSDK::Login(int loginType, const Callback<UserInfo>& success,
                             const Callback<ErrorMsg>& fail) {
    // Type and callbacks are stored even if the platform's call has to wait, since onLoginSuccess
    // and onLoginFailed read them when the answer comes.
    mLoginType = loginType;
    onLoginSuccessAction = success;
    onLoginFailedAction = fail;
    Log::Info("Login " + ToText(loginType));
    WhenStarted("login", [loginType] { TolvaSdk::getInstance()->loginWithType(loginType); });
}

void PalluPlatformSDK::PalluLogin() {
    // Each failure asks again as a guest, so callers get no word of it.
    Login(Guest, {this, [this](const UserInfo& user) { mLoginUserInfo = user; }},
          {this, [this](const ErrorMsg&) { PalluLogin(); }});
}

void PalluPlatformSDK::onLoginSuccess(const UserInfo& user) {
    // After PalluLogin, the user may choose another way before the guest's answer is there. That
    // answer is dropped, so that it doesn't use up the callbacks meant for the newer sign-in.
    if (user->is_guest && mLoginType != Guest && onLoginSuccessAction)
        return Log::Warning("a guest comes too late: the user has chosen another way");
    // Without a waiting callback nobody here asked for this sign-in, so it is announced to whoever
    // listens for SignedIn.
    if (onLoginSuccessAction)
        PalluPlatformSDKListener::onLoginSuccess(user);
    else
        Watcher::Dispatch(SignedIn, user);
    TaEvent_af(AppsFlyerEvent::account_login_complete);
    TaEvent_Login("成功:" + user->open_id, mLoginType);
    // The role is made anew only for another uid; the same user keeps the object with whatever
    // else was filled in. Either way the platform is told of the role and of entering the game at
    // each sign-in.
    if (!roleinfo || roleinfo->roleId != user->uid) {
        roleinfo = Create<tolvasdk::RoleInfo>();
        roleinfo->serverId = "1";
        roleinfo->roleId = user->uid;
    }
    CreateRole(roleinfo);
    EnterGame(roleinfo);
}

void PalluPlatformSDK::onLoginFailed(const ErrorMsg& error) {
    // Reported before the callback can run: that of PalluLogin signs in again, which sets
    // mLoginType anew.
    TaEvent_Login("失败：" + error->tp + ":" + error->errMsg, mLoginType);
    PalluPlatformSDKListener::onLoginFailed(error);
}

void PalluPlatformSDK::Logout(const Callback<>& success, const Callback<>& fail) {
    onLogoutSuccessAction = success;
    onLogoutFailedAction = fail;
    TolvaSdk::getInstance()->logout();
    // Sent when logging out is asked for, not when it has succeeded.
    TaEvent("account_logout", Json::Object({{"source", "退出账号"}, {"type", "退出账号"}}));
}

void PalluPlatformSDK::GuestUpgrade(const Callback<>& success, const Callback<ErrorMsg>& fail,
                                    const Callback<>& LogoutSuccess, const Callback<>& logoutFail) {
    // Shares these two members with Logout, so an upgrade replaces the callbacks of a logout still
    // under way.
    onLogoutSuccessAction = LogoutSuccess;
    onLogoutFailedAction = logoutFail;
    onGuestUpgradeSuccessAction = success;
    onGuestUpgradeFailedAction = fail;
    TolvaSdk::getInstance()->guestUpgrade();
}

void PalluPlatformSDK::SDKExit(const Callback<>& success, const Callback<>& fail) {
    // Cleared before the platform leaves, so that later requests wait in WhenStarted instead of
    // reaching it.
    mSDKIsInit = false;
    onExitSuccessAction = success;
    onExitFailedAction = fail;
    TolvaSdk::getInstance()->exit();
}

void PalluPlatformSDK::CreateRole(const Shared<tolvasdk::RoleInfo>& role) {
    TolvaSdk::getInstance()->createRole(role);
}
void PalluPlatformSDK::EnterGame(const Shared<tolvasdk::RoleInfo>& role) {
    TolvaSdk::getInstance()->enterGame(role);
}

void PalluPlatformSDK::TaEvent_Register() {
    // Names the way of the latest Login, so it has to be sent before another one begins.
    TaEvent("account_registration", Json::Object({{"register_type", ToText(mLoginType)}}));
}

// -- Payment -------------------------------------------------------------------------------------------

void PalluPlatformSDK::Play(const Shared<tolvasdk::OrderInfo>& orderInfo,
                            const Shared<tolvasdk::RoleInfo>& roleInfo,
                            const Callback<PayResult>& success, const Callback<PayResult>& cancel,
                            const Callback<PayResult>& fail) {
    std::string order = orderInfo->cpOrderId;
    Log::Info("Play " + order + " " + orderInfo->callbackUrl);
    // Stored before the platform is asked, so that even a quick answer finds its callbacks. The
    // same order number paid again replaces the earlier ones.
    payments_[order] = {success, cancel, fail};
    lastPayment_ = order;
    TaEvent_Pay(order, Outcome::Start, "", order, "", "");
    WhenStarted("pay", [=] { TolvaSdk::getInstance()->pay(orderInfo, roleInfo); });
}

// Some never hear: the answer to one order may come while the next one is under way.
void PalluPlatformSDK::EndPayment(const PayResult& result, Outcome outcome,
                                  Callback<PayResult> Payment::* action) {
    // An answer without an order number is taken for the latest payment. With A and then B under
    // way, such an answer ends B, while one that names A still reaches A.
    std::string order = result->cpOrderId.empty() ? lastPayment_ : result->cpOrderId;
    TaEvent_Pay(order, outcome, result->orderId, result->cpOrderId, result->extra, result->message);
    const Payment* found = payments_.Get(order);
    if (!found)
        return Log::Warning("nobody waits for the payment " + order);
    // Copied out, as erase destroys the entry that found points to. The entry goes before the
    // call, so the callback may pay for the same order again without losing its new entry; a
    // second answer to the old one only logs a warning.
    auto tell = found->*action;
    payments_.erase(order);
    tell(result);
}

// -- The device ----------------------------------------------------------------------------------------

void PalluPlatformSDK::enableFloatBall(bool enable) {
    Log::Info("enableFloatBall " + ToText(enable));
    TolvaSdk::getInstance()->enableFloatBall(enable);
}

void PalluPlatformSDK::SetLanguage(const std::string& language, const Callback<bool>&) {
    // The platform is given cn, tw or en; fr, for example, becomes en.
    std::string known = language == "cn" || language == "tw" ? language : "en";
    Log::Info("设置语言" + known);
    TolvaSdk::getInstance()->setLanguage(known);
}

Shared<tolvasdk::QXPresetProperties> PalluPlatformSDK::getQXPresetProperties() {
    return TolvaSdk::getInstance()->getQXPresetProperties();
}

std::string PalluPlatformSDK::PushTokenKey() {
    // With the version in the key, a token saved by one version of the app isn't read by another,
    // which has none until onNotificationToken brings it.
    return PhoneKeys::PushToken + getQXPresetProperties()->app_version;
}

void PalluPlatformSDK::onNotificationToken(const std::string& fcmToken) {
    mFireBaseToken = fcmToken;
    GameTool::SetString(PushTokenKey(), fcmToken);
}

void PalluPlatformSDK::onLocalNotificationClickSuccess(const std::string& notifyData) {
    Log::Info("onLocalNotificationClickSuccess " + notifyData);
    // Holds one click: a second one before the main page is there replaces the first.
    mNotifyData = notifyData;
    if (isHubThere_) // otherwise the main page takes it when it opens
        LocalNotificationClickToMainView();
}

void PalluPlatformSDK::LocalNotificationClickToMainView() {
    isHubThere_ = true;
    // The exchange empties mNotifyData before listeners run, so each click is delivered once, even
    // if a listener leads back here.
    if (!mNotifyData.empty())
        Watcher::Dispatch(MessageTypes::FirebaseNotifyData, std::exchange(mNotifyData, ""));
}

void PalluPlatformSDK::PermissionNotificationsEnabled(const Callback<>& action) {
    // Any text that isn't blank means that the user was asked before, and then action is not
    // called. The mark is saved before the platform is asked, so a missing answer doesn't bring
    // the question back.
    if (!engine::Trim(GameTool::GetString(PhoneKeys::AskedToNotify)).empty())
        return;
    NotificationCall = action;
    GameTool::SetString(PhoneKeys::AskedToNotify, PhoneKeys::AskedToNotify);
    tolvasdk::TolvaSupportAndroid::getInstance()->Call(
        "PermissionNotificationsEnabled", ThisNode().Name(), "PermissionNotificationsEnabledCall");
}

void PalluPlatformSDK::PermissionNotificationsEnabledCall(const std::string&) {
    // The platform's text is not read, so the action runs whatever the answer was.
    Once(NotificationCall);
}

void PalluPlatformSDK::PermissionPOST_NOTIFICATIONS() {
    tolvasdk::TolvaSupportAndroid::getInstance()->Call(
        "PermissionPOST_NOTIFICATIONS", ThisNode().Name(), "PermissionNotificationsEnabled");
}

// -- Analytics of the user -----------------------------------------------------------------------------

void PalluPlatformSDK::SetQXSuperProperties(const std::string& device_id,
                                            const std::string& ta_distinct_id) {
    // The platform takes properties as JSON text, hence Write here and in the user calls below.
    TolvaSdk::getInstance()->setQXSuperProperties(
        Json::Object({{"device_id", device_id}, {"ta_distinct_id", ta_distinct_id}}).Write());
}

void PalluPlatformSDK::taUserSet(const Json& properties) {
    TolvaSdk::getInstance()->taUserSet(properties.Write());
}
void PalluPlatformSDK::TaUserSetOnce(const Json& properties) {
    TolvaSdk::getInstance()->taUserSetOnce(properties.Write());
}
void PalluPlatformSDK::TaUserAdd(const Json& properties) {
    TolvaSdk::getInstance()->taUserAdd(properties.Write());
}

void PalluPlatformSDK::LogReport(const std::string& level, const std::string& message) {
    TolvaSdk::getInstance()->logReport(level, message);
}

} // namespace PalluSDK
