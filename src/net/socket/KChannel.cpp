/*
 * Carries messages over UDP through KCP: Put queues them in kcp_, which hands its datagrams to the
 * socket through the lambda given in the constructor. Each step takes in what has arrived before
 * it updates kcp_. The first message with content marks the channel connected.
 */
#include "net/socket/KChannel.h"

#include "net/socket/MessageCoding.h"

#include <random>

namespace Network {

DESCRIBE(KChannel, AChannel)

static constexpr int MostWaiting = 65536; // segments

static std::uint32_t NewConversation() {
    std::random_device random;
    return std::uniform_int_distribution<std::uint32_t>(1000, 2147483646)(random);
}

KChannel::KChannel(const std::string& address)
    : AChannel(ErrorCode::ERR_KcpCantConnect),
      kcp_(NewConversation(), {}, [this](std::string_view datagram) {
          if (auto sent = socket_->Send(remote_, datagram); !sent) {
              Log::Warning(sent.error());
              OnError(ErrorCode::ERR_SocketCantSend);
          }
      }) {
    if (auto connected = Connect(address); !connected) {
        Log::Warning(connected.error());
        // With the failure recorded, Update skips Step and SendNow does nothing, so neither
        // touches the empty socket_.
        OnError(ErrorCode::ERR_SocketError);
    }
    kcp_.Send(MessageCoding::EncodeforProto(MessageInfo(Opcode::SYN)));
}

Result<void> KChannel::Connect(const std::string& address) {
    auto remote = engine::UdpAddress::Parse(address);
    if (!remote)
        return engine::Failure(remote.error());
    auto socket = engine::UdpSocket::OpenFor(*remote);
    if (!socket)
        return engine::Failure(socket.error());
    remote_ = *remote;
    socket_ = std::move(*socket);
    return {};
}

bool KChannel::Put(const std::string& message) {
    if (kcp_.Waiting() <= MostWaiting)
        return kcp_.Send(message);
    OnError(ErrorCode::ERR_KcpWaitSendSizeTooLarge);
    // True although the message is dropped: false would blame its length.
    return true;
}

void KChannel::SendNow() {
    if (IsConnected() && !HasFailed())
        kcp_.Update(Now());
}

void KChannel::Step() {
    Ref<KChannel> self = this;
    Receive();
    if (self && !HasFailed())
        kcp_.Update(Now());
}

void KChannel::Receive() {
    Ref<KChannel> self = this;
    engine::UdpAddress from;
    while (auto datagram = socket_->Receive(from)) {
        if (from != remote_ || !kcp_.Input(*datagram))
            continue;
        while (auto message = kcp_.Receive()) {
            if (message->empty())
                return OnError(ErrorCode::ERR_SocketReset);
            // Worked out before OnConnect, whose listeners may destroy the channel; age_ is static
            // and can be set even then.
            const double age = Since(kcp_.SentAt());
            OnConnect();
            age_ = age;
            if (self)
                ReadCallback(*message);
            age_ = 0;
            if (!self)
                return;
        }
    }
}

// How long ago it was sent, taking the quickest message so far as one that took no time.
double KChannel::Since(std::uint32_t sentAt) {
    // The clocks' offset less the travel time, so the largest belongs to the quickest message. A
    // sentAt of 5000 at Now() 2000 gives 3000; then 5100 at 2150 gives 2950, an age of 0.05 s.
    const std::uint32_t ahead = sentAt - Now();
    if (!ahead_ || std::int32_t(ahead - *ahead_) > 0)
        ahead_ = ahead;
    return double(*ahead_ - ahead) / 1000;
}

} // namespace Network
