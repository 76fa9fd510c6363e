// DollStage: run while she looks away. Clients say themselves when they were caught.
#pragma once

#include "localserver/games/PartyStage.h"

class DollStage final : public PartyStage {
public:
    DollStage(PartyMatch& match, const std::string& roomId) : PartyStage(match, roomId) {}

    bool CanCross() const override { return true; }
    bool CanFall() const override { return true; }
    void Tick() override;
    void Move(Companion& own, Contestant& who, double seconds) override;

private:
    bool isWatching_ = false;
    double turned_ = 0, turns_ = 0; // when she did, and when she will
};
