/*
 * Keeps the client's one Network::Session and turns what comes out of it into events. IntialSocket
 * builds the link with three callbacks: connecting and messages go to NetDispatcher under a name
 * made from the opcode, an error goes to Watcher as LinkLost. On the way out, SendMsg counts and
 * measures a message before handing it to the Session. IntialSocket has to come first; until then
 * SendMsg gives nullopt and HasArrived false.
 */
#include "net/socket/SocketService.h"

#include "assets/download/Downloader.h"
#include "core/events/Watcher.h"
#include "net/socket/MessageCoding.h"
#include "net/socket/NetDispatcher.h"
#include "net/socket/Networker.h"
#include "net/socket/Session.h"
#include "platform/PalluPlatformSDK.h"

DESCRIBE(SocketService, Behaviour)

using Network::MessageInfo;

void SocketService::IntialSocket() {
    // The old link goes before the new one is made, so that two never feed the same listeners.
    Dispose();
    Log::Info("链接服务器:" + *Networker::address);
    Session =
        Create<Network::Session>(*Networker::address, Callback<>{this, &SocketService::OnConnect},
                                 Callback<Network::ErrorCode>{this, &SocketService::OnError},
                                 Callback<MessageInfo>{this, &SocketService::ReadSocketMsg});
}

void SocketService::Dispose() { DestroyNow(Session); }

std::optional<std::uint32_t> SocketService::SendMsg(const MessageInfo& info) {
    if (!Session)
        return std::nullopt;
    CountSending();
    double kilobytes = double(Network::MessageCoding::HeaderSize + info.Message.size()) / 1024;
    Watcher::Dispatch(Networker::RateFlow, kilobytes);
    return Session->Send(info);
}

bool SocketService::HasArrived(std::uint32_t mark) const {
    return Session && Session->HasArrived(mark);
}

// Sends now what everybody has told before the pause, as the client stands still afterwards.
void SocketService::AppFocused(bool focused) {
    if (!focused && Session)
        Session->SendNow();
}

// Only logs when too much is sent; nothing is held back.
void SocketService::CountSending() {
    double now = Clock::SinceStart();
    // A count closes only at the first send more than a second after it began: 61 sends and then
    // one at 1.2 s log 61, while 60 log nothing.
    if (now - countingSince_ > 1) {
        if (sent_ > 60)
            Log::Warning("once request:" + ToText(sent_));
        sent_ = 0;
        countingSince_ = now;
    }
    ++sent_;
}

void SocketService::OnConnect() {
    Log::Info("服务器链接成功");
    NetDispatcher::Dispatch(SocketEvent::NameOf(Network::Opcode::Connect), Any(true));
}

void SocketService::OnError(Network::ErrorCode code) {
    Log::Warning("服务器链接网络错误：" + ToText(int(code)));
    PalluPlatformSDK::GetInstance()->TaEvent("socketconnecterr",
                                             Json::Object({{"message", int(code)}}));
    // Raised last, so the log and the event are written before a listener reacts.
    Watcher::Dispatch(Networker::LinkLost);
}

void SocketService::ReadSocketMsg(const MessageInfo& info) {
    Downloader::ForOthers scope;
    NetDispatcher::Dispatch(SocketEvent::NameOf(info.Opcode), info.Body());
}
