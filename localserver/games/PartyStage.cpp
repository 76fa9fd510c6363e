/*
 * Holds what kinds of stages share: choosing the class for a kind, finding who still plays,
 * placing people at the entrance and working out points. The server's own cross and fall by
 * sending requests back through Rooms, so PartyMatch judges them like anybody else and changes
 * their state.
 */
#include "localserver/games/PartyStage.h"

#include "localserver/Rooms.h"
#include "localserver/games/PartyMatch.h"
#include "localserver/games/stages/DollStage.h"
#include "localserver/games/stages/FoamStage.h"
#include "localserver/games/stages/HoneycombStage.h"
#include "localserver/games/stages/PaintStage.h"
#include "localserver/games/stages/RaceStage.h"

using Opcode = Rooms::Opcode;

std::unique_ptr<PartyStage> PartyStage::Of(PartyMatch& match, const Protos::EStageRoom& room) {
    // Counts up from 250, so Race is 252 and RandomRace 255; these numbers stand in games.yaml.
    enum Kind { Paint = 250, Honeycomb, Race, Foam, Doll, RandomRace };
    switch (room.RoomType) {
    case Paint: return std::make_unique<PaintStage>(match, room.RoomId);
    case Honeycomb: return std::make_unique<HoneycombStage>(match, room.RoomId);
    case Race:
    case RandomRace: return std::make_unique<RaceStage>(match, room);
    case Foam: return std::make_unique<FoamStage>(match, room.RoomId);
    case Doll: return std::make_unique<DollStage>(match, room.RoomId);
    default: throw Error(Format("games.yaml: {0} is no kind of stage", room.RoomType));
    }
}

// Null for strangers and for those who have crossed or fallen. The pointer holds until people
// changes.
PartyStage::Contestant* PartyStage::Find(const std::string& userId) {
    auto found = std::ranges::find(people, userId, &Contestant::id);
    return found == people.end() || found->state != Contestant::Plays ? nullptr : &*found;
}

int PartyStage::CountPlaying() const {
    return int(std::ranges::count(people, Contestant::Plays, &Contestant::state));
}

// Seats count from 1. Seat 2 stands at -0.75 in the front row; seat 6 has the same x, one metre
// back.
Vector3 PartyStage::BesideEntrance(std::uint32_t seat) {
    constexpr float beside[] = {0.25f, -0.75f, 1.25f, -1.75f};
    return {beside[(seat - 1) % 4], 0, seat > 4 ? -1.f : 0.f};
}

PartyStage::Seat PartyStage::SeatOf(const Contestant& who) const {
    return {scene_.entrance + BesideEntrance(who.seat), 0};
}

// -- Who earns what --------------------------------------------------------------------------------------------------

std::uint32_t PartyStage::WinningTeam() const {
    std::uint32_t first = ScoreOf(1), second = ScoreOf(2);
    return first == second ? 0 : first > second ? 1 : 2;
}

// Place 1 earns 10, place 3 earns 7, and places past 8 still earn 2. The state is tested first, as
// a place of 0 would wrap around below zero.
std::uint32_t PartyStage::PointsOf(const Contestant& who) const {
    constexpr std::uint32_t places[] = {10, 8, 7, 6, 5, 4, 3, 2}, won = 8, draw = 5, lost = 3;
    if (HasTeams())
        return WinningTeam() == 0 ? draw : WinningTeam() == who.team ? won : lost;
    return who.state == Contestant::Crossed ? places[std::min(who.place, 8u) - 1] : 0;
}

// -- The server's own ------------------------------------------------------------------------------------------------

void PartyStage::Cross(const Companion& own) const {
    Protos::EStageCrossRequest request;
    request.StageIndex = match_.StageIndex();
    Rooms::Get().Act(own.id, Opcode::EStageCrossRequest, request);
}

void PartyStage::Fall(const Companion& own) const {
    Protos::EStageOutRequest request;
    request.StageIndex = match_.StageIndex();
    Rooms::Get().Act(own.id, Opcode::EStageOutRequest, request);
}
