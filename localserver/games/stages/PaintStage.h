// PaintStage: two teams paint a floor. The last one to step on a cell has it, and all are told, the painter too.
#pragma once

#include "localserver/games/PartyStage.h"

class PaintStage final : public PartyStage {
public:
    PaintStage(PartyMatch& match, const std::string& roomId);

    bool HasTeams() const override { return true; }
    bool IsDecided() const override { return false; }
    Seat SeatOf(const Contestant& who) const override;
    void Move(Companion& own, Contestant& who, double seconds) override;
    void Occupy(const Contestant& who, std::uint32_t cell) override;

protected:
    std::uint32_t ScoreOf(std::uint32_t team) const override;

private:
    struct Cell {
        engine::Vector3 place;
        std::uint32_t team = 0;
    };
    std::vector<Cell> cells_; // by their numbers: their order in the scene's document
};
