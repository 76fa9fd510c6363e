// RaceStage: a course from one end to the other, or one of pieces that the match has drawn.
#pragma once

#include "localserver/games/PartyStage.h"

class RaceStage final : public PartyStage {
public:
    RaceStage(PartyMatch& match, const Protos::EStageRoom& room);

    bool CanCross() const override { return true; }
    bool HurriesOthers() const override { return true; }
    Seat SeatOf(const Contestant& who) const override;
    void Move(Companion& own, Contestant& who, double seconds) override;

private:
    std::vector<engine::Vector3> way_;
    engine::Vector3 start_;
    std::set<std::string> running_; // the server's own, by their ids
};
