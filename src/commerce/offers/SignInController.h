// SignInController: the presents of a week, one a day. The main page raises OPEN_SIGN_VIEW; whoever hasn't taken today's
// sees them then.
#pragma once

#include "net/http/UntilThere.h"
#include "ui/mvc/BaseController.h"

class RewardData;
class SignInView;
class SignListMsg;

class SignInController final : public brask::uikit::BaseController {
    DESCRIBED(SignInController)

    static Ref<SignInController> Instance() { return instance_; }

    void Init() override;
    static bool IsTodaySign(); // today's is taken, or the whole week is over
    static bool IsDue();       // it comes with the main page, before all offers
    void SetCloseCall(const Callback<>& action) { CloseCall = action; } // then, once
    void OnTaken(const Shared<RewardData>& reward);                     // which shows

private:
    using Days = List<Shared<SignListMsg>>;
    void OnOpen();
    void OfferMissed();
    void OnDays(const Days& days);
    void OnCloseView();
    void OnSeen();
    void Leave();
    void Close();
    void GoOn();

    static inline Ref<SignInController> instance_;
    Ref<SignInView> view;
    UntilThere days_{this}; // the next main page may only come after a room
    bool isMissed_ = false; // the user was elsewhere in the hub
    Callback<> CloseCall;
};
