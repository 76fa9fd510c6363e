/*
 * Lays out a course and walks the server's own runners along it. The constructor settles way_ and
 * start_, from the games file or by joining the drawn pieces end to end; SeatOf places contestants
 * beside that start, and Move hands each runner a copy of the way.
 */
#include "localserver/games/stages/RaceStage.h"

#include "engine/files/Files.h"
#include "localserver/games/PartyMatch.h"

using engine::Files;

// How far on, and up, the next piece begins.
static Vector3 LengthOf(const std::string& pieceId) {
    // Static, so the table is read and parsed at the first call and kept.
    static const Json table =
        Json::Parse(Files::Read(Files::ContentFolder() + "/tables/vantor_scene_piece.json").value())
            .value();
    for (const Json& row : table.Items()) {
        if (row["piece_id"] != pieceId)
            continue;
        const std::string file = row["piece_json"].AsText(),
                          model = file.substr(0, file.rfind('.'));
        auto text = Files::Read(Files::ContentFolder() + "/templates/Model/" + model + ".yaml");
        auto piece = engine::Yaml::Parse(text.value(), model).value();
        auto at = piece["/track_end"]["position"].Items();
        return {0, engine::ToFloat(at.at(1).AsText()), engine::ToFloat(at.at(2).AsText())};
    }
    throw Error("games.yaml: there is no piece " + pieceId);
}

RaceStage::RaceStage(PartyMatch& match, const Protos::EStageRoom& room)
    : PartyStage(match, room.RoomId), way_(PointsIn(GamesFile()["stages"][room.RoomId]["way"])),
      start_(scene_.entrance) {
    if (room.ScenePiece.empty())
        return;
    start_ = {0, 0.1f, 2.5f};
    Vector3 at;
    for (const std::string& piece : room.ScenePiece) {
        // Lengths of z = 20 and z = 30 give points at z = 1 and z = 21; the last length adds no
        // point.
        way_.push_back(at + Vector3(0, 0, 1)); // the last one begins with the finish
        at = at + LengthOf(piece);
    }
    // Without a way from the games file, this drops the point at z = 1, which lies behind the
    // start at z = 2.5.
    way_.erase(way_.begin());
}

PartyStage::Seat RaceStage::SeatOf(const Contestant& who) const {
    return {start_ + BesideEntrance(who.seat), 0};
}

void RaceStage::Move(Companion& own, Contestant& who, double seconds) {
    // The insertion succeeds once per id, so later calls just walk on.
    if (running_.insert(own.id).second) {
        auto way = way_;
        // Seats 0 to 3 are shifted by -0.45, -0.15, 0.15 and 0.45; seat 4 shares the line of seat
        // 0.
        for (Vector3& point : way) // each on a line of their own
            point.x += 0.3f * (float(who.seat % 4) - 1.5f);
        own.Go(way);
    }
    if (!own.Walk(seconds))
        Cross(own);
}
