#include "net/socket/Networker.h"

#include "core/events/Watcher.h"
#include "core/timers/TimeManager.h"
#include "net/ServerDay.h"
#include "net/socket/SocketService.h"
#include "proto/user.pb.h"

#include <algorithm>

DESCRIBE(Networker, Behaviour)

void Networker::Created() {
    instance = this;
    socketService = ThisNode().Add<SocketService>();
}

void Networker::ConnectServer() {
    StopHeart();
    ForgetArrived();
    for (Kept& kept : kept_)
        kept.mark.reset();
    socketService->IntialSocket();
}

void Networker::CloseServer() {
    StopHeart();
    socketService->Dispose();
}

// -- Sending -----------------------------------------------------------------------------------------

void Networker::Send(const Network::MessageInfo& info) { socketService->SendMsg(info); }

// False for what goes on outside the room: letters, teams, and the user's own lasting state.
bool Networker::Kept::EndsWithRoom() const {
    using enum Network::Opcode;
    static constexpr auto lasting = {ChatRequest, SetUserRequest, TeamLeaveRequest,
                                     RoomLeaveRequest};
    return std::ranges::find(lasting, Network::Opcode(info.Opcode)) == lasting.end();
}

void Networker::SendSurely(const Network::MessageInfo& info, const std::string& state) {
    ForgetArrived();
    if (!state.empty())
        std::erase_if(kept_, [&](const Kept& kept) { return kept.state == state; });
    kept_.push_back({info, state, {}});
    if (d) // none before the login, which sends it
        SendKept();
}

void Networker::ForgetRoom() { std::erase_if(kept_, &Kept::EndsWithRoom); }

bool Networker::IsSaid(const std::string& state) {
    ForgetArrived();
    return std::ranges::find(kept_, state, &Kept::state) == kept_.end();
}

void Networker::SendKept() {
    for (Kept& kept : kept_)
        if (!kept.mark)
            kept.mark = socketService->SendMsg(kept.info);
}

void Networker::ForgetArrived() {
    std::erase_if(kept_, [this](const Kept& kept) {
        return kept.mark && socketService->HasArrived(*kept.mark);
    });
}

// -- The heartbeat -----------------------------------------------------------------------------------

void Networker::StartHeartTime() {
    curReconnectTime = Clock::SinceStart();
    AwaitAnswer();
}

void Networker::AwaitAnswer() {
    StopHeart();
    d = brask::TimeManager::Instance()->CreateTimer(ReconnectTime,
                                                    // Not real time, as a long frame is no silence.
                                                    false);
    d->SetUpdateCallbackInterval(float(ServerDay::NextQuestion(Heartbeat)))
        ->RegisterUpdateCallback({this, [this](float) { SendHeart(); }})
        ->RegisterCompleteCallback({this, [this](const auto&) { Reconnect(); }})
        ->Start();
}

void Networker::HeartResponse() {
    ForgetArrived();
    if (d) // not if the answer comes after the link was given up
        StartHeartTime();
}

double Networker::Silence() const { return d ? Clock::SinceStart() - curReconnectTime : 0; }

void Networker::StopHeart() {
    if (d)
        d->Stop();
    d = nullptr;
    askedAwake_ = {};
}

void Networker::AndroidToEngine_SendHeart() {
    Log::Info("AndroidToEngine_SendHeart");
    HeartResponse();
    SendHeart();
}

// No timer ran while the client slept, so the server is asked whether the link still holds. Logging in anew without
// need would end some games. Messages from before the sleep say nothing about it.
void Networker::AppFocused(bool focused) {
    constexpr float Patience = 2; // seconds; until then, what the user does may be lost
    if (!focused || !d)
        return;
    askedAwake_ = SendHeart();
    d->RefreshTime(Patience);
}

std::optional<std::uint32_t> Networker::SendHeart() {
    if (!d)
        return std::nullopt;
    Protos::HeartbeatRequest request;
    request.Ping = std::uint32_t(*ping);
    ServerDay::Ask();
    return socketService->SendMsg({Network::Opcode::HeartbeatRequest, request});
}

void Networker::Reconnect() {
    if (!d)
        return;
    // The server has the question: its answer comes after everything that others did while the phone slept.
    if (askedAwake_ && socketService->HasArrived(*askedAwake_))
        return AwaitAnswer();
    Log::Warning("心跳连接中断,请求重连");
    StopHeart();
    Watcher::Dispatch(LinkLost);
}
