/*
 * Turns the platform's text messages into typed calls on a TolvaSdkListener. The table in DESCRIBE
 * lists the names under which messages arrive; for each, On makes a method entry that takes the
 * text, and a small lambda reads it with one of the helpers and calls the virtual method. The
 * helpers build a new record for each message, so nothing is shared between two of them. A new
 * message needs a virtual method in the header and a line in the table.
 */
#include "platform/TolvaSdkListener.h"

namespace tolvasdk {

using To = TolvaSdkListener;
using T = const std::string&; // of the message

// A message of the platform. It becomes a method of that name, to which the device brings its text.
template <auto Receive>
static engine::Member On(std::string_view message) {
    // Each entry takes one text, even where the message says nothing more; lambdas such as that of
    // onInitSuccess leave it unused.
    return {.name = message,
            .kind = engine::Member::Kind::Method,
            .value = &engine::ValueTypeOf<std::string>(),
            .call = [](void* self, const Any& text) {
                // Receive is a template argument, so this lambda captures nothing. The cast relies
                // on the entry being called on a TolvaSdkListener, the class that the table
                // describes.
                Receive(*static_cast<To*>(self), text.As<std::string>());
                return Any();
            }};
}

// Text that can't be parsed gives a null Json instead of an error, so the helpers have no failure
// to handle.
static Json Read(T text) { return Json::Parse(text).value_or(Json()); }

static Shared<ErrorMsg> ErrorOf(T text) {
    auto error = Create<ErrorMsg>();
    // The text as it came is the message; it isn't parsed, even if it holds JSON.
    error->errMsg = text;
    return error;
}

// Reads what a sign-in and a switch of account have in common. The record's errMsg comes from the
// key "msg", not from one of its own name.
static Shared<UserInfo> UserOf(T text) {
    Json json = Read(text);
    auto user = Create<UserInfo>();
    user->uid = json["uid"].AsText();
    user->open_id = json["open_id"].AsText();
    user->channel_user_id = json["channel_user_id"].AsText();
    user->token = json["token"].AsText();
    user->userName = json["userName"].AsText();
    user->errMsg = json["msg"].AsText();
    return user;
}

static Shared<UserInfo> SignedInUserOf(T text) {
    auto user = UserOf(text);
    // Only a sign-in fills this in. onSwitchAccountSuccess gets its user from UserOf, where
    // is_guest stays as the record was created.
    user->is_guest = Read(text)["is_guest"].AsInt();
    return user;
}

// Success, failure and cancelling share this record, so the order's ids are read in the same way
// for all three.
static Shared<PayResult> PaymentOf(T text) {
    Json json = Read(text);
    auto result = Create<PayResult>();
    result->cpOrderId = json["cpOrderId"].AsText();
    result->orderId = json["orderId"].AsText();
    result->extra = json["extra"].AsText();
    result->message = json["message"].AsText();
    return result;
}

static Shared<PageResult> PageOf(T text) {
    auto page = Create<PageResult>();
    page->tp = Read(text)["tp"].AsText();
    return page;
}

static Shared<NotchResult> NotchOf(T text) {
    Json json = Read(text);
    std::string has = engine::ToLower(json["has_notch"].AsText());
    auto notch = Create<NotchResult>();
    // Read as text and in lower case, so "False" and "false" both mean no notch, as does an empty
    // text. Any other text, such as "True", means there is one.
    notch->hasNotch = !has.empty() && has != "false";
    notch->top = json["top"].AsInt();
    notch->bottom = json["bottom"].AsInt();
    notch->left = json["left"].AsInt();
    notch->right = json["right"].AsInt();
    return notch;
}

// The text in brackets is the platform's name and must match it exactly; the method called may
// have another, as "onSuccess" calls onSucceed. Both notch messages end in onNotch, a failure with
// a new record that nothing was read into, so the listener has one path for both. The agreement
// counts as accepted only for exactly "true"; "True" or "1" refuse it.
DESCRIBE(
    TolvaSdkListener, Behaviour,
    {On<[](To& to, T) { to.onInitSuccess(); }>("onInitSuccess"),
     On<[](To& to, T text) { to.onInitFailed(ErrorOf(text)); }>("onInitFailed"),
     On<[](To& to, T text) { to.onLoginSuccess(SignedInUserOf(text)); }>("onLoginSuccess"),
     On<[](To& to, T text) { to.onSwitchAccountSuccess(UserOf(text)); }>("onSwitchAccountSuccess"),
     On<[](To& to, T text) { to.onLoginFailed(ErrorOf(text)); }>("onLoginFailed"),
     On<[](To& to, T) { to.onLogoutSuccess(); }>("onLogoutSuccess"),
     On<[](To& to, T) { to.onLogoutFailed(); }>("onLogoutFailed"),
     On<[](To& to, T text) { to.onPaySuccess(PaymentOf(text)); }>("onPaySuccess"),
     On<[](To& to, T text) { to.onPayFailed(PaymentOf(text)); }>("onPayFailed"),
     On<[](To& to, T text) { to.onPayCancel(PaymentOf(text)); }>("onPayCancel"),
     On<[](To& to, T) { to.onExitSuccess(); }>("onExitSuccess"),
     On<[](To& to, T) { to.onExitFailed(); }>("onExitFailed"),
     On<[](To& to, T) { to.onGuestUpgradeSuccess(); }>("onGuestUpgradeSuccess"),
     On<[](To& to, T text) { to.onGuestUpgradeFailed(ErrorOf(text)); }>("onGuestUpgradeFailed"),
     On<[](To& to, T) { to.onOpenPageSuccess(); }>("onOpenPageSuccess"),
     On<[](To& to, T text) { to.onOpenPageComplete(PageOf(text)); }>("onOpenPageComplete"),
     On<[](To& to, T text) { to.onOpenPageFailed(ErrorOf(text)); }>("onOpenPageFailed"),
     On<[](To& to, T) { to.onBackDownSuccess(); }>("onBackDownSuccess"),
     On<[](To& to, T text) { to.onNotch(NotchOf(text)); }>("onNotchSuccess"),
     On<[](To& to, T) { to.onNotch(Create<NotchResult>()); }>("onNotchFailed"),
     On<[](To& to, T text) {
         Json json = Read(text);
         // The message holds both the module's name and its answer; the answer is handed on as
         // text.
         to.onExtendSuccess(json["mod_name"].AsText(), json["msg"].AsText());
     }>("onExtendNativeSuccess"),
     On<[](To& to, T text) {
         Json json = Read(text);
         // Here ErrorOf gets the "msg" inside the JSON, not the whole text as for the other
         // errors.
         to.onExtendFailed(json["mod_name"].AsText(), ErrorOf(json["msg"].AsText()));
     }>("onExtendNativeFailed"),
     On<[](To& to, T text) { to.onStorageSuccess(text); }>("onStorageNativeSuccess"),
     On<[](To& to, T text) { to.onStorageFailed(ErrorOf(text)); }>("onStorageNativeFailed"),
     On<[](To& to, T text) { to.onSucceed(text); }>("onSuccess"),
     On<[](To& to, T text) { to.onFailed(text); }>("onFail"),
     On<[](To& to, T) { to.onSharedSuccess(); }>("onSharedSuccess"),
     On<[](To& to, T) { to.onSharedCancel(); }>("onSharedCancel"),
     On<[](To& to, T text) {
         // Logged before it is parsed, so the log has the text even when it isn't JSON.
         Log::Info("onSharedNativeFail " + text);
         Json json = Read(text);
         to.onSharedFail(json["code"].AsInt(), json["msg"].AsText());
     }>("onSharedNativeFail"),
     On<[](To& to, T text) { to.onSkuQueryDetailSuccess(text); }>("onSkuQuerySuccess"),
     On<[](To& to, T text) { to.onSkuQueryDetailFailed(ErrorOf(text)); }>("onSkuQueryFailed"),
     On<[](To& to, T text) { to.onReferrer(text); }>("onReferrer"),
     On<[](To& to, T text) { to.onNotificationToken(text); }>("onNotificationToken"),
     On<[](To& to, T text) { to.onLocalNotificationClickSuccess(text); }>(
         "onLocalNotificationClickSuccess"),
     On<[](To& to, T text) { to.acceptAgreement(text == "true"); }>("acceptAgreement")})

} // namespace tolvasdk
