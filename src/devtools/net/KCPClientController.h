// KCPClientController: a second link for test scenes. What comes over it is raised on NetDispatcher,
// as if it had come over the client's own.
#pragma once

#include "net/socket/MessageInfo.h"

namespace Network {
class Session;
}

class KCPClientController final : public Behaviour {
    DESCRIBED(KCPClientController)

    void Init(const std::string& address); // "127.0.0.1:7000"
    void Send(const Network::MessageInfo& info);
    void Dispose() { DestroyNow(mSession); }

    void Destroyed() override { Dispose(); }

private:
    void OnReceive(const Network::MessageInfo& info);
    Ref<Network::Session> mSession;
    bool mIsConnected = false;
};
