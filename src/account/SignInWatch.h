// SignInWatch: watches over signing in as a whole, from the launch gateway to the hub. Each step has a
// time limit of its own; this one sees to it that the user never waits without a way out.
//
//   SignInWatch::GetInstance()->Begin({this, &BGK::SignOn}); // what "try again" does
//   ...
//   SignInWatch::GetInstance()->End();                       // the user can go on by himself
#pragma once

#include "core/Singleton.h"
#include "core/util/Latest.h"

class SignInQuestion;

class SignInWatch final : public Singleton<SignInWatch> {
    DESCRIBED(SignInWatch)

    static constexpr float Patience = 20; // seconds until the user is asked what to do

    void Begin(const Callback<>& again);
    void End();
    bool IsUnderWay() const { return isUnderWay_; }

    // Asks at once: something has failed for good. Texts are translated.
    void Ask(const std::string& title, const std::string& more);
    void TryAgain();
    // To where the user chooses how to sign in; before that is there, out of the client.
    void GoBack();

    // Calls `then` only if nobody has tried again or gone back in the meantime.
    template <class F>
    static auto InThisAttempt(const F& then) {
        return GetInstance()->attempt_.IfWanted(then);
    }

private:
    Routine IEWatch();
    void GiveUp();

    bool isUnderWay_ = false;
    Latest attempt_{this};
    Callback<> again_;
    Ref<SignInQuestion> question_;
};
