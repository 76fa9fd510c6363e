// Renewal: asks the server anew for what has changed, once for all that changes until its answer. So no older answer
// comes last.
//
//   Renewal renewal_{this, &MyCenterView::AskWho};
#pragma once

#include "core/timers/Retry.h"

class Renewal {
public:
    template <class T>
    Renewal(T* owner, void (T::*ask)())
        : ask_(owner, ask), start_(owner, [this] { Start(); }), again_(owner, 1) {}

    void Start() {
        asksAgain_ = isAsking_;
        if (!std::exchange(isAsking_, true))
            ask_();
    }
    void End() { // answered, or refused and not needed any more
        again_.End();
        GoOn();
    }
    // What shows would stay old, or empty. Who calls this asks with Asking::Regular, or the user would be asked each time
    // whether to try again.
    void Refused() {
        again_.Later(start_);
        GoOn();
    }

private:
    void GoOn() {
        isAsking_ = false;
        if (asksAgain_)
            Start();
    }

    Callback<> ask_, start_;
    Retry again_;
    bool isAsking_ = false, asksAgain_ = false;
};
