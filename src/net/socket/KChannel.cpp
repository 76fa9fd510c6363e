#include "net/socket/KChannel.h"

#include "engine/scene/Frame.h"
#include "net/socket/MessageCoding.h"

#include <random>

namespace Network {

DESCRIBE(KChannel, Object)

using engine::Stage;

static constexpr int MostWaiting = 65536; // segments

static std::uint32_t Now() { return std::uint32_t(std::int64_t(Clock::SinceStart() * 1000)); }

static std::uint32_t NewConversation() {
    std::random_device random;
    return std::uniform_int_distribution<std::uint32_t>(1000, 2147483646)(random);
}

KChannel::KChannel(const std::string& address)
    : kcp_(NewConversation(), {},
           [this](std::string_view datagram) {
               if (auto sent = socket_->Send(remote_, datagram); !sent) {
                   Log::Warning(sent.error());
                   OnError(ErrorCode::ERR_SocketCantSend);
               }
           }),
      createTime_(Now()) {
    engine::OnStage(Stage::FixedStep, {this, &KChannel::Update});
    if (auto opened = Open(address); !opened) {
        Log::Warning(opened.error());
        OnError(ErrorCode::ERR_SocketError);
    }
    kcp_.Send(MessageCoding::EncodeforProto(MessageInfo(Opcode::SYN)));
}

Result<void> KChannel::Open(const std::string& address) {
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

bool KChannel::Send(const std::string& message) {
    if (!isConnected_)
        return false;
    if (kcp_.Waiting() > MostWaiting)
        OnError(ErrorCode::ERR_KcpWaitSendSizeTooLarge);
    else if (!kcp_.Send(message))
        Log::Error(
            Format("a message of {0} bytes is too long for the game server", message.size()));
    return true;
}

// Told in the next step, so that nobody loses the link while using it.
void KChannel::OnError(ErrorCode code) {
    if (error_ == ErrorCode::ERR_Success)
        error_ = code;
}

void KChannel::Update() {
    Ref<KChannel> self = this; // listeners may end it
    if (error_ == ErrorCode::ERR_Success)
        Receive();
    if (!self)
        return;
    if (!isConnected_ && Now() - createTime_ > ConnectTimeout)
        OnError(ErrorCode::ERR_KcpCantConnect);
    if (error_ == ErrorCode::ERR_Success)
        kcp_.Update(Now());
    if (error_ != ErrorCode::ERR_Success) {
        engine::OffStage(Stage::FixedStep, {this, &KChannel::Update});
        ErrorCallback(error_);
    }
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
            if (!std::exchange(isConnected_, true))
                engine::Guarded("the connection to the game server", [&] { ConnectCallback(); });
            if (self)
                ReadCallback(*message);
            if (!self)
                return;
        }
    }
}

} // namespace Network
