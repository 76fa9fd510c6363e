// FoamStage: two camps with toy guns. Each hit on the other one is a point for the team.
#pragma once

#include "localserver/games/PartyStage.h"

class FoamStage final : public PartyStage {
public:
    FoamStage(PartyMatch& match, const std::string& roomId) : PartyStage(match, roomId) {}

    bool HasTeams() const override { return true; }
    bool IsDecided() const override { return false; }
    Seat SeatOf(const Contestant& who) const override;
    void Move(Companion& own, Contestant& who, double seconds) override;
    void Over() override;
    void Hit(const Contestant& who, const Contestant& whom) override;

protected:
    std::uint32_t ScoreOf(std::uint32_t team) const override { return hits_[team == 2]; }

private:
    void Shoot(Companion& own, const Contestant& who) const;

    std::uint32_t hits_[2] = {};
    std::set<std::string> armed_; // the server's own, by their ids
};
