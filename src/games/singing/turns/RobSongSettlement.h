// RobSongSettlement: who sang how well, once the game is over. It closes by itself after a while.
#pragma once

#include "games/framework/StepTimer.h"
#include "proto/grabsing.pb.h"

class RobSongSettlementItem;
namespace engine {
class Label;
}

class RobSongSettlement final : public Behaviour {
    DESCRIBED(RobSongSettlement)

    void Enter(const std::vector<Protos::GUser>& users);

    // -- For the template --------------------------------------------------------------------------------------------------
    void Exit();
    void Leave(); // the room

protected:
    void Destroyed() override;

private:
    void ShowOwn(const Protos::GUser& user, int place);

    Ref<Node> Own, Rows, Face;
    Ref<engine::Label> settleName, pjImage, mcText, qdcsText, jccglText, secondSettle;
    StepTimer time_;
    bool isSettleEnd = false;
};
