// KChannel: a KCP conversation with the game server, over a socket of its own. It is connected with
// the server's first word, whatever it is.
#pragma once

#include "engine/net/Kcp.h"
#include "engine/net/UdpSocket.h"
#include "net/socket/AChannel.h"

namespace Network {

class KChannel final : public AChannel {
    DESCRIBED(KChannel)
    explicit KChannel(const std::string& address); // "127.0.0.1:7000"

    bool HasArrived(std::uint32_t mark) const override { return kcp_.HasArrived(mark); }
    void SendNow() override;

private:
    Result<void> Connect(const std::string& address);
    void Step() override;
    bool Put(const std::string& message) override;
    std::uint32_t Mark() const override { return kcp_.Mark(); }
    void Receive();
    double Since(std::uint32_t sentAt);

    std::optional<engine::UdpSocket> socket_;
    engine::UdpAddress remote_;
    engine::Kcp kcp_;
    std::optional<std::uint32_t> ahead_; // the server's clock, of ours
};

} // namespace Network
