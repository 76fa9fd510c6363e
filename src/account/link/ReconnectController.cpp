/*
 * Brings a lost link back, with a view or quietly. OnLinkLost leads to Reconnect, which opens the
 * link at once and shows the view, or just tries again after a pause if the view is up, signing in
 * runs or the user has gone home. A failed attempt reports the loss again and so brings about the
 * next one, until ReconnectOK stops the timers, closes the view and lets waiting requests go on.
 * IsElsewhere breaks this circle when links keep ending soon after their login.
 */
#include "account/link/ReconnectController.h"

#include "account/SignInWatch.h"
#include "account/link/NetNotices.h"
#include "account/link/ReconnetView.h"
#include "core/events/Watcher.h"
#include "core/timers/TimeManager.h"
#include "engine/gfx/Window.h"
#include "hub/HomeController.h"
#include "net/http/WebManager.h"
#include "net/socket/Networker.h"
#include "platform/PalluPlatformSDK.h"
#include "room/GameReconnectController.h"
#include "room/NetWorkerFennor.h"
#include "room/RoomSync.h"
#include "server/NetworkController.h"
#include "ui/dialogs/UniversalHnit.h"
#include "ui/mvc/EnumUIView.h"
#include "ui/stack/UIManager.h"
#include "ui/widgets/PictureLoader.h"
#include "vehicles/VehicleManager.h"

#include <algorithm>

DESCRIBE(ReconnectController, brask::uikit::BaseController)

using brask::uikit::UIManager;

void ReconnectController::Init() {
    BaseController::Init();
    instance = this;
    Watcher::On(Networker::LinkLost, {this, &ReconnectController::OnLinkLost});
    BindMsg(GameCustomEvent::RECONNECT_OK, {this, &ReconnectController::ReconnectOK});
}

// When somebody uses two devices, each login ends the other one's link, and without a question that would go on for ever.
bool ReconnectController::IsElsewhere() {
    // With a login at 100 seconds, a loss at 108 adds one to the count. A loss at 140 sets a count
    // above 0 back to 0, but leaves one below 0 alone. The time of the login is taken out as it is
    // read, so each login counts once.
    constexpr double Short = 15; // seconds
    constexpr int Enough = 5;    // a server that falls over may do so again
    // 0: no login since, just one more failed attempt.
    if (const double since = std::exchange(loggedInAt_, 0); since > 0)
        shortLinks_ =
            Clock::SinceStart() - since < Short ? shortLinks_ + 1 : std::min(shortLinks_, 0);
    // Failed attempts between two logins don't change the count, so it takes five short links, not
    // five losses.
    if (shortLinks_ < Enough)
        return false;
    // From -5 it takes ten short links until the question comes again.
    shortLinks_ = -Enough; // below 0, since who goes on here wants to stay for longer
    return true;
}

void ReconnectController::OnLinkLost() {
    if (!IsElsewhere())
        return Reconnect(false);
    // Stops the timers as well, so the link isn't opened again behind the question.
    ForgetLink();
    SignInWatch::GetInstance()->Ask("你的账号可能正在另一台设备上使用", "再试一次，就在这里继续");
}

void ReconnectController::Reconnect(bool isclickreconnect) {
    bool isFirstLogin = SignInWatch::GetInstance()->IsUnderWay(); // signing in asks the user itself
    // Who went home during the trouble isn't disturbed by the view, unless they are in a room
    // again.
    bool isQuiet = wentHome_ && !IsInPlace();
    if ((reconnectview || isFirstLogin || isQuiet) && !isclickreconnect) {
        // The pause keeps a link that fails at once from being tried without a break.
        After(retryTimer_, Pause, [this] { OpenLink(); });
        return;
    }
    // Without a tap the requests wait for ReconnectOK.
    if (isclickreconnect)
        WebManager::GetInstance()->TryAgain();
    Watcher::Dispatch("ptroomid", std::string());
    Vehicle::VehicleManager::GetInstance()->PlayerClearVehicle(0);
    OpenLink();
    NetWorkerFennor::GetInstance()->Reconnect();

    OnOpenView();
    reconnectview->ShowType(true);
    // The quiet attempts use retryTimer_ and leave this one alone, so Patience counts from when
    // the view was shown or last tapped, not from the latest attempt.
    After(gameTimer, Patience, [this] {
        if (reconnectview)
            reconnectview->ShowType(false);
    });
}

