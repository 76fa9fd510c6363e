// DMMSocketMain: what the game server says during hide-and-seek, and what this client tells it. It listens from the moment
// that the user is in until the game is cleared.
#pragma once

#include "core/module/ManagerBase.h"
#include "net/socket/Opcode.h"

namespace Protos {
class Message;
}

namespace DMMGame {

class DMMSocketMain final : public ManagerBase {
    DESCRIBED(DMMSocketMain)

    static void DMMSend(Network::Opcode id, const Protos::Message& message);

protected:
    void Listen(bool on) override;

private:
    void OnPlayerLeave(const std::string& userId);
};

} // namespace DMMGame
