// DANSocketMain: what the game server says during a match, and what this client tells it. It listens from the moment
// that the match is known until the match is cleared.
// Not in use yet: Instnce.
#pragma once

#include "core/module/ManagerBase.h"
#include "net/socket/Opcode.h"

namespace Protos {
class Message;
}

namespace DANGame {

class DANSocketMain final : public ManagerBase {
    DESCRIBED(DANSocketMain)

    static Ref<DANSocketMain> Instnce() { return *newest_; } // of the newest match

    static void DMMSend(Network::Opcode id, const Protos::Message& message);
    // `type`: 1 when the cell was nobody's, 2 when it was the other team's. It is painted at once.
    static void RequestCellOccupy(int cellid, int teamid, int type);

protected:
    void OnAwake() override { *newest_ = this; }
    void Listen(bool on) override;

private:
    void OnPlayerLeave(const std::string& userId);

    static inline PerWorld<Ref<DANSocketMain>> newest_;
};

} // namespace DANGame
