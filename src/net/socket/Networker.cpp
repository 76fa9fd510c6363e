#include "net/socket/Networker.h"

#include "core/timers/TimeManager.h"
#include "net/socket/ReconnectController.h"
#include "net/socket/SocketService.h"
#include "player/FPS.h"
#include "proto/user.pb.h"

DESCRIBE(Networker, Behaviour)

void Networker::Created() {
    instance = this;
    socketService = ThisNode().Add<SocketService>();
}

void Networker::ConnectServer() { socketService->IntialSocket(); }

void Networker::CloseServer() {
    StopHeart();
    socketService->Dispose();
}

void Networker::Send(const Network::MessageInfo& info) { socketService->SendMsg(info); }

// -- The heartbeat -----------------------------------------------------------------------------------

void Networker::StartHeartTime() {
    StopHeart();
    curReconnectTime = Clock::SinceStart();
    d = brask::TimeManager::Instance()->CreateTimer(ReconnectTime, true);
    d->SetUpdateCallbackInterval(Heartbeat)
        ->RegisterUpdateCallback({this, [this](float) { SendHeart(); }})
        ->RegisterCompleteCallback({this, [this](const auto&) { Reconnect(); }})
        ->Start();
}

void Networker::HeartResponse() {
    if (d) // an answer may come late
        StartHeartTime();
}

void Networker::StopHeart() {
    if (d)
        d->Stop();
    d = nullptr;
}

void Networker::AndroidToEngine_SendHeart() {
    Log::Info("AndroidToEngine_SendHeart");
    HeartResponse();
    SendHeart();
}

// While the client slept, no timer ran.
void Networker::AppFocused(bool focused) {
    if (focused && Clock::SinceStart() - curReconnectTime >= ReconnectTime)
        Reconnect();
}

void Networker::SendHeart() {
    if (!d)
        return;
    Protos::HeartbeatRequest request;
    request.Ping = std::uint32_t(FPS::GetInstance()->getPing());
    Send({Network::Opcode::HeartbeatRequest, request});
}

void Networker::Reconnect() {
    if (!d)
        return;
    Log::Warning("心跳连接中断,请求重连");
    StopHeart();
    ReconnectController::GetInstance()->Reconnect(false);
}
