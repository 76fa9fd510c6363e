// ReconnectController: makes a new link to the game server when the one there was is lost, and covers
// the screen until the user is logged in again. What the user decides is also for requests without an answer.
#pragma once

#include "ui/mvc/BaseController.h"

class ReconnetView;

namespace brask {
class InGameTimer;
}

class ReconnectController final : public brask::uikit::BaseController {
    DESCRIBED(ReconnectController)

    static constexpr float Patience = 3; // seconds until the user is asked what to do
    static constexpr float Pause = 5;    // seconds from one broken attempt to the next

    static Ref<ReconnectController> GetInstance() { return instance; }

    void Init() override;
    // Those that the user asks for start at once. When an attempt breaks, the next one waits a little.
    void Reconnect(bool isclickreconnect);
    void ReconnectOK();
    static void ForgetLink(); // also makes no new one
    bool InReconnect() const { return bool(reconnectview); }

    // Out of a room that nobody answers for. In the hub, where much works without the game server, the next
    // attempts don't disturb.
    void GoHome();
    static bool IsInPlace(); // in a room, or on the way there

    static void ExitGame(); // ends the client

private:
    using Timer = Shared<brask::InGameTimer>;
    void OnLinkLost();
    bool IsElsewhere();
    void OpenLink();
    void StopTrying();
    void OnOpenView();
    void CloseView();
    void After(Timer& timer, float seconds, const std::function<void()>& action);
    static void Stop(Timer& timer);

    static inline Ref<ReconnectController> instance;
    Ref<ReconnetView> reconnectview;
    Timer gameTimer; // until the question
    Timer retryTimer_;
    bool wentHome_ = false; // whether the user went to the hub since the link broke
    double loggedInAt_ = 0; // on our own clock; 0 once that link is lost
    int shortLinks_ = 0;    // how many short links came one after the other
};
