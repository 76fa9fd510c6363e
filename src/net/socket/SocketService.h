// SocketService: the client's own link to the game server. What comes over it is raised on
// NetDispatcher; when it breaks, Networker::LinkLost tells.
#pragma once

#include "net/socket/ErrorCode.h"
#include "net/socket/MessageInfo.h"

namespace Network {
class Session;
}

class SocketService final : public Behaviour {
    DESCRIBED(SocketService)

    void IntialSocket(); // in place of the link that is there
    std::optional<std::uint32_t> SendMsg(const Network::MessageInfo& info); // see Session
    bool HasArrived(std::uint32_t mark) const;
    void Dispose();

    void AppFocused(bool focused) override; // false: the phone may sleep now
    void AppQuitting() override { Dispose(); }
    void Destroyed() override { Dispose(); }

private:
    void OnConnect();
    void OnError(Network::ErrorCode code);
    void ReadSocketMsg(const Network::MessageInfo& info);
    void CountSending();

    Ref<Network::Session> Session;
    int sent_ = 0; // in the current second
    double countingSince_ = 0;
};
