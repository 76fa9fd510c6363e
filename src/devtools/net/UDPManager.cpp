/*
 * Sends messages to one server as datagrams and raises its answers on NetDispatcher by opcode.
 * Init opens the socket and raises Connect at once, as UDP has no handshake to wait for. PerFrame
 * then takes in all that has arrived. Without a socket, SendMsg logs an error and PerFrame does
 * nothing.
 */
#include "devtools/net/UDPManager.h"

#include "config/AppSettings.h"
#include "core/events/Watcher.h"
#include "net/socket/MessageCoding.h"
#include "net/socket/NetDispatcher.h"
#include "net/socket/Networker.h"

DESCRIBE(UDPManager, Behaviour)

using Network::MessageCoding;

void UDPManager::Init() {
    if (socket_)
        return;
    auto server = engine::UdpAddress::Parse(AppSettings::Get("developer_rooms"));
    // A bad address is passed on as the socket's failure, so one check below handles both.
    auto socket = server ? engine::UdpSocket::OpenFor(*server) : engine::Failure(server.error());
    if (!socket) {
        Log::Error(socket.error());
        return;
    }
    server_ = *server;
    socket_ = std::move(*socket);
    NetDispatcher::Dispatch(SocketEvent::NameOf(Network::Opcode::Connect), Any(true));
}

void UDPManager::SendMsg(const Network::MessageInfo& info) {
    Log::Info("UDPManager SendMsg : " + ToText(info.Opcode));
    std::string frame = MessageCoding::EncodeforProto(info);
    // In kilobytes: a frame of 512 bytes counts as 0.5.
    Watcher::Dispatch(Networker::RateFlow, double(frame.size()) / 1024);
    if (auto sent = socket_ ? socket_->Send(server_, frame) : engine::Failure("no UDP link"); !sent)
        Log::Error(sent.error());
}

void UDPManager::PerFrame() {
    engine::UdpAddress from;
    // socket_ is checked anew each round, as a listener may have called Dispose.
    while (auto datagram = socket_ ? socket_->Receive(from) : std::nullopt) {
        std::string frame(*datagram);
        auto info = MessageCoding::DecodeforProto(frame);
        // Datagrams from other addresses, those that can't be decoded and those of another type
        // are dropped silently.
        if (from == server_ && info && *info && (*info)->type == 1)
            NetDispatcher::Dispatch(SocketEvent::NameOf((*info)->Opcode), (*info)->Body());
    }
}
