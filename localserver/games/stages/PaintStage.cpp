/*
 * Gives each cell to the team that stepped on it last and counts cells as the score. A cell's
 * index in cells_ is its number in messages, so the order must stay as the constructor made it.
 * Move reports the cell under a companion, then walks it to another one.
 */
#include "localserver/games/stages/PaintStage.h"

#include "localserver/games/PartyMatch.h"

#include <algorithm>

PaintStage::PaintStage(PartyMatch& match, const std::string& roomId) : PartyStage(match, roomId) {
    for (const auto& cell : scene_.Tagged("areabox"))
        cells_.push_back({cell.place});
}

PartyStage::Seat PaintStage::SeatOf(const Contestant& who) const {
    auto camp = scene_.Tagged("revivepoint", who.team == 1 ? "red" : "blue");
    return {scene_.PointsOf(camp.at(0)).at((who.seat - 1) % 4), who.team == 1 ? 180.f : 0.f};
}

void PaintStage::Occupy(const Contestant& who, std::uint32_t number) {
    // A cell that is theirs already is not announced again.
    if (number >= cells_.size() || cells_[number].team == who.team)
        return;
    enum { Free = 1, Taken };
    Protos::EStageCellOccupyPush push;
    push.CellId = number;
    // Has to come before the next line, which overwrites the team that this asks for.
    push.Type = cells_[number].team ? Taken : Free;
    push.TeamId = cells_[number].team = who.team;
    match_.TellAll(Rooms::Opcode::EStageCellOccupyPush, push);
}

std::uint32_t PaintStage::ScoreOf(std::uint32_t team) const {
    // Counted anew each time, so a cell taken from the other team lowers their score, too.
    return std::uint32_t(std::ranges::count(cells_, team, &Cell::team));
}

// From one of the nearer cells that aren't theirs to the next; what lies on the way is painted, too.
void PaintStage::Move(Companion& own, Contestant& who, double seconds) {
    constexpr float half = 0.75f;
    auto isUnder = [&](const Cell& cell) {
        Vector3 way = own.place - cell.place;
        // The larger of both distances makes this a square of 1.5 by 1.5 around the cell; height
        // doesn't matter.
        return std::max(std::abs(way.x), std::abs(way.z)) < half;
    };
    auto under = std::ranges::find_if(cells_, isUnder);
    if (under != cells_.end() && under->team != who.team) {
        Protos::EStageCellOccupyNotify notice;
        notice.CellId = std::uint32_t(under - cells_.begin());
        notice.TeamId = who.team;
        Rooms::Get().Act(own.id, Rooms::Opcode::EStageCellOccupyNotify, notice);
    }
    if (own.Walk(seconds) || match_.Now() < own.rests)
        return;
    own.rests = match_.Now() + Random(2, 9) / 10.; // a pause, so that people are faster
    const Cell* goal = nullptr;
    // Eight draws, of which the nearest foreign cell wins. If nine cells in ten are theirs, all
    // eight miss about 43 times in 100, and they try again after the next pause.
    for (int i = 0; i < 8; ++i) {
        const Cell& cell = cells_[Random(0, int(cells_.size()) - 1)];
        if (cell.team != who.team && (!goal || Vector3::Distance(cell.place, own.place) <
                                                   Vector3::Distance(goal->place, own.place)))
            goal = &cell;
    }
    if (goal)
        own.Go({goal->place});
}
