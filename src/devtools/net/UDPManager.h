// UDPManager: exchanges messages with the developers' server in plain datagrams, which may get lost.
#pragma once

#include "engine/net/UdpSocket.h"
#include "net/socket/MessageInfo.h"

class UDPManager final : public Behaviour {
    DESCRIBED(UDPManager)

    void Init();
    void SendMsg(const Network::MessageInfo& info);
    void Dispose() { socket_.reset(); }

    void PerFrame() override;
    void Destroyed() override { Dispose(); }

private:
    engine::UdpAddress server_;
    std::optional<engine::UdpSocket> socket_;
};
