// Retry: asks once more for what a server has refused, or hasn't answered, less and less often:
//
//   if (again_.Later({this, &SKTaskCtr::TryAgain}) == 1) // the user hears of it once
//       Toast(refusal);
//   again_.End(); // it is there, or nobody wants it any more
#pragma once

#include "engine/scene/Tween.h"

class Retry {
public:
    // Seconds. The first pause is the shortest, and each further one twice as long.
    Retry(Object* owner, float shortest, float longest = 60)
        : owner_(owner), shortest_(shortest), longest_(longest) {}
    Retry(const Retry&) = delete;
    Retry& operator=(const Retry&) = delete;

    // In place of what was to be asked before. Returns how many there were since End().
    int Later(const Callback<>& ask = {});
    // For what asks for all that is missing, when several were refused. Returns 0 if it waits already.
    int LaterOnce(const Callback<>& ask) { return IsWaiting() ? 0 : Later(ask); }
    bool IsWaiting() const { return pause_.IsRunning(); }
    void End();

private:
    Object* owner_;
    float shortest_, longest_;
    int times_ = 0;
    engine::Tween pause_;
};
