// KChannel: a KCP conversation with the game server, over a socket of its own. It is pumped in every
// fixed step and tells of what happens there. Session puts messages on it.
#pragma once

#include "engine/net/Kcp.h"
#include "engine/net/UdpSocket.h"
#include "net/socket/ErrorCode.h"

namespace Network {

class KChannel final : public Object {
    DESCRIBED(KChannel)
    explicit KChannel(const std::string& address); // "127.0.0.1:7000"

    static constexpr std::uint32_t ConnectTimeout = 10000; // milliseconds

    Callback<> ConnectCallback;         // with the server's first word, whatever it is
    Callback<std::string> ReadCallback; // each message
    Callback<ErrorCode> ErrorCallback;  // once; nothing comes after it

    // False until the server has answered; nothing is sent then.
    bool Send(const std::string& message);
    const engine::Kcp& Sent() const { return kcp_; }

private:
    Result<void> Open(const std::string& address);
    void Update();
    void Receive();
    void OnError(ErrorCode code);

    std::optional<engine::UdpSocket> socket_;
    engine::UdpAddress remote_;
    engine::Kcp kcp_;
    std::uint32_t createTime_;
    bool isConnected_ = false;
    ErrorCode error_ = ErrorCode::ERR_Success;
};

} // namespace Network