void ReconnectController::OpenLink() {
    // An attempt may come by tap while another is waiting; without this the link would be opened
    // twice.
    Stop(retryTimer_);
    if (auto game = GameReconnectController::GetInstance())
        game->ResetInGameArg(); // the last link may have broken before the game was restored
    NetworkController::GetInstance()->ConnectAnew(); // the login follows by itself
}

void ReconnectController::OnOpenView() {
    // A view that is open is only pushed again, so the event below is sent once for each view.
    if (reconnectview) {
        PushView(reconnectview);
        return;
    }
    NetNotices::GetInstance()->GiveWay();
    reconnectview = UIManager::Inst()->PushView(EnumUIView::ReconnetView).As<ReconnetView>();
    PalluPlatformSDK::GetInstance()->TaEvent("socketreconnect_start");
}

void ReconnectController::ReconnectOK() {
    // Read before StopTrying, which closes the view and clears reconnectview.
    bool wasLost = bool(reconnectview);
    if (wasLost && reconnectview->TookTap())
        Toast("已重新连接，请再试一次");
    // IsElsewhere measures from here how long the link lasts.
    loggedInAt_ = Clock::SinceStart();
    StopTrying();
    if (wasLost) {
        PalluPlatformSDK::GetInstance()->TaEvent("socketreconnect_ok");
        WebManager::GetInstance()->TryAgain();
    }
    // From here on it is done after a quiet return as well.
    PictureLoader::AskAgain();
    if (auto networker = Networker::GetInstance())
        networker->SendKept();
}

void ReconnectController::StopTrying() {
    // The next loss shows the view again, even if the user went home during this one.
    wentHome_ = false;
    Stop(gameTimer);
    Stop(retryTimer_);
    if (reconnectview)
        CloseView();
}

void ReconnectController::ForgetLink() {
    // Before Init there is nothing to stop, but the link is closed all the same.
    if (instance)
        instance->StopTrying();
    NetworkController::GetInstance()->CloseServer();
}

void ReconnectController::CloseView() {
    UIManager::Inst()->CloseView(reconnectview);
    reconnectview = nullptr;
}

void ReconnectController::After(Timer& timer, float seconds, const std::function<void()>& action) {
    // One timer holds one wait, so a new wait replaces the old. The callback keeps a reference to
    // the timer, which must therefore be a member and not a local variable.
    Stop(timer);
    timer = brask::TimeManager::Instance()->CreateTimer(seconds, true);
    timer
        ->RegisterCompleteCallback({this,
                                    [&timer, action](const auto&) {
                                        // Cleared before the action, which may start the same
                                        // timer again; cleared afterwards, the new one would be
                                        // lost.
                                        timer = nullptr; // it goes back to the service
                                        action();
                                    }})
        ->Start();
}

void ReconnectController::Stop(Timer& timer) {
    // Emptied first, so a second call, or one without a timer, does nothing.
    if (auto running = std::exchange(timer, nullptr))
        running->Stop();
}

bool ReconnectController::IsInPlace() { return bool(RoomSync::GetInstance()->GetRoomData()); }

void ReconnectController::GoHome() {
    // retryTimer_ keeps running, and with wentHome_ set the attempts go on without the view.
    Stop(gameTimer);
    if (reconnectview)
        CloseView();
    wentHome_ = true;
    // The page that waited for these requests is being left, so they aren't to be repeated when
    // the link returns.
    WebManager::GetInstance()->GiveUp();
    auto home = HomeController::GetInstance();
    if (RoomSync::GetInstance()->sceneId.IsSet()) // also while the way back into it takes long
        home->BackHome();
    else
        home->BackHomeFromLoading();
}

void ReconnectController::ExitGame() { engine::Window::Close(); }
